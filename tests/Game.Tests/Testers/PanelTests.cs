/*
 * Checks the tester panel both as a screen and as a list of rows. Most of PanelTests opens it with
 * its key, finds a row by typing its label into the search field and taps the control inside; the
 * effect is then read from the service behind it. ContentRowTests and the read-back test skip the
 * screen and call the rows from GMRow.All directly. The panel must be open before Row is called,
 * since Row looks up the live GMPanel.
 */
using Music.QVN;

namespace Starlume.Game.Tests.Testers;

public sealed class PanelTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Rows_change_what_they_name()
    {
        _game.Press(GMTool.Key);
        _game.Tap(Row("VIP").toggle.Node);
        Assert.True(PlayerDataService.Instance.GetVipPass());
        _game.Tap(Row("No ads").button.Node);
        Assert.False(PlayerDataService.Instance.GetRemoveAds());

        _game.Tap(Row("Hit box scale").input.Node);
        // The field already holds 1, so the typed .5 is added to it and gives 1.5.
        _game.Host.Type(".5");
        _game.Press("Return");
        Assert.Equal(1.5f, GMTool.additionSize);

        _game.Tap(Row("ChooseLanguage").button.Node);
        Assert.Equal(("ChooseLanguagePopUp", ""), (ViewFramework.CurrentPopup, ViewFramework.CurrentScreen));
    }

    [Fact]
    public void A_chosen_test_option_outlives_a_restart_in_the_manual_mode_only()
    {
        _game.Press(GMTool.Key);
        _game.Tap(Row("AB_SYNC_MUSIC").button.Node);
        var chosen = AbtestController.Instance.GetOptionAb(ABName.AB_SYNC_MUSIC);
        // This switch turns on the manual mode, which carries the choice over the restart;
        // SetManual(false) below lets the next restart drop it.
        _game.Tap(Row("Keep options").toggle.Node);
        _game.Restart();
        Assert.Equal(chosen, AbtestController.Instance.GetOptionAb(ABName.AB_SYNC_MUSIC));
        GM_ABTest.SetManual(false);
        _game.Restart();
        Assert.NotEqual(chosen, AbtestController.Instance.GetOptionAb(ABName.AB_SYNC_MUSIC));
    }

    [Fact]
    public void The_key_does_nothing_when_the_configuration_forbids_the_panel()
    {
        ConfigManager.Instance.configs!.IS_USE_GM = false;
        _game.Press(GMTool.Key);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void Every_setting_reads_back_what_was_set()
    {
        foreach (var row in GMRow.All())
        {
            if (row is GMSwitch option)
            {
                var wanted = !option.Get();
                option.Set(wanted);
                Assert.True(option.Get() == wanted, row.Label);
                // Put back, so that the rows after this one do not run under the changed setting.
                option.Set(!wanted);
            }
            else if (row is GMChoice choice)
            {
                var before = choice.Get();
                choice.Set(choice.Options.Length - 1);
                Assert.True(choice.Get() == choice.Options.Length - 1, row.Label);
                // A choice that read as -1 goes back as option 0, because Set is given an index
                // into Options.
                choice.Set(Math.Max(0, before));
            }
            else if (row is GMText text)
            {
                Assert.NotNull(text.Get());
            }
        }
    }

    [Fact]
    public void The_local_database_can_be_emptied()
    {
        var database = new SQLiteService();
        database.ExecuteNonQuery("CREATE TABLE sample AS SELECT 1");
        _game.Press(GMTool.Key);
        _game.Tap(Row("Clear the local database").button.Node);
        // The table started with one row; counting 0 needs the table itself to have survived the
        // clearing.
        Assert.Equal(0, database.ExecuteQuery("SELECT COUNT(*) FROM sample").GetLongValueInRow(0, 0));
    }

    /// <summary>
    /// Filters the list by the label and takes the first hit, so the label must be one that puts
    /// the wanted row on top. The short run lets the list follow the search first.
    /// </summary>
    private GMRowView Row(string label)
    {
        var panel = GameDriver.Find<GMPanel>();
        panel.search.Text = label;
        _game.Run(0.1);
        return panel.list.RowAt(0)!.Need<GMRowView>();
    }
}

public sealed class ContentRowTests
{
    [Fact]
    public void A_server_switch_signs_in_there_and_reads_the_genres_anew()
    {
        using var game = LocalServices.StartGame();
        game.Until(() => QVNHelper.Instance.CurrentInitState == InitState.Successful, 60);
        var row = GMRow.All().OfType<GMCall>().Single(call => call.Label == "Use the production catalogue");
        // Starts from staging so that the row has a real switch to make.
        QVNSDK.Instance.SetEndpoint(QVNConstant.API_BASE_URL_STAGING, QVNSDK.Instance.AccessKey);
        var genres = GenreController.SortedGenre;
        row.Run();
        game.Until(() => GenreController.SortedGenre != genres, 60);
        Assert.Contains(QVNConstant.API_BASE_URL, QVNSDK.Instance.Endpoint);
    }

    [Fact]
    public void The_configuration_and_the_tables_can_be_fetched_anew()
    {
        using var game = LocalServices.StartGame();
        var config = ConfigManager.Instance;
        // Kept from before the reload: the packs must come back as another object, the artists in
        // the same number.
        var (record, packs, artists) = (config.configs, config.configSongPack, config.configArtistDiscovery!.count);
        Run("Refresh the game configuration");
        game.Until(() => config.configs != record);
        Run("Reload packs, battle songs and artists");
        game.Until(() => !LazyConfigLoader.Instance.IsUsingLazyConfigLoader);
        Assert.NotSame(packs, config.configSongPack);
        Assert.Equal(artists, config.configArtistDiscovery.count);

        static void Run(string label) => GMRow.All().OfType<GMCall>().Single(call => call.Label == label).Run();
    }
}

internal sealed class PanelSamples : ISamples
{
    public Sample[] All => [new("Testers/panel", game => game.Press(GMTool.Key))];
}
