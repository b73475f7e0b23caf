/*
 * Runs cards, buttons, popups and a template node inside a whole started game, since their results
 * depend on the loaded configuration, the current scene and the passing of frames. Each test opens
 * its own GameDriver and disposes it at the end. A test acts on a widget, lets game time pass with
 * Until, Run or Settle, and then reads the state of the widget or of the view framework.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.Ui.WidgetBench;

namespace Starlume.Game.Tests.Ui;

public sealed class WidgetsInGameTests
{
    [Fact]
    public void A_recycled_song_card_keeps_nothing_of_the_previous_songs_style()
    {
        using var game = new GameDriver();
        new FakeWeb().Put("card.png", FakeWeb.Picture(10));
        var card = Build<SongCardUGUI>("""<Include template="Ui/ItemSong4" />""");
        var styled = GameDriver.Song(101);
        var other = GameDriver.Song(102);
        var style = card.style!;
        styled.bgCornerImgUrl = "emblems/crown";
        // Each pair is a background that shows something, once from the table and once from the
        // web, followed by one that shows nothing, once empty and once unknown.
        foreach (var (first, second) in new[] { ("hot", ""), (FakeWeb.Host + "card.png", "unknown") })
        {
            styled.bgitemsongurl = first;
            other.bgitemsongurl = second;
            card.Model = styled;
            // The picture may arrive some frames later. Without this wait the check after the
            // second song could pass because the first style was never shown.
            game.Until(() => style.imgCorner!.Node.Active && (style.img.Gradient != null || style.img.Sprite.Alive()));
            Assert.True(style.img.Enabled);
            card.Model = other;
            game.Run(0.1);
            Assert.Equal((false, false), (style.img.Enabled, style.imgCorner!.Node.Active));
        }
    }

    [Fact]
    public void Every_card_background_that_a_shipped_song_names_is_in_the_table()
    {
        using var game = new GameDriver();
        var songs = ConfigManager.Instance.configSongData!.GetSongListFilter(SongListTabType.SONGS, ConfigSongData.EveryCategory);
        var named = songs.Select(song => song.bgitemsongurl).Where(id => id.Length > 0).Distinct().ToArray();
        // An empty set is a subset of any table, so the next check would prove nothing without
        // names.
        Assert.NotEmpty(named);
        Assert.Subset(SongCard_BGStyle.Api!.listStyle.Select(style => style.id).ToHashSet(), named.ToHashSet());
    }

    [Fact]
    public void A_tab_leads_to_its_screen_and_a_button_to_its_popup_but_not_out_of_a_game()
    {
        using var game = new GameDriver();
        var tab = new SceneNavigationButton { navigateTo = Scenes.ResultUI };
        tab.OnClick();
        game.WaitFor(Scenes.ResultUI);
        // This scene must not open from the result screen. Settle gives a wrongly started change
        // the time to show.
        tab.navigateTo = Scenes.MergeSceneUI_3;
        tab.OnClick();
        game.Settle();
        Assert.True(GameDriver.IsOpen(Scenes.ResultUI));
        new PopupButton { popupScene = Scenes.ChooseLanguagePopUp }.OpenSpecifiedPopup();
        game.Settle();
        Assert.Equal("ChooseLanguagePopUp", ViewFramework.CurrentPopup);
    }

    [Fact]
    public void A_root_closes_its_top_view_and_the_sign_in_hides_when_switched_off()
    {
        using var game = new GameDriver();
        ScreenViewCtrl.Close();
        ViewFramework.OpenPopup(LocalSongPack.Popup);
        game.Settle();
        Assert.True(ViewFramework.HasPopup);
        PopupViewCtrl.Close();
        game.Until(() => !ViewFramework.HasPopup);

        Assert.False(Template.Parse("SignIn", "<Node><UseFacebookWithConfig /></Node>").Build().Active);
    }
}
