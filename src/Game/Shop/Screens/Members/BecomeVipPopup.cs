using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Welcomes a new member. It lies inactive inside the screen that sells the plan, and closes by itself.</summary>
public sealed class BecomeVipPopup : Component
{
    public NoticeVipScreenController? notices;

    private Action? _closeCb;

    public void ShowPopup(Action? onClose)
    {
        _closeCb = onClose;
        Node.Active = true;
        notices.IfAlive()?.Refresh(false);
    }

    public override void OnEnable() => StartRoutine(CloseLater());

    [Bindable]
    public void ButtonLetsExplore_OnClick()
    {
        var onClose = _closeCb;
        _closeCb = null;
        Node.Active = false;
        Helpers.Callback(onClose);
    }

    private IEnumerator CloseLater()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.RealSeconds(ConfigManager.Instance.configsFrb.interactiveOnboarding.autoCloseWelcomeTime);
        ButtonLetsExplore_OnClick();
    }
}
