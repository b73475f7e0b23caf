/*
 * Checks the version and configuration refresh, the country lookup and the backend's start in a
 * bare Headless world, without playing through the game's start. The constructor connects the
 * services and loads the local copies, and each test then replaces single answers through
 * LocalServices.Override or Device. The calls answer later, so the tests step the world until a
 * result or flag appears.
 */
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests.Start;

/// <summary>The version records, the country lookup and the backend's start, against the real services.</summary>
public sealed class StartServicesTests : IDisposable
{
    private readonly Headless _world = new();

    public StartServicesTests()
    {
        // The local versions and configuration are loaded before each test, which gives a refresh
        // something to compare with and to fall back on.
        LocalServices.Connect();
        GamePreinitializer.LoadLocalGameVersions();
        GamePreinitializer.LoadLocalFirst();
    }

    private static GameSettingInitial Settings => GameSettingInitial.Instance;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Row one stores the new value 7. In row two the configuration is no JSON, so the refresh
    /// fails and 30 stays. In row three the version record is unreadable, so no newer version is
    /// known: the refresh counts as a success and 30 stays.
    /// </summary>
    [Theory]
    [InlineData("""{"config":2}""", """{"sessionTime":7}""", true, 7)]
    [InlineData("""{"config":2}""", "<html>", false, 30)]
    [InlineData("<html>", """{"sessionTime":7}""", true, 30)]
    public void A_newer_configuration_is_stored_and_rubbish_is_not(string versions, string config, bool success, int sessionTime)
    {
        LocalServices.Override = path => Encoding.UTF8.GetBytes(path.Contains(GameSettingInitial.GAME_CONFIG_FILE) ? config : versions);
        Assert.Equal(success, Refresh());
        // Reloads from the local copy, so the value shows what was stored and not just what was
        // received.
        Settings.LoadGameConfigDataFromLocal();
        Assert.Equal(sessionTime, ConfigManager.Instance.configs!.sessionTime);
        // The key must not be readable in the stored file, even in the row whose 7 was just read
        // back from it.
        Assert.DoesNotContain("sessionTime", File.ReadAllText(GameSettingInitial.GameconfigWritePath));
    }

    [Fact]
    public void A_lost_copy_of_the_configuration_comes_from_the_server()
    {
        File.Delete(GameSettingInitial.GameconfigWritePath);
        Assert.True(Refresh());
        Assert.Equal(Settings.configSLURL, Prefs.GetString("GM_GAME_CONFIG"));
    }

    /// <summary>
    /// A page that is no JSON falls back to the stored DE. An answer without the field gives us,
    /// and one with an empty code gives kr, matching the Korean device language; neither writes the
    /// backup.
    /// </summary>
    [Theory]
    [InlineData("""{"country":"Japan","countryCode":"JP"}""", "jp", "JP")]
    [InlineData("<html>Choose your country</html>", "de", "DE")]
    [InlineData("{}", "us", "")]
    [InlineData("""{"countryCode":""}""", "kr", "")]
    public void The_country_comes_from_the_answer_or_else_from_the_last_good_one(string answer, string code, string backup)
    {
        Device.Language = "Korean";
        Prefs.SetString("geolocation", """{"countryCode":"DE"}""");
        LocalServices.Override = _ => Encoding.UTF8.GetBytes(answer);
        // The lookup gives up by the world's clock, which must not outrun a busy machine.
        _world.FrameSeconds = 0.0001;
        var lookup = GeoLocationManager.Instance;
        lookup.Initialize();
        _world.Until(() => !lookup.waitingRequest);
        Assert.Equal((code, backup), (lookup.GetCountryCode(), Prefs.GetString("backup_country_code")));
    }

    [Fact]
    public void A_failed_country_lookup_keeps_the_default_although_an_answer_is_stored()
    {
        Prefs.SetString("geolocation", """{"countryCode":"DE"}""");
        // Here the request itself fails, and the result is us; an unreadable answer would have led
        // to the stored DE.
        Device.IsForcedOffline = true;
        var lookup = GeoLocationManager.Instance;
        lookup.Initialize();
        _world.Until(() => !lookup.waitingRequest);
        Assert.Equal("us", lookup.GetCountryCode());
    }

    [Fact]
    public void The_backend_s_services_come_only_after_a_good_check()
    {
        var backend = FirebaseServiceManager.Instance;
        // Requested before Init on purpose: this same task must stay pending through the failed
        // check and complete after the second Init.
        var auth = backend.GetFirebaseAuthAsync();
        var check = AnalyticsSdk.CheckDependencies;
        _world.Expect("Could not resolve all");
        AnalyticsSdk.CheckDependencies = answer => answer(DependencyStatus.Missing);
        backend.Init();
        _world.Step(3);
        Assert.False(auth.IsCompleted);
        AnalyticsSdk.CheckDependencies = check;
        backend.Init();
        _world.Until(() => auth.IsCompletedSuccessfully);
    }

    private bool Refresh()
    {
        // Null means no answer yet, so a false result ends the wait as well.
        bool? result = null;
        Settings.RefreshGameVersionsData(() => Settings.RefreshGameConfigData(success => result = success));
        _world.Until(() => result != null, 60);
        return result!.Value;
    }
}
