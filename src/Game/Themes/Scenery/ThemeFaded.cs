using Starlume.Engine;

namespace Starlume;

/// <summary>The first two stars switch the backdrop's state behind blurred layers, which then fade away.</summary>
public sealed class ThemeFaded : ThemeController
{
    public UiStates bgVS = null!;
    public Node[] effectsPhase = [];
    public SpriteRenderer[] blurEffect = [];

    /// <summary>Faded in at the end of a trial game.</summary>
    public SpriteRenderer[] blurTrialThemes = [];

    private bool _canCallback = true;

    public override void OnEnable()
    {
        foreach (var blur in blurEffect) blur.Enabled = false;
        base.OnEnable();
    }

    /// <summary>Calls back only the first time, so that the trial's offer opens once.</summary>
    public override void ShowBlurBG(Action? onDone)
    {
        if (blurTrialThemes.Length == 0) CallOnce();
        foreach (var blur in blurTrialThemes)
        {
            blur.Enabled = true;
            blur.FadeTo(1, fadeOutDuration).OnDone(CallOnce);
        }

        void CallOnce()
        {
            if (onDone == null || !_canCallback) return;
            _canCallback = false;
            onDone();
        }
    }

    protected override void OnChangeActionPhase(Message message)
    {
        if (message.data is int phase and (1 or 2)) StarReactions.ChangeBehindBlur(bgVS, phase, blurEffect, effectsPhase);
    }
}
