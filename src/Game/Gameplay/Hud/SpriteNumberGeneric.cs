using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The running score, with a badge on its right during fever and one on its left for the player's multiplier.</summary>
public sealed class SpriteNumberGeneric : Component
{
    // From the number's end to a badge's middle and to its far end
    private const float Gap = 34;
    private const float BadgeEnd = 62;

    public UiNumber number = null!;

    /// <summary>Lets the number jump a little when it grows.</summary>
    public Pop jump = null!;
    public Node x2Fever = null!;
    public Node multiplier = null!;
    public UiNumber textMultiplier = null!;

    /// <summary>The fever badge is in use.</summary>
    private bool showEffect;

    /// <summary>The other badge is still to be shown.</summary>
    private bool awaitsMultiplier;

    public override void OnCreate()
    {
        showEffect = FeverOption.Current.LightsLanes;
        // A battle has none.
        awaitsMultiplier = MultiplierSystem.Instance.IsUsingMultiplier && GlobalService.Instance.PlayMode != GAME_PLAY_MODE.ONLINE;
        x2Fever.Active = multiplier.Active = false;
        this.Listen(MessageBusType.FeverModeColor, OnFeverModeActivate, Until.Destroyed);
        RenderNumber(0);
    }

    /// <summary>Until the game starts, the place belongs to the boosters.</summary>
    public override void OnStart()
    {
        if (!ABTestManager.Instance.ABTestNextEvolution.isUsingBooster || !GamePlayCore.IsInstanceValid()
            || GamePlayCore.Instance.isPlaying) return;
        number.Node.Active = false;
        GamePlayCore.Instance.OnGameStart += _ => number.Node.Active = true;
    }

    public override void OnEnable()
    {
        IncreaseScoreInGame.OnScoreChange += OnScoreChange;
        UntilDisabled(() => IncreaseScoreInGame.OnScoreChange -= OnScoreChange);
    }

    /// <summary>Draws a number; negative ones are ignored.</summary>
    public void RenderNumber(int value)
    {
        if (value < 0) return;
        number.Value = value;
        var end = number.PreferredSize.X / 2;
        x2Fever.X = end + Gap;
        multiplier.X = -x2Fever.X;
        // Long numbers shrink, to keep clear of what stands beside them. A badge's room stays free, lest the size jump.
        Node.Scale = new Vector2(Math.Min(1, Node.Rect!.Width / 2 / (end + BadgeEnd)));
    }

    public void FadeOutScore(float duration) => number.FadeTo(0, duration);

    private void OnScoreChange(int score)
    {
        number.Node.Active = true;
        RenderNumber(score);
        jump.Restart();
        if (!awaitsMultiplier) return;
        awaitsMultiplier = false;
        textMultiplier.Value = MultiplierSystem.Instance.TotalMultiplier;
        multiplier.Active = true;
    }

    /// <summary>White is the colour of no fever.</summary>
    private void OnFeverModeActivate(Message message)
    {
        if (showEffect && message.data is Color color) x2Fever.Active = color != Color.White;
    }
}
