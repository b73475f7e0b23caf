/*
 * Carries out an opening once its request holds the turn (m_IsBusy). OpenRoot, PushScreen and
 * OpenPopup check the stacks, fill in an Opening and pass it to Open, which reuses a living root
 * or loads the scene. Show then activates and places the root, hands over the data and plays the
 * motion. When that ends, it gives focus, lifts the cover raised by Open, runs Done and frees the
 * turn. An exit that skips Show must clear m_IsBusy itself, or the requests in line keep waiting.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

public partial class SSSceneManager
{
    private const string EmptyScene = "SSEmpty";

    /// <summary>One screen or popup on its way to the player.</summary>
    private sealed record Opening(string Name, object? Data = null, SSCallBackDelegate? OnActive = null,
        SSCallBackDelegate? OnDeactive = null)
    {
        /// <summary>Of a screen; a popup takes its depth from the <see cref="Overlays"/>.</summary>
        public float Layer { get; init; }

        /// <summary>Sets the scene's root apart from the others, where it has a position of its own.</summary>
        public int Place { get; init; }

        /// <summary>
        /// False sends Show through AnimType.NO_ANIM, as for root screens and the menu; pushed
        /// screens and popups set it.
        /// </summary>
        public bool IsAnimated { get; init; }

        /// <summary>It is the request that all others wait for.</summary>
        public bool HasTurn { get; init; } = true;

        /// <summary>The music of the screen that it covers.</summary>
        public string? CarriedBgm { get; init; }

        /// <summary>Runs when the scene stands, before it hears of its data.</summary>
        public Action<Node>? Loaded { get; init; }

        /// <summary>
        /// Runs after the focus but before m_IsBusy is cleared, so it can still change the stacks
        /// without another request cutting in.
        /// </summary>
        public Action? Done { get; init; }
    }

    /// <summary>An opening that was under way failed: input and the next request are free again.</summary>
    private void GiveUpOpening(string sceneName)
    {
        // OpenPopup and OpenRoot enter the name before the load, so it has to come out again; for
        // a pushed screen, entered only in Done, both calls find nothing. A root's stack is left
        // empty, and the next try adds the name anew.
        m_StackPopUp.Remove(sceneName);
        m_CurrentStackScreen.Remove(sceneName);
        HideShieldEmpty();
        m_IsBusy = false;
    }

    /// <summary>
    /// Three cases: the root of the current stack means going back to it, a screen above the root
    /// of any stack is refused, and anything else switches stacks.
    /// </summary>
    private void OpenRoot(Opening opening)
    {
        var name = opening.Name;
        if (m_CurrentStackScreen.FirstOrDefault() == name)
        {
            // BackToScreen queues a request of its own, which could not start while this one held
            // the turn. With a single screen in the stack there is nothing to go back from.
            m_IsBusy = false;
            if (m_CurrentStackScreen.Count >= 2) BackToScreen();
            return;
        }

        // Index 0 is a root, which may be opened again. With stacks [A, B] and [C], B is refused
        // while C passes.
        if (m_DictScreen.Values.Any(stack => stack.IndexOf(name) > 0))
        {
            Refuse();
            return;
        }

        var previous = m_CurrentStackScreen;
        if (!m_DictScreen.TryGetValue(name, out var current)) m_DictScreen[name] = current = [];
        // The switch comes before any HideStack(previous), because HideStack leaves the current
        // stack alone.
        m_CurrentStackScreen = current;
        if (current.Count == 0) current.Add(name);
        // A kept stack comes back as it was left: with [A, B], asking for A brings up B, and the
        // request's data goes unused. A new stack holds just the name, so top equals name and the
        // scene opens normally.
        var top = current[^1];
        onScreenStartChange?.Invoke(name);
        if (m_ClearOnLoad) HideStack(previous);
        var isLoaded = SSApplication.LoadLevel(EmptyScene, onLoaded: _ =>
        {
            if (top == name)
            {
                Open(opening with
                {
                    Done = () =>
                    {
                        // The previous screen stays in view until the new one has finished
                        // arriving. HideStack leaves m_IsBusy set, and Show clears it right after
                        // Done.
                        if (!m_ClearOnLoad) HideStack(previous);
                    },
                });
                return;
            }

            if (!m_ClearOnLoad) HideStack(previous);
            Activate(top);
            // The screen's own track is passed as the carried one, so a screen of type Bgm.SAME
            // resumes what it had.
            Focus(top, isOpened: true, ControllerOf(top)?.CurrentBgm);
            m_IsBusy = false;
        });
        if (!isLoaded) m_IsBusy = false;
    }

    private void PushScreen(Opening opening)
    {
        // Roots count here too: scenes are held by name with one root each, so a name can't stand
        // in two places.
        if (m_DictScreen.Values.Any(stack => stack.Contains(opening.Name)))
        {
            Refuse();
            return;
        }

        if (m_CurrentStackScreen.LastOrDefault() is not { } covered)
        {
            LogV2.LogWarning("Main screen is not exist, can't add this screen above!");
            m_IsBusy = false;
            return;
        }

        // Count is taken before the new screen joins. Above a lone root it is 1, giving Place -3;
        // the next gets -4. Roots use 0, the menu -1 and popups 1 upwards, so the places don't
        // collide. The cast keeps the fraction in Layer.
        Open(opening with
        {
            Layer = m_CurrentStackScreen.Count / (float)DEPTH_DISTANCE + 0.3f,
            Place = -2 - m_CurrentStackScreen.Count,
            IsAnimated = true,
            CarriedBgm = ControllerOf(covered)?.CurrentBgm,
            Loaded = _ =>
            {
                // Waits for the new scene to stand, so a failed load leaves the covered screen
                // focused and visible. Its hiding motion then runs alongside the new screen's
                // entrance.
                Notify(ControllerOf(covered), static c => c.OnFocus(false));
                Play(covered, AnimType.HIDE_BACK, () => DeactiveAScene(covered));
            },
            Done = () =>
            {
                if (ControllerOf(opening.Name) is { } controller) controller.IsCache = true;
                // Joins the stack only now, so a failed load leaves the stack as it was.
                m_CurrentStackScreen.Add(opening.Name);
            },
        });
    }

    private void OpenPopup(Opening opening, bool hasShield)
    {
        if (m_StackPopUp.Contains(opening.Name))
        {
            LogV2.LogError("This popup was added to stack!");
            LogV2.LogError("Can't open popup: " + opening.Name);
            m_IsBusy = false;
            return;
        }

        // Count and the covered scene are read before the name is added, since Top would otherwise
        // be the new popup itself. The first popup gets Place 1, the second 2.
        var count = m_StackPopUp.Count;
        var covered = Top is { } top ? ControllerOf(top) : null;
        m_StackPopUp.Add(opening.Name);
        Open(opening with
        {
            Place = count + 1,
            IsAnimated = true,
            CarriedBgm = covered?.CurrentBgm,
            Loaded = root => Overlays.Add(root, hasShield, () => KeyBack(opening.Name)),
            Done = () =>
            {
                // Reset closes popups without waiting for a turn, so this one may be gone by now;
                // the scene below then keeps its focus.
                if (m_StackPopUp.Contains(opening.Name)) Notify(covered, static c => c.OnFocus(false));
            },
        });
    }

    private void Refuse()
    {
        LogV2.LogWarning("This screen was added to stack!");
        m_IsBusy = false;
    }

    private void Open(Opening opening)
    {
        ShowShieldEmpty();
        // A hidden or preloaded scene is shown again without a load, and OnSceneLoad does not run
        // a second time.
        if (m_DictAllScene.GetValueOrDefault(opening.Name).Alive())
        {
            Show(opening);
            return;
        }

        // Its root was destroyed from outside.
        if (m_DictAllScene.Remove(opening.Name, out var destroyed)) SSApplication.OnUnloaded(destroyed);
        var isAdditive = m_IsAllAdditive || !m_NotAdditiveSceneList.Contains(opening.Name);
        var isComing = SSApplication.LoadLevel(opening.Name, m_IsLoadAsync, isAdditive, root =>
        {
            // Registered before Show, which finds the root and its controller through this
            // dictionary.
            m_DictAllScene[opening.Name] = root;
            root.SetParent(m_Scenes);
            OnSceneLoad(root);
            Show(opening);
        }, onFailed: () => GiveUpOpening(opening.Name));
        if (!isComing) GiveUpOpening(opening.Name);
    }

    private void Show(Opening opening)
    {
        var root = m_DictAllScene[opening.Name];
        var controller = ControllerOf(opening.Name);
        // Set before Activate, which uses up OnActive; OnDeactive waits for DeactiveAScene.
        // Callbacks of an earlier opening are overwritten.
        if (controller.Alive()) (controller.OnActive, controller.OnDeactive) = (opening.OnActive, opening.OnDeactive);
        Activate(opening.Name);
        opening.Loaded?.Invoke(root);
        Arrange(root, controller, opening.Layer, opening.Place);
        Notify(controller, c => c.OnSet(opening.Data));
        // Without a motion this callback runs before Play returns; otherwise it runs some frames
        // later.
        Play(opening.Name, opening.IsAnimated ? AnimType.SHOW : AnimType.NO_ANIM, () =>
        {
            // It may have been closed at once while it was still on its way in.
            if (IsSceneActive(opening.Name)) Focus(opening.Name, isOpened: true, opening.CarriedBgm);
            HideShieldEmpty();
            opening.Done?.Invoke();
            // The menu loads beside the queue and must not free a turn that another request holds.
            if (opening.HasTurn) m_IsBusy = false;
        });
    }

    private void Activate(string sceneName)
    {
        if (ControllerOf(sceneName) is { } controller)
        {
            // Cleared before the call, so it runs once per opening and not again when the scene is
            // merely brought back. The root is switched on only afterwards.
            var onActive = controller.OnActive;
            controller.OnActive = null;
            Notify(controller, c => onActive?.Invoke(c));
        }

        if (m_DictAllScene.GetValueOrDefault(sceneName).IfAlive() is { } root) root.Active = true;
    }

    /// <summary>Brings a scene to the front: as one that opens, or as one that was uncovered.</summary>
    private void Focus(string sceneName, bool isOpened, string? carriedBgm = null)
    {
        var controller = ControllerOf(sceneName);
        Notify(controller, static c => c.OnFocus(true));
        if (isOpened && m_StackPopUp.Contains(sceneName)) ScenePopupTracking.StoreCurrentPopup(sceneName);
        if (isOpened) Notify(controller, static c => c.OnShow());
        TellFocus(sceneName);
        // There may be no controller, or one of the handlers just called may have destroyed it.
        if (!controller.Alive()) return;
        if (isOpened) PlayOpened(controller, carriedBgm ?? "");
        else PlayUncovered(controller);
    }

    /// <summary>
    /// A global track wins and leaves CurrentBgm untouched. Otherwise NONE stops the music, CUSTOM
    /// stops it and only records its name, and SAME takes over the carried track. A SAME popup
    /// above a screen playing "a" records "a", and so passes it on to the next one.
    /// </summary>
    private void PlayOpened(SSController controller, string carried)
    {
        if (m_GlobalBgm.Length > 0)
        {
            PlayBGM(m_GlobalBgm);
            return;
        }

        if (controller.BgmType is Bgm.NONE or Bgm.CUSTOM) StopBGM();
        if (controller.BgmType == Bgm.NONE) return;
        controller.CurrentBgm = controller.BgmType == Bgm.SAME ? carried : controller.BgmName;
        if (controller.BgmType != Bgm.CUSTOM && controller.CurrentBgm.Length > 0) PlayBGM(controller.CurrentBgm);
    }

    private void PlayUncovered(SSController controller)
    {
        // The global track was not replaced by what lay above, so nothing needs restarting.
        if (m_GlobalBgm.Length > 0) return;
        if (controller.BgmType == Bgm.NONE) StopBGM();
        else if (!string.IsNullOrEmpty(controller.CurrentBgm)) PlayBGM(controller.CurrentBgm);
    }

    private void Play(string sceneName, AnimType type, Action done)
    {
        var motion = m_DictAllScene.GetValueOrDefault(sceneName).IfAlive()?.GetInChildren<SSMotion>(includeInactive: true);
        if (type == AnimType.NO_ANIM || !motion.Alive())
        {
            motion?.Reset(AnimType.NO_ANIM);
            done();
            return;
        }

        StartRoutine(PlayMotion(motion, sceneName, type, done));
    }

    private IEnumerator PlayMotion(SSMotion motion, string sceneName, AnimType type, Action done)
    {
        motion.Reset(type);
        yield return null;
        // The scene can be destroyed during the frame of waiting. The routine still goes on to
        // done, since the turn may depend on it.
        if (motion.Alive())
        {
            var seconds = type switch
            {
                AnimType.SHOW => motion.TimeShow(),
                AnimType.SHOW_BACK => motion.TimeShowBack(),
                AnimType.HIDE => motion.TimeHide(),
                _ => motion.TimeHideBack(),
            };
            switch (type)
            {
                case AnimType.SHOW: motion.PlayShow(); break;
                case AnimType.SHOW_BACK: motion.PlayShowBack(); break;
                case AnimType.HIDE: motion.PlayHide(); break;
                default: motion.PlayHideBack(); break;
            }

            yield return Wait.RealSeconds(seconds);
        }

        yield return Wait.EndOfFrame;
        OnAnimationFinish(sceneName);
        done();
    }
}
