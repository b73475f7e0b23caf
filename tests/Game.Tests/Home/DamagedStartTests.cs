/*
 * Damages the stored files, starts or goes on with the game, and reads the popup that the player
 * would see. Damage that must be met at the start is done in the prepare callback; damage to
 * saving is done on a running game, by putting a directory where the file belongs. Expect names
 * the log message that goes with the trouble, and Settle lets the game come to rest before the
 * notice is read.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

/// <summary>Whatever state the data folder is in, the game starts or says why not, and tells of lost progress.</summary>
public sealed class DamagedStartTests
{
    private static string ProfilePath => FileUtilities.GetWritablePath("ProfileService");

    /// <summary>
    /// Null when no popup is open. A popup of another kind would make this throw, so it is only for
    /// moments when a message is the one thing that can be showing.
    /// </summary>
    private static string? Notice => ViewFramework.HasPopup ? SceneTree.Find<MessagePopup>()!.content.Text : null;

    /// <summary>
    /// Null entries inside a readable profile are passed over without a notice. An unreadable
    /// profile falls back on the previous one, here with 5 coins, and if that is broken too the
    /// player begins with 0.
    /// </summary>
    [Theory]
    [InlineData("""{"coin":7,"listSongPlayed":[null],"new_song_data":{"101":null}}""", null, 7, null)]
    [InlineData("broken", """{"coin":5}""", 5, "ui.profile_restored")]
    [InlineData("broken", "broken too", 0, "ui.profile_lost")]
    public void The_game_starts_with_what_is_left_of_the_profile_and_tells_of_a_loss(string newest, string? previous, int coins,
        string? key)
    {
        using var game = new GameDriver(prepare: driver =>
        {
            driver.Expect("cannot be read");
            File.WriteAllText(ProfilePath, newest);
            if (previous != null) File.WriteAllText(ProfilePath + ".previous", previous);
        });
        game.Settle();
        Assert.Equal((coins, 0), (PlayerDataService.Instance.GetCoin(), PlayerDataService.Instance.GetPlayerData().GetTotalStar()));
        Assert.Equal(key == null ? null : Localization.Get(key), Notice);
    }

    [Fact]
    public void Unreadable_preferences_are_told()
    {
        using var game = new GameDriver(prepare: driver =>
        {
            driver.Expect("preferences are unreadable");
            // Valid JSON, but an array where the preferences are expected, so this is not merely a
            // matter of syntax.
            File.WriteAllText(Path.Combine(Files.DataFolder, "preferences.json"), "[]");
        });
        game.Settle();
        Assert.Equal(Localization.Get("ui.preferences_lost"), Notice);
    }

    [Fact]
    public void A_player_who_has_lost_everything_is_told_at_the_welcome()
    {
        // The driver hands over as soon as the loss is known but not yet told. The notice must
        // then appear at the welcome, and showing it clears the flag.
        using var game = new GameDriver(until: static () => ProfileNotices.IsLossUntold, prepare: driver =>
        {
            FirstRun.Variant = FirstRunVariant.Configured;
            driver.Expect("cannot be read");
            File.WriteAllText(ProfilePath, "broken");
        });
        game.WaitFor(Scenes.OnBoarding);
        Assert.Equal((Localization.Get("ui.profile_lost"), false), (Notice, ProfileNotices.IsLossUntold));
    }

    [Fact]
    public void Preferences_that_cannot_be_saved_are_told()
    {
        using var game = new GameDriver();
        game.Expect("cannot be written");
        Prefs.Save();
        var path = FileUtilities.GetWritablePath("preferences.json");
        File.Delete(path);
        // A directory of the same name makes the next write fail. The changed value gives that
        // Save something to write.
        Directory.CreateDirectory(path);
        Prefs.SetInt("changed", 1);
        Prefs.Save();
        game.Settle();
        Assert.Equal(Localization.Get("ui.profile_not_saved"), Notice);
    }

    [Fact]
    public void A_profile_that_cannot_be_saved_is_told_once()
    {
        using var game = new GameDriver();
        game.Expect("cannot be saved");
        File.Delete(ProfilePath);
        Directory.CreateDirectory(ProfilePath);
        PlayerDataService.Instance.AddCoin(5);
        PlayerDataService.Instance.ForceSave(true);
        // The error is kept until a popup has told it and is null afterwards, which is why closing
        // the popup brings no second one.
        Assert.NotNull(ProfileNotices.UntoldSaveError);
        game.Settle();
        Assert.Equal((Localization.Get("ui.profile_not_saved"), null), (Notice, ProfileNotices.UntoldSaveError));
        game.Press("Escape");
        game.Run(5);
        Assert.Null(Notice);
    }

    [Fact]
    public void A_failed_start_quits_names_the_data_folder_and_forgets_the_cached_configuration()
    {
        using var world = new Headless();
        world.Expect("out of order");
        FireBaseConfigManager.Instance.InitDefaultData();
        StartFailure.Watch(FireBaseConfigManager.Instance.StartRoutine(Throw()));
        world.Until(() => World.QuitRequested);
        Assert.Contains(Files.DataFolder, StartFailure.Message);
        // Restarts as after a kill, so the key must already be gone from what was stored, not just
        // from memory.
        world.Restart(kill: true);
        Assert.False(Prefs.Has(FireBaseConfigManager.CONFIG_FIREBASE_LOCAL));

        // Yields once before it throws, so the failure comes when the routine is resumed and not
        // at its first step.
        static IEnumerator Throw()
        {
            yield return null;
            throw new InvalidOperationException("out of order");
        }
    }
}
