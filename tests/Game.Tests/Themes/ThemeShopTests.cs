/*
 * Plays through the theme shop in a driven game: previews, unlocking by video or membership, tile
 * sets, failed loads, fever and moods, and the parsing of the cosmetics table. A typical test
 * opens the shop through ThemeShopSamples, calls Preview, and compares the theme on screen with
 * the chosen one and with the start tile. Tests that need bundles or videos start with
 * LocalServices.StartGame, others with a plain GameDriver. Restart stands for closing and
 * reopening the game, so what is still true after it must have been saved.
 */
using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Themes;

public sealed class ThemeShopTests
{
    /// <summary>
    /// This is the name of the theme in the scene, such as "boy", while the shop and the ownership
    /// use ids such as "BOY".
    /// </summary>
    private static string Shown => GameDriver.Find<CosmeticController>().GetCurTheme()!.Name;
    /// <summary>
    /// The tile is looked up on each use, because a preview or a change of tile set can put another
    /// start tile in its place.
    /// </summary>
    private static TileStart Start => GameDriver.Find<TileStart>();

    private static void Preview(GameDriver game, ThemeShop shop, string themeId)
    {
        // The bundle is loaded before the tap, so that the shop finds it ready; the default theme
        // is left out of this step.
        if (themeId != ThemeIds.Default) ThemedGame.Load(game, ThemeIds.AssetOf(themeId));
        game.Tap(shop.Node.AllInChildren<ThemeShopItem>().First(item => item.ThemeID == themeId).Node);
        // The shop accepts the next theme only when CanLoadTheme is true again; the extra step
        // afterwards lets the scene catch up before the asserts.
        game.Until(() => shop.CanLoadTheme);
        game.Host.Step();
    }

    [Fact]
    public void A_theme_is_previewed_unlocked_and_still_chosen_after_a_restart()
    {
        using var game = LocalServices.StartGame();
        var log = EventLog.Listen();
        var shop = ThemeShopSamples.Open(game);
        // BOY is third in the strip, which is why the unlock event below must report order "3".
        Assert.Equal(["STAGENEW", "GIRL", "BOY"], shop.themeShopItemsAll.Take(3).Select(item => item.themeId));

        Preview(game, shop, "BOY");
        Assert.Equal(("boy", "BOY", 2), (Shown, ThemeShop.themeSelected, Start.lane));
        // On a locked theme the tap starts no game but leads to the unlock, which is then awaited
        // for up to 60 seconds.
        Assert.False(game.TapStartTile());
        game.Until(() => shop.IsThemeUnlocked("BOY"), 60);
        var unlock = Assert.Single(log.Events, logged => logged.Name == "theme_unlock");
        Assert.Equal(("BOY", "3", "ad_rw"), (unlock["theme_id"], unlock["order"], unlock["unlock_type"]));
        // The tap is repeated until it is accepted, as the start tile may not be ready right after
        // the unlock.
        game.Until(game.TapStartTile);
        game.Run(0.1);
        Assert.False(shop.Node.Active);

        game.Restart();
        ThemedGame.Load(game, ThemeIds.AssetOf("BOY"));
        shop = ThemeShopSamples.Open(game);
        // After the restart the chosen theme is shown without a preview and has moved from third
        // to first place in the strip.
        Assert.Equal(("boy", "BOY"), (Shown, shop.themeShopItemsAll[0].themeId));
        Preview(game, shop, "STAGENEW");
        Assert.Equal(("stagenew", "STAGENEW"), (Shown, ThemeOwnership.StartTheme));
        // Going back to the default theme must also release the bundle of the theme that was left.
        Assert.False(R2_AssetBundleManifest.Get("", "", autoNew: false)!.GetBundle("themes/boy")!.dataT.Alive());
    }

    [Fact]
    public void The_shops_own_start_tile_begins_the_game_again_after_a_locked_preview()
    {
        using var game = LocalServices.StartGame();
        // The flag is set before the song loads, so that the shop is created with it.
        ConfigManager.Instance.configsFrb!.themeShopConfig.useTapToStartTile = true;
        var shop = ThemeShopSamples.Open(game);
        Preview(game, shop, "GIRL");
        Assert.Same(shop.startTile, Start);
        Assert.True(Start.bIsTileForPreviewUnlock);

        // The reward of a video that the shop did not ask for.
        AdsV2.Api!.TriggerHook(AdsEventType.REWARD_ADS_REWARD_RECEIVED);
        // The hook and this message come while no unlock is pending; neither may open GIRL or
        // change the theme that the game starts with.
        MessageBus.Annouce(new Message(MessageBusType.UnlockTheme));
        Assert.Equal((false, "STAGENEW"), (shop.IsThemeUnlocked("GIRL"), ThemeOwnership.StartTheme));

        Preview(game, shop, "STAGENEW");
        Assert.True(game.TapStartTile());
    }

    [Fact]
    public void Becoming_a_member_opens_the_theme_that_is_previewed()
    {
        using var game = LocalServices.StartGame();
        var shop = ThemeShopSamples.Open(game);
        Preview(game, shop, "GIRL");
        Assert.True(Start.bIsTileForPreviewUnlock);
        ThemeShopSamples.BecomeMember();
        // The start tile changes some time after the membership is granted, without another
        // preview or tap.
        game.Until(() => !Start.bIsTileForPreviewUnlock);
        Assert.Equal("GIRL", ThemeOwnership.StartTheme);
        Assert.True(game.TapStartTile());
    }

    [Fact]
    public void A_failed_preview_tries_the_fallback_once_and_keeps_the_theme()
    {
        using var game = new GameDriver();
        // A player who has started no song gets no shop; Open then raises the count to three, and
        // the shop appears.
        Assert.False(game.LoadSong().themeShop.Node.Active);
        game.Restart();
        var shop = ThemeShopSamples.Open(game);
        var log = EventLog.Listen();
        shop.StartLoadTheme("KVX");
        game.Until(() => shop.CanLoadTheme);
        // Two events in this order show that GIRL is tried once after KVX, and that its own
        // failure sets off no further attempt.
        Assert.Equal(["KVX fail", "GIRL fail"], log.Events.Where(logged => logged.Name == "theme_preview")
            .Select(logged => $"{logged["theme_id"]} {logged["preview_section_loading"]}"));
        Assert.Equal("stagenew", Shown);
        game.Press("Return");
        Assert.True(GamePlayCore.Instance.isPlaying);
    }

    [Fact]
    public void A_member_switches_tile_sets_back_and_forth_and_plays_with_the_last()
    {
        using var game = new GameDriver();
        ThemeShopSamples.BecomeMember();
        ThemeShopSamples.Open(game);
        // The lane is noted before the first switch, since each new start tile has to appear in
        // the same one.
        var lane = Start.lane;
        // CANDY comes twice, so that returning to a set used before is covered as well.
        foreach (var name in new[] { "CANDY", "MINT", "CANDY" })
        {
            game.Tap("TileSetPanel/" + name);
            Assert.Equal((name + "_tilestart", lane), (Start.Name, Start.lane));
        }

        Assert.True(game.TapStartTile());
        // The song may begin with other tiles, so the test waits for the first short one before it
        // reads the sprite.
        game.Until(() => GamePlayCore.Instance.activeTiles.OfType<TileShort>().Any());
        Assert.Equal("tile-candy", GamePlayCore.Instance.activeTiles.OfType<TileShort>().First().sprite.Sprite!.Name);
    }

    [Fact]
    public void No_tile_begins_a_game_in_a_locked_theme_and_the_booster_outlasts_the_preview()
    {
        using var game = LocalServices.StartGame();
        // The count is set here because this test loads its song through LoadWithBoosters and not
        // through Open.
        Prefs.SetInt("song_start_total", 3);
        var screen = ExtrasSamples.LoadWithBoosters(game);
        Preview(game, screen.themeShop, "GIRL");
        game.Tap("CheckpointBooster/Button");
        // Single guards the main rule: the booster may not add a second start tile beside the one
        // that offers the unlock.
        Assert.True(Assert.Single(SceneTree.FindAll<TileStart>()).bIsTileForPreviewUnlock);
        // Resetting the lane is another path that could bring in a start tile, so the same rule is
        // checked again.
        screen.setLaneDefault();
        Assert.True(Assert.Single(SceneTree.FindAll<TileStart>()).bIsTileForPreviewUnlock);

        Preview(game, screen.themeShop, "STAGENEW");
        // The booster tapped during the locked preview was kept, and its free checkpoint tile
        // appears once an owned theme is shown.
        Assert.True(Assert.Single(SceneTree.FindAll<TileStart>()) is TileStartCheckPoint { freeForBoost: true, lane: 1 });
    }

    [Fact]
    public void The_second_panel_puts_a_sets_offer_on_the_start_tile()
    {
        using var game = LocalServices.StartGame();
        ThemeShopSamples.OfferTileSets();
        GameSettingInitial.TestTheme = Template.Find("themes/testers/selection");
        var widths = new List<float>();
        // Each call adds one width, so Single below proves that the callback ran once for this
        // load.
        ThemeController.OnSetupThemeComplese = widths.Add;
        var screen = game.LoadSong();
        Assert.Equal((true, 1), (Assert.Single(widths) > 0, screen.GetCurTheme()!.stateEffect!.Index));

        game.Tap("TileSetPanelV2/CANDY");
        // Index 1 marks the tile while CANDY still has to be earned; it drops to 0 once the video
        // is done, and only then does a tap start the game.
        Assert.Equal(("CANDY_tilestart", 1), (Start.Name, Start.stateTypeSelectionTheme!.Index));
        Assert.False(game.TapStartTile());
        game.Until(() => Start.stateTypeSelectionTheme.Index == 0, 60);
        game.Until(game.TapStartTile);
    }

    [Fact]
    public void A_damaged_theme_in_the_cache_shows_an_error_and_a_retry_gets_it_again()
    {
        using var game = LocalServices.StartGame();
        ThemedGame.Load(game, "themes/boy");
        // The hash is read before the restart because it is part of the cached file's name, by
        // which the file is found and overwritten below.
        var hash = R2_AssetBundleManifest.Get("", "", autoNew: false)!.GetHash128("themes/boy");
        game.Restart();
        File.WriteAllText(Directory.GetFiles(Files.DataFolder, $"*{hash}*").Single(), "torn");
        ThemedGame.Load(game, "themes/girl");
        // The fault covers paths with "boy", so with the cached copy torn and the download
        // garbled, no good copy can be had.
        LocalServices.FaultPath = "boy";
        LocalServices.Fault = ServiceFault.Garbled;
        game.Expect("Bundle error");
        GameDriver.Song(101).ActionPhase = "BOY";
        GameDriver.ChooseSong(GameDriver.Song(101));
        // The buttons alone are not enough: the wait also asks for IsMoodChangeAvailable before
        // the error text is read.
        game.Until(() => SceneTree.Find<GamePlaySceneController>() is { buttonsGroup.Active: true }
            && GlobalService.Instance.IsMoodChangeAvailable, 60);
        var screen = GameDriver.Find<GamePlaySceneController>();
        Assert.Equal(Localization.Get("647"), screen.textLoading.Text);

        // The fault is lifted before the retry, so the theme can only appear if the torn copy is
        // replaced by a new download.
        LocalServices.Fault = ServiceFault.None;
        screen.OnClick_Retry();
        game.Until(game.TapStartTile, 60);
        Assert.Equal("boy", Shown);
    }

    [Fact]
    public void With_the_sliced_backdrop_fever_sweeps_it_and_holds_the_mood_effect_back()
    {
        using var game = LocalServices.StartGame();
        var slices = ThemeShopSamples.OpenSliced(game);
        game.Until(() => SceneTree.Find<MoodChangeController>().Alive());
        var moods = GameDriver.Find<MoodChangeController>();
        var core = GamePlayCore.Instance;
        game.Until(game.TapStartTile);
        core.fever!.StartFeverMode();
        game.Host.Step(2);
        moods.ChangeMood(3);
        // A mood that changes during fever is remembered but not shown; when fever stops, mood 3
        // shows the effect at index 2.
        Assert.DoesNotContain(moods.moodEffect, effect => effect.Active);
        Assert.Equal((true, slices.feverPhase[0]), (slices.groupSlice!.Active, slices.sliceAnimRows[0].cols[0].Sprite));

        core.fever.StopFeverMode();
        game.Host.Step(2);
        Assert.Same(moods.moodEffect[2], Assert.Single(moods.moodEffect, effect => effect.Active));

        // A pair sends out two ripples.
        GlobalService.Instance.speedChangeBG = 1;
        game.Until(() => core.activeTiles.Count > 0);
        var tile = core.activeTiles[0];
        tile.noteData.type = NoteDataType.Dual_Single;
        // Zeros in a row's distances mark where ripples begin. A tile of lane 0 at x -3 gives
        // columns 1 and 6, one of lane 3 at x 4 gives 3 and 8: five columns apart both times.
        foreach (var (lane, x, sources) in new[] { (0, -3, (1, 6)), (3, 4, (3, 8)) })
        {
            tile.noteData.laneIndex = lane;
            tile.Node.WorldPosition = slices.Node.ToWorld(new Vector2(x, 0));
            slices.CaclFakeDis(tile);
            var row = slices.sliceAnimRows[5].dis;
            Assert.Equal(sources, (row.IndexOf(0), row.LastIndexOf(0)));
            // Distance grows by one per row, so row 15, ten rows from row 5, holds the same values
            // plus 10.
            Assert.Equal(row.Select(distance => distance + 10), slices.sliceAnimRows[15].dis);
        }
    }

    [Fact]
    public void A_song_with_moods_shows_one_effect_at_a_time()
    {
        using var game = new GameDriver();
        game.LoadSong();
        game.Until(() => SceneTree.Find<MoodChangeController>().Alive());
        var moods = GameDriver.Find<MoodChangeController>();
        // Mood 2 shows index 1, mood 9 goes to index 3, FRESHWELL shows index 3 even for mood 1,
        // and mood 0 shows none. The cases run on one controller, so each also proves that the
        // effect before it was switched off.
        foreach (var (theme, mood, shown) in new[] { ("BOY", 2, 1), ("BOY", 9, 3), ("FRESHWELL", 1, 3), ("BOY", 0, -1) })
        {
            ThemeShop.themeSelected = theme;
            MessageBus.Annouce(new Message(MessageBusType.MoodChange, mood));
            game.Host.Step(2);
            Assert.Equal(shown < 0 ? [] : [moods.moodEffect[shown]], moods.moodEffect.Where(effect => effect.Active));
        }
    }

    [Fact]
    public void The_cosmetics_table_splits_its_rows_and_drops_the_defaults()
    {
        using var world = new Headless();
        var table = new ConfigCosmeticsShop();
        // Before anything is loaded, id 101 is a built-in tile that only the tile lookup knows.
        Assert.Equal(("tileDefault", null), (table.GetTileById(101)!.name, table.GetCosmeticById(101)));
        // The reward id is set before the parsing: row 5 has an empty currency and comes out as
        // "free", and its empty icon becomes null.
        ABTestManager.Instance.CosmeticShop.idRewardTile = 5;
        // The first line is a heading and is skipped. Row 5 has an empty second column and becomes
        // a tile, row 6 has 2 there and becomes a theme.
        table.LoadFromString("heading\n5\t\tstars\t\t\t\t\t\t\t\n6\t2\tsea\t1\t\t\tsea\tad\t3\tnew");
        Assert.Equal(("free", null, 3), (table.GetTileById(5)!.currencyType, table.GetTileById(5)!.urlIcon, table.GetThemeById(6)!.amount));
        Assert.Null(table.GetTileById(101));

        // A second load replaces the rows of the first; a leftover theme 6 would upset the count.
        table.LoadFromString(ShippedTables.Read(ShippedTables.Cosmetics));
        Assert.Equal(ThemeIds.kpopThemes.Count, table.Themes.Count);
    }
}
