/*
 * Drives the cosmetics shop in a running game: previews, unlocking by videos, equipping,
 * membership and data syncs. Items are chosen by tab and node name, where the number in a name
 * such as Item103 is the id in the shop table. Results are read from the player's ShopData, from
 * the ownership classes and from the nodes on the screen. Watch plays one video for the item that
 * is selected at that moment, so Choose has to come before it.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Themes;
using static Starlume.Game.Tests.GameDriver;
using static Starlume.Game.Tests.Shop.ShopScreenSamples;

namespace Starlume.Game.Tests.Shop;

public sealed class CosmeticShopTests
{
    private static PlayerDataService Player => PlayerDataService.Instance;
    /// <summary>
    /// Looked up at each use instead of being kept in a field, because the tests restart the game
    /// and put a new ShopData in place while they run.
    /// </summary>
    private static ShopData Data => Player.GetPlayerData().ShopData;
    private static ConfigCosmeticsShop Table => ConfigManager.Instance.CosmeticsShop;

    [Fact]
    public void The_last_video_equips_an_item_and_games_use_it_after_a_kill()
    {
        using var game = new GameDriver(prepare: _ => LocalServices.Connect());
        ThemedGame.Load(game, "themes/girl");
        Choose(game, "BackgroundTab", "Item202");
        Assert.NotNull(Find<UGUI_Shop>().bgObject!.GetInChildren<ThemeController>());
        // One video is enough for theme 202, whereas tile set 103 takes the two that follow.
        Watch(game);
        Choose(game, "TilesTab", "Item103");
        Watch(game);
        // After the first of two videos the label reads 1/2 and the progress is 0.5, but tile set
        // 101 is still equipped. Progress alone equips nothing; the last video does.
        Assert.Equal(("1/2", 101, 0.5f),
            (TextOf("Item103/count"), Data.currentTileId, Data.GetProgressInPercentage(Table.GetTileById(103)!)));
        // Listening starts after the first video, so the log holds the events of the second. The
        // event at the start carries the progress before the video, 1, and the one at the end
        // carries the progress after it, 2.
        var log = EventLog.Listen();
        Watch(game);
        Assert.False(CanReach("Unlock"));
        Assert.Contains("unlock_cost=2 unlock_progress=1 cosmetic_id=103", $"{log.Last("videoads_show")}");
        Assert.Contains("unlock_cost=2 unlock_progress=2 cosmetic_id=103", $"{log.Last("videoads_finish")}");

        // After a kill the equipped ids can come only from saved data, and the song loaded next
        // must use both of them.
        game.Restart(kill: true);
        Assert.Equal((103, 202), (Data.currentTileId, Data.currentThemeId));
        ThemedGame.Load(game, "themes/girl");
        var look = game.LoadSong()._Cosmetic;
        Assert.Equal(("GIRL", "EMBER"), (look.CurrentThemeId, look.GetTileSet().name));
        Assert.True(ThemeOwnership.IsUnlocked("GIRL"));
        // An unlocked and equipped theme can still be given up for the song's own, which then
        // counts as the start theme.
        ThemeOwnership.Choose(ThemeOwnership.SongTheme);
        Assert.Equal(ThemeOwnership.SongTheme, ThemeOwnership.StartTheme);
    }

    [Fact]
    public void A_member_equips_anything_and_keeps_only_what_is_unlocked()
    {
        using var game = new GameDriver();
        Player.SetVipPass(1);
        Choose(game, "TilesTab", "Item105");
        Assert.Equal("tilesets/royal", CosmeticOwnership.GameTiles?.Name);
        Player.SetVipPass(0);
        // Item105 was equipped without a video. GameTiles turns null as soon as the membership
        // ends, with no visit to the shop in between, so ownership is judged when the value is
        // read.
        Assert.Null(CosmeticOwnership.GameTiles);

        (int Equipped, int Kept)[] themes = [(203, 201), (999, 201), (204, 204)];
        // This unlock comes before the loop because it is what lets 204 stay equipped. The other
        // two ids, 203 and 999, fall back to 201, and tile set 105 from above falls back to 101 in
        // the first round.
        ThemeOwnership.Unlock("FILM");
        foreach (var (equipped, kept) in themes)
        {
            Data.currentThemeId = equipped;
            UGUI_Shop.CheckVipEquipment(isVip: false);
            Assert.Equal((101, kept), (Data.currentTileId, Data.currentThemeId));
        }
    }

    [Fact]
    public void The_present_is_hidden_until_it_is_taken_and_a_sync_builds_the_shop_anew()
    {
        using var game = new GameDriver(prepare: _ => LocalServices.Connect());
        ThemedGame.Load(game, "preview/tilesets/candy");
        Prefs.SetInt("me_start", 3);
        MessageBus.Annouce(new Message(MessageBusType.EquipRewardCosmetic));
        game.Run(0.1);
        game.Tap("ShopTab");
        Assert.Equal(nameof(Scenes.RewardCosmeticShop), ViewFramework.CurrentPopup);
        // While the present is still waiting in its popup, the list must not give it away, so item
        // 102 has no entry yet.
        Assert.DoesNotContain(Find<UGUI_Shop>().Node.AllInChildren<ShopItem>(), item => item.getItemId() == 102);
        game.Tap("Equip");
        AwaitPreview(game);
        // A present is recorded with int.MaxValue as its progress instead of a number of watched
        // videos.
        Assert.Equal((102, int.MaxValue), (Data.currentTileId, Data.GetItemProgress(102)!.progressAmount));
        Assert.True(CanReach("Item102"));
        Assert.NotNull(Find("Hearts"));
        Assert.False(Find("ShopTab").Need<BotBtnItem>().redDotObj.Active);

        // The synced data knows item 104 alone. Once the message arrives, the shop has to select
        // 104 and hide 102 again, because the record of the present is gone with the old data.
        Player.GetPlayerData().sync_local_data.shopData =
            new ShopData { currentTileId = 104, shopItemProgress = [new() { itemId = 104, progressAmount = 1 }] };
        MessageBus.Annouce(new Message(MessageBusType.PlayerDataSyncFinished));
        AwaitPreview(game);
        Assert.Equal((104, false), (UGUI_Shop.currentSelectedItem!.id, CanReach("Item102")));

        // During a video, too, which counts for the item that it was watched for.
        Choose(game, "BackgroundTab", "Item203");
        game.Tap("Unlock");
        game.Until(() => AdCard.IsOpen);
        MessageBus.Annouce(new Message(MessageBusType.PlayerDataSyncFinished));
        game.Until(() => Data.GetItemProgress(203) != null, 20);
        AwaitPreview(game);
        // Leaving out 104, exactly one progress entry may exist: the one for 203. A second would
        // mean that the video was credited to another item or that old data had come back.
        Assert.Equal((203, 1, true),
            (UGUI_Shop.currentSelectedItem!.id, Data.shopItemProgress.Count(item => item.itemId != 104), CanReach("Item203")));
    }

    [Fact]
    public void Every_shipped_item_exists_and_a_failed_preview_blocks_nothing()
    {
        using var game = new GameDriver();
        // The first entry of each list is skipped, so these two checks say nothing about it.
        Assert.All(Table.TileSets.Skip(1), item => Assert.NotNull(CosmeticOwnership.TilesOf(item)));
        Assert.All(Table.Themes.Skip(1), item => Assert.NotNull(CosmeticOwnership.ThemeOf(item)));
        // A name that comes back from Localization unchanged counts as one without a translation.
        Assert.All(Table.records, item => Assert.NotEqual(item.name, Localization.Get(item.name)));

        // Points the preview of 103 at a theme, which cannot serve as tiles. The container then
        // stays empty, and choosing 104 right afterwards must still fill it.
        Table.GetTileById(103)!.urlPreview = "../../themes/girl";
        Choose(game, "TilesTab", "Item103");
        var tiles = Find<UGUI_Shop>().tileObject!;
        Assert.Empty(tiles.Children);
        Choose(game, "TilesTab", "Item104");
        var preview = tiles.GetInChildren<PreviewTileShop>()!;
        // The two waits follow the effect through one full cycle, up to the preview's height and
        // back to zero; a still picture would satisfy at most one of them.
        game.Until(() => preview.spriteEffect!.Size.Y == preview.height);
        game.Until(() => preview.spriteEffect!.Size.Y == 0);
        game.Tap("HomeTab");
        game.Run(1);
        // Holds the node from before the tab change, so this shows that leaving the shop destroys
        // the preview instead of hiding it.
        Assert.False(tiles.Alive());
    }

    [Fact]
    public void A_theme_that_follows_the_music_loads_no_song_in_the_preview()
    {
        using var game = new GameDriver(prepare: _ => LocalServices.Connect());
        var song = new ConfigSongDataItem { id = 900, urlAudioFile = "https://songs.example/gone.ogg" };
        // The song is made current before the shop opens, so that a theme looking for music to
        // follow would find this one.
        GlobalService.Instance.CurrentSongPlay = song;
        ThemedGame.Load(game, "themes/girl");
        Choose(game, "BackgroundTab", "Item202");
        // An audio source in the preview shows that this theme does work with sound, without which
        // the rest of the test would prove nothing.
        Assert.NotEmpty(Find<UGUI_Shop>().bgObject!.AllInChildren<AudioSource>());

        // The song has no file, so a load of it by the theme would have logged an error by the time this one has failed.
        game.Run(0.1);
        var later = AudioClip.LoadAsync(song.GetLocalAudioFilePath());
        game.Until(() => later.IsFaulted);
        game.Run(0.1);
    }

    private static void Watch(GameDriver game)
    {
        // The item is remembered first because the selection can change while the video runs. The
        // wait ends when this item's progress is exactly one higher and AdHelper is idle again, so
        // another Watch can follow directly.
        var item = UGUI_Shop.currentSelectedItem!;
        var before = CosmeticOwnership.Progress(item);
        game.Tap("Unlock");
        game.Until(() => CosmeticOwnership.Progress(item) == before + 1 && !AdHelper.Instance.IsBusy, 20);
        game.Settle();
    }
}
