/*
 * Checks how the profile gets to the disk and back: when it is saved, what happens to a damaged
 * file, and what the text looks like. The tests change the profile through PlayerDataService, let
 * game time run or force a save, and then restart. A restart with kill leaves just what was
 * already written, while a plain one also saves on closing. Several tests damage or block the file
 * between those steps, so the order of save, damage and restart matters.
 */
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume.Game.Tests.Player;

public class ProfileFileTests
{
    private static string FilePath => Path.Combine(Files.DataFolder, "ProfileService");

    /// <summary>
    /// Looked up at each use, so that calls after a Restart reach the instance of the new run.
    /// </summary>
    private static PlayerDataService Player => PlayerDataService.Instance;

    [Fact]
    public void A_change_is_on_the_disk_two_seconds_later_even_when_the_program_is_killed()
    {
        using var game = new Headless();
        Player.Init();
        game.Run(2.1);

        Player.AddCoin(30);
        // Long enough for the two-second delay, so the 30 coins are written. The 5 coins get one
        // second before the kill and are lost, which leaves 30 and not 35.
        game.Run(2.1);
        Player.AddCoin(5);
        game.Run(1);
        game.Restart(kill: true);

        Assert.Equal(30, Player.GetCoin());
        Assert.False(Player.IsNewUser());
    }

    [Fact]
    public void A_change_that_nobody_asks_to_save_is_saved_all_the_same()
    {
        using var game = new Headless();
        Player.GetPlayerData().AddUnlockAvatar("fox");
        game.Run(2.1);
        game.Restart(kill: true);
        Assert.True(Player.GetPlayerData().unlockedAvatars.ContainsKey("fox"));
    }

    [Fact]
    public void Closing_the_game_saves_at_once()
    {
        using var game = new Headless();
        Player.AddCoin(30);
        game.Restart();
        Assert.Equal(30, Player.GetCoin());

        // Marks nothing.
        Player.GetPlayerData().demographicData[4] = "jazz";
        game.Restart();
        Assert.Equal("jazz", Player.GetPlayerData().demographicData[4]);
    }

    [Theory]
    [InlineData("")]
    [InlineData("\0\0\0\0")]
    [InlineData("{\"coin\":")]
    [InlineData("bm90IGEgcHJvZmlsZSBhdCBhbGw=")]
    public void An_unreadable_file_is_set_aside_and_the_one_before_is_used(string damage)
    {
        using var game = new Headless();
        game.Expect("cannot be read");
        Player.AddCoin(10);
        Player.ForceSave(true);
        Player.AddCoin(10);
        // The second save turns the first into the previous file. The damaged one held 20 coins,
        // so 10 shows that the previous one was read.
        Player.ForceSave(true);
        File.WriteAllText(FilePath, damage);

        game.Restart(kill: true);

        Assert.Equal(10, Player.GetCoin());
        Assert.False(Player.IsNewUser());
        Assert.Equal(damage, File.ReadAllText(Assert.Single(Directory.GetFiles(Files.DataFolder, "ProfileService.unreadable-*"))));
        // Time for a save after the recovery. The second kill then shows that the recovered
        // profile outlasts another start.
        game.Run(2.1);
        game.Restart(kill: true);
        Assert.Equal(10, Player.GetCoin());
    }

    [Fact]
    public void Without_any_good_file_the_player_starts_anew_but_both_files_are_kept_and_it_is_known()
    {
        using var game = new Headless();
        game.Expect("cannot be read");
        Player.AddCoin(10);
        Player.ForceSave(true);
        Player.ForceSave(true);
        File.WriteAllText(FilePath, "broken");
        File.WriteAllText(FilePath + ".previous", "broken too");

        game.Restart(kill: true);

        Assert.Equal(0, Player.GetCoin());
        Assert.True(Player.IsNewUser());
        // Sorted, because the names of the files set aside come in no promised order.
        Assert.Equal(["broken", "broken too"],
            Directory.GetFiles(Files.DataFolder, "ProfileService*.unreadable-*").Select(File.ReadAllText).Order());
    }

    [Fact]
    public void Damage_that_leaves_valid_json_is_caught_by_the_checksum()
    {
        using var game = new Headless();
        game.Expect("checksum");
        Player.AddCoin(10);
        Player.ForceSave(true);
        // Writes again although nothing changed, so that the previous file holds the 10 coins too.
        Player.ForceSave(true);
        var text = FileUtilities.DecodeData(File.ReadAllText(FilePath));
        // The text stays valid JSON with an unknown key. Unknown keys are ignored on reading, so
        // without the checksum the coins would come back as 0.
        File.WriteAllText(FilePath, FileUtilities.EncodeData(text.Replace("\"coin\"", "\"c0in\"")));
        game.Restart(kill: true);
        Assert.Equal(10, Player.GetCoin());
    }

    [Fact]
    public void A_refused_write_is_tried_again()
    {
        using var game = new Headless();
        Player.AddCoin(10);
        game.Expect("cannot be saved");
        // A folder of the same name makes the write fail. It must be made before the first save,
        // since CreateDirectory throws where a file has that name.
        Directory.CreateDirectory(FilePath);
        game.Run(2.1);
        // The need to save outlives the failure, and so the next round writes once the folder is
        // gone.
        Assert.True(Player.IsCheckNeedSave());

        Directory.Delete(FilePath);
        game.Run(2.1);
        game.Restart(kill: true);
        Assert.Equal(10, Player.GetCoin());
    }

    [Fact]
    public void A_write_refused_just_before_quitting_is_repeated()
    {
        using var game = new Headless();
        Player.AddCoin(10);
        game.Expect("cannot be saved");
        Directory.CreateDirectory(FilePath);
        // Stops as soon as the mark is down, while the refusal may not yet have put it back.
        // Closing must still write the coins.
        game.Until(() => !Player.IsCheckNeedSave());
        Directory.Delete(FilePath);
        game.Restart();
        Assert.Equal(10, Player.GetCoin());
    }

    [Fact]
    public void A_pack_whose_songs_are_all_owned_is_saved_too()
    {
        using var game = new Headless();
        Player.BuySong("7");
        // Song 7 is owned and saved first, so the pack's number 3 is the one thing left to save.
        Player.ForceSave(true);
        Player.UnLockSongPack(new ItemSongPackData(ItemType.UNLOCK_SONGPACK) { Value = 3, SongList = ["7"] });
        game.Restart();
        Assert.True(Player.IsBoughtPack(3));
    }

    [Fact]
    public void The_file_is_enciphered_and_keeps_the_order_of_its_keys()
    {
        using var game = new Headless();
        ConfigManager.Instance.configSongData = Songs.SongTable.Load(Songs.SongTable.Row(12));
        Player.GetPlayerData().email = "somebody@example.org";
        Player.ForceSave(true);

        var text = File.ReadAllText(FilePath);
        Assert.DoesNotContain("somebody", text);
        var json = JsonNode.Parse(FileUtilities.DecodeData(text))!.AsObject();
        Assert.Equal(["playlists", "huntingWord", "huntedLetters"], json.Select(entry => entry.Key).Take(3));
        Assert.Equal(["linked_accounts", "profile_checksum"], json.Select(entry => entry.Key).TakeLast(2));
        Assert.False(json.ContainsKey("last_song_played_id"));
        // The mark is taken down before the text is made, so the file does not say that a save is
        // due.
        Assert.False((bool)json["is_need_save"]!);
        Assert.Equal("12", Player.GetPlayerData().last_song_played_id);
        var state = json["sync_local_data"]!.AsObject();
        // Two keys that differ in the case of one letter carry the same value, and the second one
        // stands last.
        Assert.Equal("CountVideoAdsSongUnlock", state.Last().Key);
        Assert.Equal(state["countVideoAdsSongUnlock"]!.ToJsonString(), state["CountVideoAdsSongUnlock"]!.ToJsonString());
    }

    [Fact]
    public void An_older_plain_file_is_read()
    {
        using var game = new Headless();
        // Written before the first GetPlayerData, which loads it. It has no checksum and is
        // accepted all the same.
        File.WriteAllText(FilePath,
            """{"coin":7,"elo_system":3,"unknown":1,"favorite":null,"song_data":[{"Key":"4","Value":{"id":4,"star":2}}]}""");
        var profile = Player.GetPlayerData();
        // The stored elo of 3 comes out as 100. The old song_data list is turned into records,
        // which give the 2 stars, and is then emptied to null.
        Assert.Equal((7, 100, 2), (profile.Coin, profile.Elo_system, profile.GetTotalStar()));
        Assert.Empty(profile.GetListIdSongFavourite());
        Assert.Null(profile.song_data);
    }
}
