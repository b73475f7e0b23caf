/*
 * Opens the tooltip when the message's number equals the priority, and may go on to the playlist
 * tutorial once it closes. The waiting runs on the SceneManager, so it does not depend on this
 * node staying active.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a <see cref="TutorialPopup"/> on its node when it is handed a message that carries its priority.</summary>
public sealed class TutorialPopupHelper : Component
{
    private const float Delay = 0.15f;

    public int priority;
    public string contentForPopup = "";
    public string contentLocalized = "";
    public MessageBusType engageMessage;

    public void OnEngageMsg(Message? message)
    {
        // A missing message or data that is no int ends here too.
        if (message?.data is not int asked || asked != priority) return;
        if (Node.Parent.IfAlive()?.Components.FirstOrDefault(static part => part is UiRow or UiColumn or UiGrid).IfAlive() is { } layout)
        {
            // The parent's layout rests for 0.15 s while the popup is opened, and is turned on
            // again only if it still exists.
            layout.Enabled = false;
            SceneManager.Instance.StartRoutine(Later(() => layout.IfAlive()?.Enabled = true));
        }

        var text = contentLocalized.Length > 0 ? Localization.Get(contentLocalized) : contentForPopup;
        SceneManager.Instance.OpenPopup(Scenes.TutorialPopup, new TutorialPopupData(Node, text, OnClosed));
    }

    private static IEnumerator Later(Action action)
    {
        yield return Wait.Seconds(Delay);
        action();
    }

    private void OnClosed()
    {
        // Only the VIP onboarding's tooltip leads on, and only at step 0 and outside the discovery
        // scene.
        if (engageMessage != MessageBusType.VIPOnboarding || !ABTestManager.Instance.IsPlaylistEnabled) return;
        if (PlaylistTutorial.Instance.UserStep != 0 || ConfigManager.Instance.CurrentSceneType == MergeSceneType.DISCOVERY) return;
        if (SceneTree.FindNode("btnDiscoveryabtest").IfAlive() is { } button)
            SceneManager.Instance.StartRoutine(Later(() => PlaylistTutorial.Instance.Step0(button)));
    }
}
