using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

internal sealed class HomeTabSamples : ISamples
{
    public Sample[] All =>
    [
        new("Home/five-tabs", _ => { }) { Prepare = HomePages.ProvideFive },
        new("Home/seven-tabs", SevenTabs) { Prepare = HomePages.ProvideSeven },
        new("Home/headset-tip", HeadsetTip),
        new("Home/promotions", Promotions),
        new("Home/tournament", AskToJoin),
        new("Home/earlier-view", EarlierView) { Prepare = HomePages.ProvideFive },
        new("Home/menu-frame", game => ShowMenuFrame(game)),
    ];

    public static void AskToJoin(GameDriver game)
    {
        SocialSdk.SharedServer = "friends:6969";
        // The flag has to be set before the check, which opens the panel on the strength of it.
        TournamentPopup.showTourPopup = true;
        GameDriver.Find<MergeSceneUI_3>().CheckTournamentPopup();
        game.Settle();
    }

    public static MenuSceneUGUI ShowMenuFrame(GameDriver game)
    {
        var menu = SceneManager.Instance.mainMenu!;
        // The current home is hidden first, since the menu frame belongs to the older view and
        // would share the screen with it. The state and the marked button are set after the bars
        // have had two steps to appear.
        MessageBus.Annouce(new Message(MessageBusType.OnHideMergeSceneUI, true));
        menu.ShowBars(true);
        game.Host.Step(2);
        menu.SetMenuState(MainMenuState.ShowAll);
        menu.SetMenuBtn(MergeSceneType.SONGLIST);
        game.Settle();
        return menu;
    }

    private static void SevenTabs(GameDriver game)
    {
        // The quest tab must be in the bar before its red dot can be checked.
        HomePages.OfferAll(game);
        GameDriver.Find<MergeSceneUI_3>().CheckRedDotMission();
        ConfigManager.Instance.configsFrb!.enableIAP = true;
        // Makes the home take up the purchase switch set just before.
        MessageBus.Annouce(new Message(MessageBusType.UserDataChanged));
        game.Tap("ProfileTab");
        game.Run(0.3);
    }

    private static void HeadsetTip(GameDriver game)
    {
        // The tip depends on the name of the output device, so the name is set before the check.
        AudioDevices.CurrentName = () => "Bluetooth Headset";
        GameDriver.Find<MergeSceneUI_3>().CheckTutorialForBluetooth(0);
        game.Run(1);
    }

    private static void Promotions(GameDriver game)
    {
        AlbumPromoFeature.Current = new() { featureName = "list.new", description = "home.banner_detail", buttonContent = "ui.play" };
        // Only the position of the existing banner changes; the reset that follows rebuilds the
        // list with it.
        ConfigManager.Instance.configsFrb!.banner_home.index = 2;
        MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
        game.Settle();
    }

    private static void EarlierView(GameDriver game)
    {
        SceneManager.Instance.OpenScreen(Scenes.MergeSceneUI_2, MergeSceneType.DISCOVERY);
        game.Run(1);
    }
}
