/*
 * Lists rows with which a tester opens each small popup directly, without meeting its conditions.
 * The targets and sample data are given as lambdas, so building the list opens nothing and
 * searches the scene for nothing. SomeButton supplies a live target for the tutorial hint, and
 * ShowTabHint prepares the stored state of its popup before opening it.
 */
using Starlume.Engine;
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows for the small popups and hints of the home.</summary>
internal sealed class PopupGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMScreen(Scenes.RequireUpdatePopup, () => RequireUpdatePopupHandler.Instance.ShowRequireUpdatePopup(isForce: false, null)),
        GMScreen.Popup(Scenes.MessageInviteFriends, () => new MessageBoxDataModel("A notice.", SceneManager.Instance.CloseScene)),
        GMScreen.Popup(Scenes.ShowImageShare, () => new IResultShareRequest { texture = BuiltIn.Load<Texture>("app-icon") }),
        GMScreen.Popup(Scenes.TutorialPopup, () => new TutorialPopupData(SomeButton(), "A hint about this button.", () => { })),
        new GMCall(Screens, "RequestPopup", () => ViewFramework.OpenPopup("RequestPopup")),
        new GMCall(Screens, "PopupTutorialResultScreen", () => ViewFramework.OpenPopup("PopupTutorialResultScreen")),
        new GMCall(Screens, "PopupTutorialMainMenu", ShowTabHint),
        new GMCall(Tests, "Clear preferences, keep options, quit", SettingSceneMerge.ClearApply),
    ];

    /// <summary>
    /// First throws when no button matches, so at least one usable button must be active and in
    /// view when the row is used.
    /// </summary>
    private static Node SomeButton() =>
        SceneTree.FindAll<UiButton>().First(button => button.IsUsable && button.Node.ActiveInHierarchy && button.Node.IsInView()).Node;

    private static void ShowTabHint()
    {
        // The key goes first, so that the hint opens without the mark of an earlier run.
        Prefs.Delete(PopupTutorialMainMenu.PassKey);
        ViewFramework.OpenPopup("PopupTutorialMainMenu", new MsgTransformPos { ValueString = "7|0|82|0" });
    }
}
