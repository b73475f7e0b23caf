namespace Starlume;

/// <summary>The "open screen" list: every id that has a template opens as a popup without data, unless it declares a row.</summary>
public static class GMScreens
{
    /// <summary>Parts of the start, of a game or of a flow, which cannot stand alone.</summary>
    private static readonly Scenes[] NotAlone =
    [
        Scenes.IntroScene, Scenes.ScenesManager, Scenes.SSEmpty, Scenes.Loading, Scenes.SplashScreen, Scenes.Empty, Scenes.MainMenu_OP3,
        Scenes.OnBoarding, Scenes.AB_Intro4, Scenes.MergeSceneUI_1, Scenes.MergeSceneUI_3, Scenes.GamePlay,
        Scenes.GamePlayOnline, Scenes.ContinuePopupABApr1, Scenes.ResultUI, Scenes.RoomPlayer, Scenes.Lobby, Scenes.SwitchModePopup,
        Scenes.ConflictDataPopUp,
        Scenes.QuestNoti, Scenes.ComfimPermission, Scenes.GotoPermissionSetting, Scenes.InterstitialBreakPopup,
        Scenes.PromoteVIPVideoPopup,
    ];

    /// <summary>All rows of the list, by name.</summary>
    public static List<GMRow> Complete(List<GMRow> declared)
    {
        var automatic = Enum.GetValues<Scenes>().Except(NotAlone).Except(declared.OfType<GMScreen>().Select(row => row.Id))
            .Where(id => id.HasTemplate()).Select(id => GMScreen.Popup(id));
        return [.. declared.Where(row => row.Group == GMGroup.Screens).Concat(automatic).OrderBy(row => row.Label, StringComparer.Ordinal)];
    }
}
