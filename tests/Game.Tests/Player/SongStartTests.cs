/*
 * Checks that a song started from a link, a notification or the shop does not inherit the list
 * location of an earlier song in its song_start event. Each way is an action in a dictionary, and
 * the theory runs once per key.
 */
namespace Starlume.Game.Tests.Player;

public sealed class SongStartTests
{
    /// <summary>Ways to a song that lead past the lists.</summary>
    private static readonly Dictionary<string, Action> Ways = new()
    {
        ["link"] = static () => NotificationDeepLink.OpenLink("starlume://open?PlaySong=103"),
        ["notification"] = static () => SplashSceneUGUI.CheckPlaySong(103),
        ["shop"] = static () => SongItemShop.PlaySong(GameDriver.Song(103)),
    };

    public static TheoryData<string> WayNames => [.. Ways.Keys];

    [Theory]
    [MemberData(nameof(WayNames))]
    public void A_song_from_no_list_does_not_report_the_place_of_the_song_before_it(string way)
    {
        using var game = new GameDriver();
        var log = EventLog.Listen();
        // Plants a location inside an album; a way that failed to clear it would carry it into the
        // event.
        GlobalService.Instance.detailedSongLocation = "discovery.(2)albums.(1)classics.3";
        Ways[way]();
        game.Until(game.TapStartTile, 60);
        var started = log.Last("song_start");
        Assert.Equal(("103", "", false), (started["song_id"], started["detailed_song_location"], started.Data.ContainsKey("song_order")));
        Assert.NotEqual("album", started["song_play_type"]);
    }
}
