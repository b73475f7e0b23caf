/*
 * Changes settings through the settings screen and checks what the player sees, what is stored and
 * what is logged. The first test restarts the game to prove that lane keys, language and sound
 * last; the others cover the vibration row and a link that cannot be opened.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume.Game.Tests.Home;

public sealed class SettingsTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Language_keys_and_music_are_kept_for_the_next_start()
    {
        _game.Tap("Settings");
        _game.Tap(SceneTree.FindAll<LaneKeySetting>()[0].caps[0].Node);
        _game.Press("J");
        // J already belonged to the third lane, so the two lanes swap: D, F, J, K becomes J, F, D,
        // K.
        Assert.Equal(["J", "F", "D", "K"], LaneKeys.Chosen);
        // The cap stopped listening after J, so a further key changes nothing.
        _game.Press("A");
        Assert.Equal(["J", "F", "D", "K"], LaneKeys.Chosen);
        _game.Tap(SceneTree.FindAll<LaneKeySetting>()[0].caps[3].Node);
        _game.Press("Right Shift");

        _game.Tap(SceneTree.Find<SettingSceneMerge>()!.sound.Node);
        _game.Open(Scenes.ChooseLanguagePopUp);
        _game.Tap("German");
        Assert.Equal("Deutsch", SceneTree.Find<SettingSceneMerge>()!.language.Text);

        _game.Restart();
        _game.Tap("Settings");
        // The setting holds the English name of the language, while the row above showed the
        // language's own name.
        Assert.Equal(("German", "J,F,D,Right Shift"), (Localization.Language, string.Join(',', LaneKeys.Chosen)));
        Assert.False(SceneTree.Find<SettingSceneMerge>()!.sound.IsOn);
    }

    [Fact]
    public void The_vibration_row_switches_between_the_configured_kind_and_none()
    {
        var kind = Enum.GetValues<HapticType>().First(type => type != HapticType.None);
        ConfigManager.Instance.configsFrb!.defaultConfig.hapticTileType = kind;
        GlobalService.UserHapticSetting = HapticType.None;
        var events = EventLog.Listen();
        _game.Tap("Settings");
        // The row starts at none, so the first tap brings the configured kind and the second takes
        // it away again.
        foreach (var expected in new[] { (kind, "on"), (HapticType.None, "off") })
        {
            _game.Tap(GameDriver.Find<SettingSceneMerge>().haptic.Node);
            Assert.Equal(expected, (GlobalService.UserHapticSetting, events.Last("haptic_setting_click")["haptic"]));
        }
    }

    [Fact]
    public void A_link_that_no_browser_opens_is_shown_to_the_player()
    {
        _game.Tap("Settings");
        // Stands for a device on which opening the link fails.
        Device.Opener = static _ => false;
        GameDriver.Find<SettingSceneMerge>().LikeFanpage();
        Assert.EndsWith("\n" + Deployment.FanPage, ToastMessage.Instance.text.Text);
    }
}
