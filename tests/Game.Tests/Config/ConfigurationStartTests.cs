/*
 * Checks what a changed configuration file does across whole starts of the game. Each test starts
 * a GameDriver through Start, changes the file in the data folder or a device setting, restarts
 * and reads the result from the game's singletons. The preparation given to Start runs again at
 * each restart, so what it sets is renewed while the player's stored data carries over.
 * SilentSource takes the place of the remote side where no answer may come.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>The game's configuration as a tester meets it: change the file beside the player's data, start again, see it.</summary>
public class ConfigurationStartTests
{
    /// <summary>
    /// Puts the device online first, so the test's own preparation can still override it. Variables
    /// captured by that preparation are read anew at a restart.
    /// </summary>
    private static GameDriver Start(Action? prepare = null) => new(prepare: _ =>
    {
        Device.IsForcedOffline = false;
        Device.HasNetwork = () => true;
        prepare?.Invoke();
    });

    private static void WriteRemote(string json) => File.WriteAllText(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName), json);

    [Fact]
    public void A_changed_value_is_seen_after_a_restart()
    {
        using var game = Start();
        Assert.Equal("20|tiles", AbtestController.Instance.GetDataOptionAb(ABName.AB_FEVER_MODE5));

        // The option is picked by index: focusOp 1 takes the second entry of listData, "5|on",
        // instead of the shipped "20|tiles".
        WriteRemote("""
            {
              "maxContinuePerGame": 1,
              "listAllAbtest_2019Jan2": [{"dataVersion": 2, "data": [
                {"abName": "AB_FEVER_MODE5", "state": "FOCUS", "applyFor": "all", "focusOp": 1, "listData": ["20|off", "5|on"]}]}]
            }
            """);
        game.Restart();
        Assert.Equal(1, ConfigManager.Instance.configsFrb!.maxContinuePerGame);
        Assert.Equal("5|on", AbtestController.Instance.GetDataOptionAb(ABName.AB_FEVER_MODE5));

        // Without the file the value stays 1, because the last fetched configuration was stored
        // and serves this start.
        File.Delete(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName));
        game.Restart();
        Assert.Equal(1, ConfigManager.Instance.configsFrb!.maxContinuePerGame);

        // A new answer replaces the earlier one as a whole: maxContinuePerGame is no longer named,
        // so it falls back from 1 to the shipped 4.
        WriteRemote("""{"maxMultiplier": 2}""");
        game.Restart();
        Assert.Equal(4, ConfigManager.Instance.configsFrb!.maxContinuePerGame);
    }

    [Fact]
    public void An_update_is_offered_again_only_when_the_remote_side_names_a_newer_one()
    {
        // Captured by the preparation below, so changing it before a restart changes the file
        // which that start reads.
        var version = "9.0.0";
        using var game = Start(() => WriteRemote(
            $$$"""{"requireUpdateConfig": {"optionalVersion": "{{{version}}}", "maxShow": 1, "showPerSession": 1, "showPerDay": 9}}"""));
        // With maxShow 1 the same version is offered once, although showPerDay would allow nine;
        // 9.1.0 starts the count again.
        List<bool> offers = [IsOffered()];
        game.Restart();
        offers.Add(IsOffered());
        version = "9.1.0";
        game.Restart();
        offers.Add(IsOffered());
        Assert.Equal([true, false, true], offers);

        static bool IsOffered() => ViewFramework.CurrentPopup == nameof(RequireUpdatePopup);
    }

    [Fact]
    public void A_remote_side_that_never_answers_does_not_hold_up_the_start()
    {
        using var game = Start(() => FireBaseConfigManager.Instance.Source = new SilentSource());
        Assert.True(ConfigManager.Instance.configsFrb!.showBottomBar);
        Assert.NotNull(ConfigManager.Instance.configs);
    }

    [Theory]
    [InlineData("Vietnamese", "Vietnamese")]
    [InlineData("Icelandic", "English")]
    public void The_first_start_takes_the_system_s_language_and_later_ones_the_player_s(string system, string expected)
    {
        // The system's language is set again at the restart, so French can only come from the
        // player's stored choice.
        using var game = Start(() => Device.Language = system);
        Assert.Equal(expected, Localization.Language);
        Localization.Language = "French";
        game.Restart();
        Assert.Equal("French", Localization.Language);
        Assert.All(ConfigManager.Instance.hints!, hint => Assert.NotEqual(hint, Localization.Get(hint)));
    }

    private sealed class SilentSource : IRemoteConfigSource
    {
        public LastFetchStatus LastFetchStatus => LastFetchStatus.Pending;
        public FetchFailureReason LastFetchFailureReason => FetchFailureReason.Invalid;
        public DateTime ThrottledUntil => default;
        public IReadOnlyCollection<string>? Keys => null;
        /// <summary>
        /// The source of this task is never completed, so whoever awaits the fetch waits for good.
        /// </summary>
        public Task Fetch() => new TaskCompletionSource().Task;
        public Task Activate() => Task.CompletedTask;
        public string GetValue(string key) => "";
    }
}
