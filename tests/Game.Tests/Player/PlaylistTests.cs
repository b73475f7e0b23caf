/*
 * Checks that playlists, favourites and the word hunt agree between PlaylistManager,
 * WordHuntManager and the player's profile. Each test starts a Headless game and works on the
 * shared Instance objects, so the config tables and prefs it sets must be in place before the
 * calls that read them. Changes go in through a manager or the server's profile, and the result is
 * read back from the profile, the manager or the saved file.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Songs;

namespace Starlume.Game.Tests.Player;

public class PlaylistTests
{
    [Fact]
    public void Playlists_and_favourites_follow_the_profile_and_the_profile_follows_them()
    {
        using var game = new Headless();
        ConfigManager.Instance.configSongData = SongTable.Load(SongTable.Row(1, (40, "c1")), SongTable.Row(2));
        ConfigManager.Instance.configPlaylistIcons = new();
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.favorite = ["1", "2", "99", "c7"];
        var manager = PlaylistManager.Instance;
        Playlist? favourites = null;
        // Subscribed before Load, because this event is the test's way to the favourites list.
        // Song 1 appears in it under its column 40 id "c1", 2 has no such id and keeps its number,
        // and 99 is left out because the table lacks it.
        manager.OnPlaylistChanged += (_, e) => favourites = e.lastUpdatedPlaylist;

        manager.Load([new() { Id = "a", Name = "Mine", SongIds = ["c1"] }]);
        Assert.Equal(["c1", "2", "c7"], favourites!.SongIds);

        // The way back turns "c1" into "1" again. The unknown "99" is kept and goes to the front,
        // so a song missing from the table is not lost from the profile.
        manager.SetFavorites(["2", "c7", "c1"], setNoNotify: false);
        Assert.Equal(["99", "2", "c7", "1"], profile.favorite);

        profile.playlists = [manager.GetPlaylistById("a")!];
        PlayerDataService.Instance.ForceSave(true);
        var file = FileUtilities.DecodeData(File.ReadAllText(Path.Combine(Files.DataFolder, "ProfileService")));
        Assert.Contains(
            "\"playlists\":[{\"Id\":\"a\",\"Name\":\"Mine\",\"IconIndex\":0,\"IconUrl\":\"\",\"WidecardUrl\":\"\",\"SongIds\":[\"c1\"],\"IsFavorite\":false,\"TimeCreated\":", file);
        Assert.Contains("\"OriginalId\":\"\"}]", file);
        // Killed, so the playlist must come from the file and not from a save on closing.
        game.Restart(kill: true);
        Assert.Equal("Mine", Assert.Single(PlayerDataService.Instance.GetPlayerData().playlists!).Name);
    }

    [Fact]
    public void A_played_playlist_and_the_gift_outlast_the_servers_profile()
    {
        using var game = new Headless();
        var manager = PlaylistManager.Instance;
        Prefs.SetString(PlaylistManager.GiftIdKey, "gift");
        manager.Load([new() { Id = "local", OriginalId = "shared" }, new() { Id = "gift" }, new() { Id = "other" }]);
        manager.SetIsPlayingPlaylistMode(true, "local");
        PlayerDataService.Instance.SetDataFromServer(new() { playlists = [new() { Id = "server", OriginalId = "shared" }] });
        // The server's copy has the same OriginalId as the list being played, so autoplay moves to
        // it. "other" is neither played nor the gift and goes.
        Assert.Equal("server", manager.AutoplayPlaylistID);
        Assert.Equal(["gift", "local", "server"],
            manager.Playlists.Where(playlist => !playlist.IsFavorite).Select(playlist => playlist.Id).Order());
        Assert.True(PlaylistManager.IsPlayingPlaylistMode);

        // The editors' playlists are made anew at each start, and never become the player's own.
        var table = new ConfigPersistentPlaylist();
        table.ManualParse("header\n1\tParty");
        manager.InitPersistentPlaylists(table);
        manager.SetIsPlayingPlaylistMode(true, manager.PersistentPlaylists[0].Id);
        PlayerDataService.Instance.SetDataFromServer(new() { playlists = [] });
        Assert.Equal("gift", Assert.Single(PlayerDataService.Instance.GetPlayerData().playlists!).Id);
    }

    [Fact]
    public void The_word_hunt_is_kept_and_its_rewards_are_given_once_in_a_cycle()
    {
        using var game = new Headless();
        var player = PlayerDataService.Instance;
        var profile = player.GetPlayerData();
        WordHuntManager.Instance.SetWord("STAR", ["S"]);
        Assert.Equal(("STAR", "S"), (profile.huntingWord, Assert.Single(profile.huntedLetters!)));

        QuestReward[] rewards = [new() { type = QuestRewardType.SHIELD, quantity = 2 },
            new() { type = QuestRewardType.SONG_SHARD, quantity = 5 }];
        player.ClaimWordHuntReward(1, rewards);
        player.ClaimWordHuntReward(1, rewards);
        Assert.Equal((2, 5), (profile.Inventory.boostShield, profile.SyncLocalData.CurrentSongShard));

        for (var i = 0; i < 8; i++)
            player.IncreaseWordHuntCycle();
        // The second claim above gave nothing. After the cycle has moved on the same claim pays
        // again: 2 + 2 = 4 shields.
        player.ClaimWordHuntReward(1, rewards);
        Assert.Equal(4, profile.Inventory.boostShield);
    }
}
