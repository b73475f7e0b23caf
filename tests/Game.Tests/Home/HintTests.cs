/*
 * Opens hints, tooltips and notices one at a time and checks how they are placed, when they appear
 * and what closing them reports. Most tests open a popup through the driver or ViewFramework, let
 * it settle with Run, answer it, and then look at the overlays or at counters raised by the
 * callbacks. Each test has its own GameDriver, which Dispose releases.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

public sealed class HintTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_tooltip_faces_its_button_from_every_corner_and_closes_once()
    {
        var canvas = UiCanvas.Create("Test", depth: 40).Node;
        // The corners are fractions of the canvas, so the tooltip has to turn its arrow in four
        // different directions.
        foreach (var corner in new Vector2[] { new(0.2f, 0.1f), new(0.8f, 0.1f), new(0.2f, 0.9f), new(0.8f, 0.9f) })
        {
            var button = canvas.AddRect<UiImage>("Target").At(corner, default, new(80, 80)).Node;
            button.Add<UiButton>();
            var closings = 0;
            _game.Open(Scenes.TutorialPopup, new TutorialPopupData(button, "Hint", () => closings++));
            _game.Run(0.5);
            var tooltip = GameDriver.Find<TutorialPopup>();
            var centre = button.ToWorld((button.Rect!.Min + button.Rect.Max) / 2);
            // The button is 80 wide, so its edge lies 40 from its centre. A distance of 40 to 70
            // keeps the arrow beside the button without covering its middle.
            Assert.InRange(Vector2.Distance(tooltip.arrow.WorldPosition, centre), 40, 70);
            Assert.Equal(new Vector2(360, 100), tooltip.tooltip.Rect!.Size);
            _game.Tap("TutorialPopup/Target");
            // The counter starts at 0 for each corner, so a callback that ran twice would give 2
            // and fail.
            Assert.Equal((1, false), (closings, Overlays.Any));
        }
    }

    [Fact]
    public void A_helper_shows_its_tooltip_only_for_its_own_priority()
    {
        var button = UiCanvas.Create("Test", depth: 40).Node.AddRect<UiImage>("Target").At(new(0.5f), default, new(80, 80)).Node;
        var helper = button.Add<TutorialPopupHelper>();
        helper.priority = 2;
        helper.contentLocalized = "ui.ok";
        // The message carries priority 1 and the helper has 2, so nothing may open. The next
        // message matches and brings the localized text.
        helper.OnEngageMsg(new Message(MessageBusType.VIPOnboarding, 1));
        Assert.False(Overlays.Any);
        helper.OnEngageMsg(new Message(MessageBusType.VIPOnboarding, 2));
        Assert.Equal(Localization.Get("ui.ok"), GameDriver.Find<TutorialPopup>().content.Text);
    }

    [Fact]
    public void The_favourite_hint_gives_one_answer_each_time()
    {
        var answers = "";
        // The popup is answered once by its button and once by the back key. Each callback adds
        // one letter, so a round that answered twice, or not at all, would change "yn".
        foreach (var answer in new Action[] { () => GameDriver.Find<PopupTutorialResultScreen>().OnOkClicked(),
            () => _game.Press(Keys.Back) })
        {
            ViewFramework.OpenPopup("PopupTutorialResultScreen",
                new MessageBoxDataModel("", "", () => answers += "y", "", () => answers += "n", ""));
            _game.Run(0.5);
            answer();
            _game.Run(0.5);
        }

        Assert.Equal(("yn", 2), (answers, Prefs.GetInt("PREF_PASS_TUTORIAL_DAILYMIX_RESULTSCREEN")));
    }

    [Fact]
    public void The_free_songs_are_unplayed_video_songs_and_the_catalogue_stays_locked()
    {
        var songs = ConfigManager.Instance.configSongData!.records;
        // With every song locked behind a video, a free song can only be open because the popup
        // made it so.
        songs.ForEach(song => song.types_S = SongTypes.UNLOCK_BY_VIDEO);
        // A recorded score makes the first song a played one, which must therefore be missing from
        // the offer.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(songs[0].id, 0, 1, 10, false, songs[0].qvnID);
        _game.Open(Scenes.RewardTutorialSong);
        var free = GameDriver.Find<RewardTutorialSong>().songData;
        Assert.Equal(10, free.Count);
        Assert.All(free, song => Assert.True(SongOffer.Of(song).IsOpen));
        Assert.DoesNotContain(free, song => song.id == songs[0].id || song.id == PlayerDataService.Instance.GetTodaySOTD()?.id);
        // Opening the ten songs must not alter the shared catalogue records, or they would stay
        // unlocked everywhere.
        Assert.All(songs, song => Assert.Equal(SongTypes.UNLOCK_BY_VIDEO, song.Types_S));
    }

    [Fact]
    public void The_tab_hint_needs_four_values_and_shows_once()
    {
        // Only three values are given, 5, 1 and 112, so the tab marker stays hidden.
        ViewFramework.OpenPopup("PopupTutorialMainMenu", new MsgTransformPos { ValueString = "5|1|112" });
        Assert.False(GameDriver.Find<PopupTutorialMainMenu>().PosTab.Active);
        _game.Press(Keys.Back);
        // The second call still returns a popup object, but one that is not open.
        Assert.False(ViewFramework.OpenPopup("PopupTutorialMainMenu")!.IsOpen);
    }

    [Fact]
    public void A_notice_without_an_action_stays_open()
    {
        // The second argument is null, so there is no action behind the button, and tapping it
        // must leave the notice where it is.
        _game.Open(Scenes.MessageInviteFriends, new MessageBoxDataModel("Hello", null));
        _game.Tap("yes");
        Assert.True(Overlays.Any);
    }

    [Fact]
    public void The_settings_replay_the_tutorial()
    {
        _game.Open(Scenes.UserProfilerPopup, ProfilerUserPopup.SettingsOnly);
        Assert.False(GameDriver.Find<SettingSceneMerge>().hapticBtn.Active);
        _game.Tap("tutorial");
        _game.WaitFor(Scenes.GamePlay);
        Assert.True(PlayerDataService.Instance.IsInForceTutorial());
        Assert.Equal("", ViewFramework.CurrentPopup);
    }
}
