/*
 * Checks how news from outside is merged into the profile on the device. SetDataFromServer takes
 * over the server's progress but keeps values that belong to the device, and LinkFacebook changes
 * just the fields it is given. Both tests fill the local profile first and fetch it again after
 * the merge.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Player;

public class ServerCopyTests
{
    [Fact]
    public void The_server_copy_brings_progress_and_keeps_what_only_the_device_knows()
    {
        using var game = new Headless();
        var player = PlayerDataService.Instance;
        var local = player.GetPlayerData();
        local.countArtist["a"] = 3;
        local.tournament_id = "spring";
        local.playlists = [new Playlist { Id = "1", Name = "Mine" }];
        local.SyncLocalData.songFirstPlayed.AddRange(["a", "b"]);
        local.ActiveVipPassByDay(24);
        var server = new PlayerDataModel { coin = 70, kidProfileName = "Ann" };
        // Differs from the local 3 on purpose: the merged profile must keep 3, though coins and
        // name come from the server.
        server.countArtist["a"] = 9;

        player.SetDataFromServer(server);
        player.ForceSave(true);
        // The kill shows that the merged profile, not just the one in memory, was stored.
        game.Restart(kill: true);

        var merged = PlayerDataService.Instance.GetPlayerData();
        Assert.Equal((70, "Ann", "spring", 3), (merged.Coin, merged.kidProfileName, merged.tournament_id, merged.countArtist["a"]));
        Assert.Equal("Mine", Assert.Single(merged.playlists!).Name);
        Assert.Equal(["a", "b"], merged.SyncLocalData.songFirstPlayed);
        Assert.True(PlayerDataService.Instance.GetVipPass());
    }

    [Fact]
    public void A_social_profile_changes_only_what_it_tells()
    {
        using var game = new Headless();
        var player = PlayerDataService.Instance;
        player.GetPlayerData().Email = "old@example.org";
        player.LinkFacebook(new() { ["id"] = "7", ["location"] = new Dictionary<string, object> { ["name"] = "Here" } });
        var profile = player.GetPlayerData();
        Assert.Equal(("7", "Here", "old@example.org"), (profile.FacebookId, profile.FacebookLocation, profile.Email));
    }
}
