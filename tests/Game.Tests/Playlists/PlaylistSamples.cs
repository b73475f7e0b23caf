/*
 * Supplies the playlist pages in their different states as named samples. Page wraps each one: it
 * grants membership, skips the hints unless they are the subject, shows the page and lets it
 * settle. The playlists are made afresh through PlaylistManager whenever a sample runs. Samples
 * with more than one layer, or with unsaved changes, bring their own way of leaving.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Playlists;

internal sealed class PlaylistSamples : ISamples
{
    private static readonly string[] Names = ["artist", "Link", "AddedSong"];

    public Sample[] All =>
    [
        Page("own", _ => View(Mine())),
        Page("empty", _ => View(Make("Road trip"))),
        Page("editorial", _ => View(PlaylistManager.Instance.PersistentPlaylists[2])),
        Page("hint", _ => View(Mine()), hasHints: true) with { Leave = game => Leave(game, "Escape", "Escape", "Escape") },
        Page("add-to", _ =>
        {
            // Mine has seven songs, so a limit of seven makes it exactly full, while the playlist
            // with one song still has room.
            PlaylistManager.Instance.LimitSongsPerPlaylist = Mine().Count;
            Make("Road trip", 102);
            AddToPlaylistViewController.Create("song-104", "Greensleeves");
        }),
        Page("create", _ => CreatePlaylistViewController.Create("", "", "", null)),
        Page("rename", _ => CreatePlaylistViewController.Create(Mine().Id, "", "", null)),
        Page("share", _ => SharePlaylistViewController.Create(Mine(), null)),
        Page("removing", game =>
        {
            View(Mine());
            game.Settle();
            game.Tap("RemoveSongs");
            game.Tap("RemoveMark");
        }) with { Leave = game => Leave(game, "Escape", "Escape") },
        Page("add-songs", game =>
        {
            SearchSongToAddViewController.Create(Make("Road trip", 102).Id, null);
            game.Settle();
            // A song has been chosen, and Escape would raise a question, so this sample leaves
            // with Done.
            game.Tap("SongCard");
        }) with { Leave = game => game.Tap("Done") },
        Page("received", game =>
        {
            SavePlaylistViewController.Create(Mine(), null);
            // The songs come from the local services, so the page counts as shown only when a
            // later row can be reached.
            game.Until(() => GameDriver.CanReach("SavePlaylistViewController/ItemSong4"));
        }) with { Prepare = _ => LocalServices.Connect() },
        Page("card-hint", _ =>
        {
            // With -1 as the stored day the card's hint is due; with 0 it would not appear.
            Prefs.SetInt(PlaylistTutorial.PREF_NAME_CACHE_DAYDIFF, -1);
            PlaylistTutorial.Instance.TutorialAddToPlaylist(GameDriver.Find("AddToPlaylist"));
        }),
        Page("up-next", game => Result(game, 101, 103)),
        Page("finished", game => Result(game, 101)),
    ];

    internal static Playlist Make(string name, params int[] songs)
    {
        // The remainder keeps the icon index between 0 and 6 and ties it to the name: "Trip" gives
        // 4, "Road trip" 9 % 7 = 2. The playlist is then read back by its new id, so callers hold
        // the stored one.
        PlaylistManager.Instance.AddPlaylist(name, [.. songs.Select(song => $"song-{song}")], name.Length % 7, false, "", out _,
            out var id);
        return PlaylistManager.Instance.GetPlaylistById(id)!;
    }

    internal static void SkipHints()
    {
        foreach (var hint in new[] { "Select", "Save", "Play", "Shuffle" }) Prefs.SetInt("playlistTutorial" + hint, 1);
    }

    private static Playlist Mine() => Make("Songs for a long winter evening", 103, 101, 109, 113, 130, 122, 105);

    private static void View(Playlist playlist) => PlaylistViewController.Create(playlist.Id, "", null);

    /// <summary>
    /// Presses the keys one after another, each closing one layer.
    /// </summary>
    private static void Leave(GameDriver game, params string[] keys) => Array.ForEach(keys, game.Press);

    private static Sample Page(string name, Action<GameDriver> show, bool hasHints = false) => new("Playlists/" + name, game =>
    {
        GMTool.isCheatVip = true;
        if (!hasHints) SkipHints();
        show(game);
        game.Settle();
    })
    { MayCut = Names };

    /// <summary>
    /// Needs at least one song. The list, the playlist mode and the current song are set before the
    /// result opens, so that it finds the run in progress.
    /// </summary>
    private static void Result(GameDriver game, params int[] songs)
    {
        var first = GameDriver.Song(songs[0]);
        PlaylistManager.Instance.SetUpSongSelectedPlaylist([.. songs.Select(GameDriver.Song)]);
        PlaylistManager.Instance.SetIsPlayingPlaylistMode(true, Make("Road trip", songs).Id);
        GlobalService.Instance.SetSongToPlay(first, first.ActionPhase, GAME_PLAY_MODE.NORMAL, "playlist");
        game.OpenScene(Scenes.ResultUI);
    }
}
