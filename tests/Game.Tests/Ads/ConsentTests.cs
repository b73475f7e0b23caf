/*
 * Checks the questions asked before ads may use a player's data: the consent form, the tracking
 * prompt, and the song table that can be exchanged on the same path. The services take preset
 * statuses and errors, and the tests answer as a player would. What matters throughout is whether
 * the waiting caller is released, since a question without an answer would hold it up.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Ads;

public sealed class ConsentTests
{
    private static string Stored => Prefs.GetString(ConsentService.AdditionalConsentKey);

    [Fact]
    public void Only_a_player_who_must_be_asked_sees_the_form_until_it_is_answered_and_may_change_the_answer()
    {
        using var game = new GameDriver(20);
        Assert.True(CMPWrapper.Instance.ConsentCheckPassed);
        Assert.Equal((ConsentStatus.NotRequired, false), (ConsentService.Status, Overlays.Any));

        Prefs.SetInt(ConsentService.TestDeviceKey, 1);
        game.Restart();
        Assert.False(CMPWrapper.Instance.ConsentCheckPassed);
        game.Press(Keys.Back);
        // Going back lets the player pass for this run but stores nothing, so the form returns
        // after the next restart. An answer given with "Allow" survives the restart.
        Assert.Equal((true, ""), (CMPWrapper.Instance.ConsentCheckPassed, Stored));

        game.Restart();
        game.Tap("Allow");
        game.Restart();
        Assert.Equal((true, false, true), (CMPWrapper.Instance.ConsentCheckPassed, Overlays.Any, HouseAdSdk.Instance.HasConsent));

        var answers = 0;
        CMPWrapper.Instance.ShowPrivacyOptionsForm(_ => answers++);
        game.Tap("Refuse");
        // Refusing through the options form replaces the consent given earlier, so the provider id
        // is gone from the stored text.
        Assert.DoesNotContain("2878", Stored);
        // A form that cannot be loaded still calls back, which makes the second answer, and leaves
        // no overlay behind.
        ConsentService.LoadError = new(1, "broken");
        CMPWrapper.Instance.ShowPrivacyOptionsForm(_ => answers++);
        game.Host.Step(2);
        Assert.Equal((2, false), (answers, Overlays.Any));
    }

    /// <summary>
    /// Errors 2 and 3 let the player pass, 1 and 4 do not. A form that fails to load afterwards
    /// passes in all four cases.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(3, true)]
    [InlineData(4, false)]
    public void Some_errors_pass_the_check_and_a_broken_form_always_does(int code, bool passes)
    {
        using var host = new Headless();
        // The error is set before the wrapper is first used, because that use starts the consent
        // check.
        ConsentService.UpdateError = new(code, "no answer");
        var consent = CMPWrapper.Instance;
        host.Step(4);
        Assert.Equal(passes, consent.ConsentCheckPassed);

        ConsentService.LoadError = new(1, "broken");
        consent.TryLoadConsentForm();
        host.Step(4);
        Assert.True(consent.ConsentCheckPassed);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 1)]
    public void The_tracking_prompt_releases_its_caller_only_while_it_may_be_put_off(int showTimes, int released)
    {
        using var game = new GameDriver(20);
        var calls = 0;
        // The routine ends in its first step without calling back; it leaves the callback with
        // IDFAHelper for the prompt to release.
        Assert.False(IDFAHelper.C_InitAndWait(() => calls++).MoveNext());
        // With 0 show times, putting the prompt off does not release the caller; with 2 it does,
        // once. The prompt closes either way, and "later" is logged as deny.
        IDFAHelper.popupConfig.idfaPopupShowTimes = showTimes;
        IDFAHelper.currentPlacement = "revive";
        var log = EventLog.Listen();
        IDFAHelper.ShowIDFAPopup(MessagePopupType.Later);
        game.Tap("later");
        Assert.Equal(["pre_idfa_popup_show order_number=1 placement=revive", "pre_idfa_popup_click button=deny placement=revive"],
            log.Events.Where(logged => logged.Name.StartsWith("pre_idfa")).Select(logged => $"{logged}"));
        Assert.Equal((released, false), (calls, Overlays.Any));
    }

    [Fact]
    public void Another_song_table_replaces_the_current_one_only_when_it_is_sound()
    {
        using var game = new GameDriver(20);
        var web = new FakeWeb();
        web.Put("other.txt", ShippedTables.Read(ShippedTables.KidSongs)!);
        var first = ConfigManager.Instance.configSongData;
        var released = 0;
        _ = IDFAHelper.C_InitAndWait(() => released++).MoveNext();
        // The answer true means that a download was started, not that it worked. The missing file
        // releases the caller all the same and leaves the first table in use.
        Assert.True(IDFAHelper.RefreshSongData(FakeWeb.Host + "missing.txt"));
        game.Until(() => released == 1, 30);
        Assert.Same(first, ConfigManager.Instance.configSongData);

        Assert.True(IDFAHelper.RefreshSongData(FakeWeb.Host + "other.txt"));
        game.Until(() => ConfigManager.Instance.configSongData != first);
        // The address is the one already in use, so nothing is started. The stored name must point
        // at a table that exists in the cache.
        Assert.False(IDFAHelper.RefreshSongData(FakeWeb.Host + "other.txt"));
        Assert.True(TableCache.Exists(Prefs.GetString("CACHE_LAST_SONG_CONFIG")));
    }
}
