/*
 * Covers what reaches the player from outside: deep links, in-game messages, the push token and
 * the marks on buttons. The tests share one field for the game, set up anew for each test, and act
 * on static services, so settings such as the link opener or the shared server are made first.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Notifications;

public sealed class NotificationTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so each gets a fresh game, and Dispose ends it.
    /// </summary>
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_hostile_link_logs_one_line_and_does_nothing()
    {
        string[] links =
        [
            "", "no link", "file:///etc/passwd", "starlume://open?", "starlume://open?%zz=%00&&==",
            "starlume://open?OpenUrl=file:///etc/passwd",
            "starlume://open?PlaySong=", "starlume://open?Navigate=..%2F..%2Fetc", "starlume://open?Navigate=NOWHERE%0Aforged%20line",
            "starlume://open?playlist_id=..%2F..%2FProfileService", "starlume://open?playlist_id=..%2Fa&OpenStore",
            "starlume://open?PlaySong=101&a=" + new string('x', 100_000),
        ];
        List<string> lines = [];
        // Throws if a link is handed to the device, so none can be opened unnoticed.
        Device.Opener = link => throw new InvalidOperationException("Opened " + link);
        // Splits at line breaks, so a link that smuggles one into the log counts as two lines and
        // fails Single. Info entries are left out.
        EngineLog.Written += (kind, text, _) => lines.AddRange(kind == LogKind.Info ? [] : text.Split('\n'));
        _game.Expect("link");
        _game.Expect("[AS]");
        foreach (var link in links)
        {
            lines.Clear();
            NotificationDeepLink.OpenLink(link);
            _game.Run(0.5);
            // The limit of 500 also holds for the link with 100,000 letters, so the log must
            // shorten it.
            Assert.InRange(Assert.Single(lines).Length, 1, 500);
            Assert.True(GameDriver.IsAtHome && !Overlays.Any && !NotificationDeepLink.HasDeepLinkAction, link);
        }

        Assert.Null(SharedPlaylistLink.PendingId);
    }

    [Fact]
    public void Messages_are_shown_once_and_run_their_action()
    {
        // One entry can't be parsed and c has no text, so two of the four remain and the pager
        // reads 2 / 2.
        ConfigManager.Instance.configsFrb!.INGAME_POPUP =
        [
            """{"id": "a", "text": "First"}""", "{broken", """{"id": "c"}""",
            """{"id": "b", "text": "Second", "action": {"type": "PlaySong", "param": {"qvnID": "102"}}}""",
        ];
        IngamePopupSystem.Reserve();
        Assert.True(IngamePopupSystem.IsReserved);
        IngamePopupSystem.instance.Show();
        _game.Tap("action");
        Assert.Equal(("2 / 2", true), (GameDriver.Find<CarouselViewController>().page.Text, IngamePopupSystem.IsShowing));
        _game.Tap("action");
        _game.WaitFor(Scenes.GamePlay);
        // Both messages have been shown, so a new Reserve must find nothing.
        IngamePopupSystem.Reserve();
        Assert.Equal((102, false, false),
            (GlobalService.Instance.CurrentSongPlay!.id, IngamePopupSystem.IsReserved, IngamePopupSystem.IsShowing));
    }

    [Fact]
    public void The_start_copies_a_stored_push_token_into_the_profile()
    {
        Prefs.SetString("Firebase_Push", "token");
        _game.Restart();
        Assert.Equal(("token", "token"), (PlayerDataService.Instance.GetPlayerData().push_id, Prefs.GetString("Push_id")));
    }

    [Theory]
    [InlineData(NotificationType.G2_leaderBoard, GameConsts.LeaderboardKey)]
    [InlineData(NotificationType.G2_battleMode, NotificationsManager.BattleKey)]
    public void A_mark_follows_its_condition(NotificationType type, string key)
    {
        // With a server set the battle mark can be on; the last test shows it off without one.
        SocialSdk.SharedServer = "friends:6969";
        var mark = Template.Parse("Mark", $"<Node><NotificationMark type='{type}' dot='#dot'/><Node id='dot'/></Node>")
            .Build<NotificationMark>();
        Assert.True(mark.dot.Active);
        Prefs.SetInt(key, 0);
        // The mark is brought up to date by CheckNotifi, which has to follow the change of the
        // key.
        NotificationsManager.CheckNotifi(type);
        Assert.False(mark.dot.Active);
    }

    [Fact]
    public void Who_has_nobody_to_play_against_is_not_called_to_battle() =>
        Assert.False(NotificationsManager.IsOn(NotificationType.G2_battleMode));
}
