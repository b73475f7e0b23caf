/*
 * Turns public calls into routines that wait for the single turn, m_IsBusy, and then run the
 * opening or closing work. WaitForTurn and WaitForPopup take the turn; the work they start has to
 * give it back, also when it finds nothing to do. Reset closes and destroys at once and queues
 * only the reopening, while the menu loads beside the queue without a turn.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

public partial class SSSceneManager
{
    /// <summary>Opens a root screen, or goes back to it.</summary>
    public virtual void Screen(string sceneName, object? data = null, SSCallBackDelegate? onActive = null,
        SSCallBackDelegate? onDeactive = null)
    {
        LogV2.Log("Screen: " + sceneName);
        // Counted at the call and taken off when the turn comes, by which time m_IsBusy is set, so
        // HasArrived has no gap. After two calls in a row it stays false until the second screen
        // is through.
        _awaitedScreens++;
        Request(() =>
        {
            _awaitedScreens--;
            OpenRoot(new Opening(sceneName, data, onActive, onDeactive));
        });
    }

    /// <summary>Opens a screen above the current one.</summary>
    public virtual void AddScreen(string sceneName, object? data = null, SSCallBackDelegate? onActive = null,
        SSCallBackDelegate? onDeactive = null) =>
        Request(() => PushScreen(new Opening(sceneName, data, onActive, onDeactive)));

    public virtual void PopUp(string sceneName, object? data = null, SSCallBackDelegate? onActive = null,
        SSCallBackDelegate? onDeactive = null) =>
        StartRoutine(WaitForPopup(new Opening(sceneName, data, onActive, onDeactive), hasShield: true));

    /// <summary>A popup that does not darken what lies below.</summary>
    public virtual void PopUpNoShield(string sceneName, object? data = null, SSCallBackDelegate? onActive = null,
        SSCallBackDelegate? onDeactive = null) =>
        StartRoutine(WaitForPopup(new Opening(sceneName, data, onActive, onDeactive), hasShield: false));

    public virtual void LoadMenu(string sceneName, object? data = null, SSCallBackDelegate? onActive = null,
        SSCallBackDelegate? onDeactive = null) =>
        StartRoutine(OpenMenu(new Opening(sceneName, null, onActive, onDeactive)));

    public virtual void LoadMenu2(string sceneName, object? data = null, SSCallBackDelegate? onActive = null,
        SSCallBackDelegate? onDeactive = null) =>
        StartRoutine(OpenMenu(new Opening(sceneName, data, onActive, onDeactive)));

    /// <summary>Closes the top popup, or the top screen above its root.</summary>
    public virtual void Close(bool immediate = false, NoParamCallback? callback = null) => Request(() => CloseAny(immediate, callback));

    public virtual void ClosePopupWithName(string name, bool immediate = false, NoParamCallback? callback = null) =>
        Request(() =>
        {
            // Checked when the turn comes, not at the call, as the popup may have closed during
            // the wait. In that case the callback does not run.
            if (string.IsNullOrEmpty(name) || !m_StackPopUp.Contains(name)) m_IsBusy = false;
            else ClosePopup(name, immediate, callback);
        });

    /// <summary>Closes every popup at once.</summary>
    public void CloseAllPopupok() => Request(() =>
    {
        CloseAllPopups();
        m_IsBusy = false;
    });

    /// <summary>Closes everything down to the root of the current stack.</summary>
    public void BackToScreen() => Request(BackToRoot);

    /// <summary>Opens the current root screen anew.</summary>
    public virtual void Reset(object? data = null, SSCallBackDelegate? onActive = null, SSCallBackDelegate? onDeactive = null)
    {
        CloseAllPopups();
        // Destroying the stack also empties its list in m_DictScreen, so the queued Screen finds
        // no trace of the root and loads it as new. Without a current stack the result is null and
        // nothing opens.
        if (DestroyCurrentStack() is { } root) Screen(root, data, onActive, onDeactive);
    }

    public virtual void GoHome()
    {
        // Compares the top, not the root: with home at the bottom of [H, X], OpenRoot goes back to
        // H. Only with home on top, or none named, does it quit.
        if (m_HomeSceneName.Length > 0 && m_CurrentStackScreen.LastOrDefault() != m_HomeSceneName) OpenRoot(new Opening(m_HomeSceneName));
        else Quit();
    }

    private void Request(Action work) => StartRoutine(WaitForTurn(work));

    private IEnumerator WaitForTurn(Action work)
    {
        // Waits at least once even when the turn is free, so the work does not run inside the
        // caller's own call.
        do yield return Wait.EndOfFrame;
        while (m_IsBusy);
        // No yield lies between the check and this line, so two waiting routines can't both take
        // the turn. It is set before the work, which may release it at once.
        m_IsBusy = true;
        work();
    }

    /// <summary>A popup that is open already opens again when it has been closed.</summary>
    private IEnumerator WaitForPopup(Opening opening, bool hasShield)
    {
        // Waits for the popup to close before taking the turn; holding it meanwhile would block
        // the very request that closes the popup. Other requests can overtake it here.
        do yield return Wait.EndOfFrame;
        while (m_IsBusy || IsSceneActive(opening.Name));
        m_IsBusy = true;
        OpenPopup(opening, hasShield);
    }

    private IEnumerator OpenMenu(Opening opening)
    {
        yield return null;
        Open(opening with { Layer = 0.8f, Place = -1, HasTurn = false, Loaded = root => Menu = root });
    }
}
