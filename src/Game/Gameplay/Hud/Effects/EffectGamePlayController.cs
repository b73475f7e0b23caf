using Starlume.Engine;

namespace Starlume;

/// <summary>Chooses how judged taps are answered, and celebrates stars and crowns.</summary>
public sealed class EffectGamePlayController : Component
{
    // Places in _comboEffects.
    public const int COMBO_EFFECT_MODE_CLASSIC_1 = 0;
    public const int COMBO_EFFECT_MODE_CLASSIC_2 = 1;
    public const int COMBO_EFFECT_MODE_NEW = 2;

    private const int AllStars = 3;

    public Node[] _comboEffects = [];
    public ReachPointEffect reachPointEffect = null!;

    /// <summary>Praises the third star and tells that the song goes on.</summary>
    public Node endless = null!;
    public UiStates stateUnlockEndlessMode = null!;

    /// <summary>The part of the banner that speaks of the endless mode.</summary>
    public Node endlessUnlocked = null!;

    private int _star;
    private bool isPraiseDue;

    public override void OnEnable()
    {
        StarCrown3DController.OnRunEffectComplete += Praise;
        UntilDisabled(() => StarCrown3DController.OnRunEffectComplete -= Praise);
        var config = ConfigManager.Instance.configsFrb.accuracyTextConfig;
        var mode = config.IsEnabled ? COMBO_EFFECT_MODE_NEW : COMBO_EFFECT_MODE_CLASSIC_1;
        for (var i = 0; i < _comboEffects.Length; i++) _comboEffects[i].Active = i == mode;
        this.Listen(MessageBusType.ActionPhaseBG, OnStar);
    }

    private void OnStar(Message message)
    {
        if (message.data is not int star || star == _star || GamePlayCore.Instance.IsSkipping) return;
        _star = star;
        if (star <= 0 || GlobalService.Instance.IsChallengeMode) return;
        if (star == AllStars)
        {
            stateUnlockEndlessMode.Set(Counter.GetTextStateWhenFinishSong());
            endlessUnlocked.Active = StarCrownBar.Instance is { bDisableEndlessMode: false };
            isPraiseDue = true;
            // The star has the stage until it has landed on the bar.
            if (!StarCrown3DController.IsAnimStarCrown3D) Praise();
        }

        reachPointEffect.Show(star);
        AudioEffectManager.Instance.PlayStarCrownShow();
    }

    private void Praise()
    {
        if (!isPraiseDue) return;
        isPraiseDue = false;
        endless.Active = true;
    }
}
