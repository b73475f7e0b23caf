/*
 * Takes popups and screens off their stacks and runs their closing transitions. Both kinds end in
 * CloseScene, which tells the controller, plays the transition, deactivates or destroys the scene,
 * and then runs the caller's step. Popups go before screens, and the lowest screen is never closed
 * here. The busy flag is released when a close finishes, or at once when there is nothing to
 * close.
 */
using Starlume.Engine;

namespace Starlume;

public partial class SSSceneManager
{
    /// <summary>For work that has its turn.</summary>
    private void CloseAllPopups()
    {
        while (m_StackPopUp.Count > 0) ClosePopup(m_StackPopUp[^1], immediate: true, null);
    }

    private void CloseAny(bool immediate, NoParamCallback? callback)
    {
        if (m_StackPopUp.Count > 0) ClosePopup(m_StackPopUp[^1], immediate, callback);
        else if (m_CurrentStackScreen.Count > 1) CloseTopScreen(immediate, callback);
        else m_IsBusy = false;
    }

    private void BackToRoot()
    {
        CloseAllPopups();
        // Closing the popups clears the flag as each one finishes, so it is set again for the
        // screens.
        m_IsBusy = true;
        // With two screens the upper one leaves with its transition, and that close clears the
        // flag. With four, three go immediately and the flag is cleared after the loop.
        if (m_CurrentStackScreen.Count == 2)
        {
            CloseTopScreen(immediate: false, null);
            return;
        }

        while (m_CurrentStackScreen.Count > 1) CloseTopScreen(immediate: true, null);
        m_IsBusy = false;
    }

    private void ClosePopup(string name, bool immediate, NoParamCallback? callback)
    {
        // The name leaves the stack before the transition starts; the loop in CloseAllPopups
        // relies on the count dropping at once.
        m_StackPopUp.Remove(name);
        ScenePopupTracking.RemoveCurrentPopup(name);
        // Looked up before the close, which may destroy the scene; the callback then still holds
        // the overlay to destroy.
        var overlay = m_DictAllScene.GetValueOrDefault(name).IfAlive()?.Get<Overlay>();
        overlay?.Leave();
        CloseScene(name, immediate, canDestroy: true, () =>
        {
            overlay?.DestroyNow();
            if (Top is { } top) Focus(top, isOpened: false);
            else TellFocus("");
            callback?.Invoke();
        });
    }

    private void CloseTopScreen(bool immediate, NoParamCallback? callback)
    {
        var name = m_CurrentStackScreen[^1];
        m_CurrentStackScreen.RemoveAt(m_CurrentStackScreen.Count - 1);
        CloseScene(name, immediate, canDestroy: true, () => callback?.Invoke());
        if (m_CurrentStackScreen.LastOrDefault() is not { } below) return;
        Activate(below);
        // The screen below starts its return in this same call, without waiting for the upper
        // one's close to finish.
        Play(below, immediate ? AnimType.NO_ANIM : AnimType.SHOW_BACK, () => Focus(below, isOpened: false));
    }

    private void CloseScene(string name, bool immediate, bool canDestroy, Action done)
    {
        var controller = ControllerOf(name);
        if (!controller.Alive())
        {
            // Its root may be gone; what waits for the close must go on all the same.
            done();
            m_IsBusy = false;
            return;
        }

        // Shields are counted, so this one needs exactly one HideShieldEmpty, which the end of the
        // transition supplies.
        ShowShieldEmpty();
        Notify(controller, static c => c.OnFocus(false));
        Notify(controller, static c => c.OnHide());
        Play(name, immediate ? AnimType.NO_ANIM : AnimType.HIDE, () =>
        {
            DeactiveAScene(name);
            // A cached screen is only deactivated, unless it is being replaced.
            if (canDestroy && (IsReplacing(name) || controller is { IsCache: false })) DestroyScene(name);
            HideShieldEmpty();
            done();
            // Cleared after done, so the caller's callback still runs with the flag as it was
            // during the close.
            m_IsBusy = false;
        });
    }
}
