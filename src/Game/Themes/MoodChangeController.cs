/*
 * Turns mood messages into one active effect node, with a transition clip when the effect changes.
 * Both message handlers work through ShowOnly and share _index. During a fever, a mood other than
 * 0 only stores its index, and the white colour message later shows it. When _ignoresFever is set,
 * moods act at once and colour messages do nothing.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A layer of effects over any theme: one for each mood of the song, with a transition between them.</summary>
public sealed class MoodChangeController : Component
{
    private const string ANIM_TRANS = "effect";
    private const int None = -1;

    public ClipPlayer anim = null!;

    /// <summary>For moods 1, 2 and so on. Mood 0 has none.</summary>
    public Node[] moodEffect = [];
    public List<string> kpopThemesNotUseMoodChange = ["FRESHWELL"];

    /// <summary>The effect that is shown, or will be once the fever ends.</summary>
    private int _index;
    private bool _isFirstCalm = true;
    private bool _ignoresFever;

    private static bool IsInFever => GamePlayCore.IsInstanceValid() && GamePlayCore.Instance.IsInFeverMode();

    public override void OnCreate()
    {
        this.Listen(MessageBusType.MoodChange, OnMoodChange, Until.Destroyed);
        this.Listen(MessageBusType.FeverModeColor, OnFeverModeActivate, Until.Destroyed);
        anim.Speed = 1;
        // Read once here, so a later change of the option does not reach this component.
        _ignoresFever = FeverOption.Current.LightsLanes;
        if (!GamePlayCore.IsInstanceValid()) return;
        var game = GamePlayCore.Instance;
        game.OnChangeCurrentScale += OnChangeGameSpeed;
        // The captured local makes the removal act on the same instance that was subscribed to.
        UntilDestroyed(() => game.OnChangeCurrentScale -= OnChangeGameSpeed);
    }

    public void OnChangeGameSpeed(float speed) => anim.Speed = speed;

    public void OnMoodChange(Message message)
    {
        if (message.data is int mood && !kpopThemesNotUseMoodChange.Contains(ThemeShop.themeSelected)) ChangeMood(mood);
    }

    public void ChangeMood(int mood)
    {
        if (mood == 0)
        {
            ShowOnly(None);
            if (!_isFirstCalm && _index != 0 && !IsInFever) anim.Play(ANIM_TRANS);
            _isFirstCalm = false;
            _index = 0;
            return;
        }

        // Moods beyond the last effect share it: with three effects, mood 5 gives Min(4, 2) = 2.
        // An empty array gives 0, which ShowOnly's loop never reaches.
        var index = Math.Max(0, Math.Min(mood - 1, moodEffect.Length - 1));
        if (_ignoresFever || !IsInFever)
        {
            if (index != _index) anim.Play(ANIM_TRANS);
            ShowOnly(index);
        }

        _index = index;
    }

    /// <summary>White ends the fever.</summary>
    public void OnFeverModeActivate(Message message)
    {
        if (_ignoresFever || message.data is not Color color) return;
        // Must run before ShowOnly hides the active effect. With none active it stores -1, the
        // same as None.
        if (color != Color.White) _index = Array.FindIndex(moodEffect, static effect => effect.Active);
        ShowOnly(color == Color.White ? _index : None);
    }

    private void ShowOnly(int index)
    {
        for (var i = 0; i < moodEffect.Length; i++) moodEffect[i].Active = i == index;
    }
}
