/*
 * Prepares three views of the player's own songs as samples: the list, the folder browser, and the
 * browser during an import.
 */
namespace Starlume.Game.Tests.Audio;

internal sealed class LocalSongSamples : ISamples
{
    public Sample[] All =>
    [
        new("OwnSongs/list", game =>
        {
            LocalSong.AddLocalSong("file:///music/Garage demo.mp3");
            LocalSong.AddLocalSong("file:///music/Summer at the lake, live and unplugged.mp3");
            // The record and the heart go to the first song added, so the list shows one song with
            // them and one without.
            LocalSong.UpdateSongData(LocalSong.START_ID, 1, 4, 1280, false);
            LocalSong.SetFavorite(LocalSong.START_ID, true);
            game.Settle();
        }),
        new("OwnSongs/folder", game =>
        {
            var drive = new MusicFolder();
            foreach (var name in new[] { "Albums/a.mp3", "Podcasts/a.mp3", "Garage demo.mp3", "Summer.mp3" }) drive.AddEmpty(name);
            // Far too small to be offered for import, unlike the files above.
            drive.AddEmpty("Jingle.mp3", 1000);
            MusicFolder.Browse(game);
        }) { MayCut = ["Path"] },
        new("OwnSongs/importing", game =>
        {
            _ = new MusicFolder();
            MusicFolder.Browse(game);
            // Switched on by hand, so that the view stays while no import runs.
            GameDriver.Find<FileBrowsePopup>().ShowLoading(true);
            game.Run(0.3);
        }) { MayCut = ["Path"] },
    ];
}
