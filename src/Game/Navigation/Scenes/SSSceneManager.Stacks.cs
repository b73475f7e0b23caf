/*
 * Hides, preloads and destroys scenes while keeping two records in step: m_DictAllScene with the
 * loaded roots by name, and m_DictScreen with one stack of names for each root screen.
 * m_CurrentStackScreen is normally one of those same lists and is compared by reference.
 * DestroyScene touches only the loaded roots, so its callers must take the names out of the
 * stacks.
 */
using Starlume.Engine;

namespace Starlume;

public partial class SSSceneManager
{
    /// <summary>Takes a scene out of sight without destroying it.</summary>
    public void DeactiveAScene(string sceneName)
    {
        if (m_DontDestroySceneList.Contains(sceneName)) return;
        if (ControllerOf(sceneName) is { } controller)
        {
            // Cleared before the call so it runs once per opening; the scene is still active while
            // it runs.
            var onDeactive = controller.OnDeactive;
            controller.OnDeactive = null;
            Notify(controller, c => onDeactive?.Invoke(c));
        }

        if (m_DictAllScene.GetValueOrDefault(sceneName).IfAlive() is { } root) root.Active = false;
    }

    /// <summary>Loads a scene for later.</summary>
    public void PreLoadScene(string sceneName)
    {
        if (m_DictAllScene.ContainsKey(sceneName)) return;
        SSApplication.LoadLevel(sceneName, m_IsLoadAsync, isAdditive: true, root =>
        {
            m_DictAllScene[sceneName] = root;
            root.SetParent(m_Scenes);
            OnSceneLoad(root);
            // Registered but inactive, so a later Open finds a living root and shows it without
            // loading.
            root.Active = false;
        });
    }

    public void DestroyScene(string sceneName)
    {
        if (m_DontDestroySceneList.Contains(sceneName) || !m_DictAllScene.Remove(sceneName, out var root)) return;
        // Reported even when the root was already destroyed from outside; the unload hook below
        // needs a living one.
        SSApplication.OnUnloaded(root);
        if (!root.Alive()) return;
        OnSceneUnload(root);
        root.Destroy();
    }

    /// <summary>Destroys a scene and those above it in its stack, unless the player is on that stack.</summary>
    public void DestroyScenesFrom(string sceneName)
    {
        if (!m_DictAllScene.ContainsKey(sceneName))
        {
            LogV2.LogWarning("No exist scene to destroy: " + sceneName);
            return;
        }

        if (m_StackPopUp.Contains(sceneName))
        {
            LogV2.LogWarning("This pop up is active now: " + sceneName);
            return;
        }

        var stack = m_DictScreen.Values.FirstOrDefault(names => names.Contains(sceneName));
        if (stack == m_CurrentStackScreen && stack.Count > 0)
        {
            LogV2.LogWarning("Can't destroy this scene. It's in an active stack: " + sceneName);
            return;
        }

        // Takes scenes off the top until the named one is gone: from B in [A, B, C] it destroys C,
        // then B, and leaves [A]. A scene in no stack skips the loop and is destroyed below.
        while (stack != null && stack.Contains(sceneName))
        {
            DestroyScene(stack[^1]);
            stack.RemoveAt(stack.Count - 1);
        }

        DestroyScene(sceneName);
    }

    public void DestroyInactiveScenes(List<string> exceptList)
    {
        // Whole stacks go first, then what is left by name. With [A, B] inactive and A excepted,
        // the first pass skips the stack and the second still destroys B. Copies are looped over
        // because the calls remove entries.
        foreach (var (root, stack) in m_DictScreen.ToArray())
            if (!exceptList.Contains(root) && stack.Count > 0) DestroyScenesFrom(root);
        foreach (var name in m_DictAllScene.Keys.ToArray())
            if (!exceptList.Contains(name)) DestroyScenesFrom(name);
    }

    /// <summary>Destroys the current stack and returns the name of its root.</summary>
    public string? DestroyCurrentStack()
    {
        var root = m_CurrentStackScreen.FirstOrDefault();
        for (var i = m_CurrentStackScreen.Count - 1; i >= 0; i--) DestroyScene(m_CurrentStackScreen[i]);
        m_CurrentStackScreen.Clear();
        // The emptied list stays in m_DictScreen; a fresh one keeps it from counting as the
        // current stack.
        m_CurrentStackScreen = [];
        return root;
    }

    /// <summary>Keeps only the top of the current stack and returns its name.</summary>
    public string? DestroyCurrentStackWithoutDestroyScene()
    {
        var top = m_CurrentStackScreen.LastOrDefault();
        // From [A, B] it makes a new list [B]. The old list keeps its names, and no scene is
        // hidden or destroyed.
        m_CurrentStackScreen = top == null ? [] : [top];
        return top;
    }

    private bool IsReplacing(string sceneName) => !m_IsAllAdditive && m_NotAdditiveSceneList.Contains(sceneName);

    /// <summary>The player leaves a root: its stack is kept for the return, unless its root does not.</summary>
    private void HideStack(List<string> stack)
    {
        CloseAllPopups();
        // The caller still holds the turn, so the flag is set again after each closing step.
        m_IsBusy = true;
        if (stack.Count == 0 || stack == m_CurrentStackScreen) return;
        var root = stack[0];
        // Decided before the closing, while the controller is in place. A root without a
        // controller is not kept.
        var isDestroyed = IsReplacing(root) || ControllerOf(root) is not { IsCache: true };
        // Closing the top is enough, since PushScreen hid each screen below when it was covered.
        CloseScene(stack[^1], immediate: true, canDestroy: false, static () => { });
        m_IsBusy = true;
        if (!isDestroyed) return;
        foreach (var name in Enumerable.Reverse(stack)) DestroyScene(name);
        // The empty list makes OpenRoot enter the root anew next time.
        stack.Clear();
    }
}
