using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

public sealed class SettingsTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Language_keys_and_music_are_kept_for_the_next_start()
    {
        Open();
        Tap(SceneTree.FindAll<LaneKeySetting>()[0].caps[0].Node);
        _world.PressKey("J");
        Assert.Equal(["J", "F", "D", "K"], LaneKeys.Chosen);
        _world.PressKey("A");
        Assert.Equal(["J", "F", "D", "K"], LaneKeys.Chosen);

        Tap(SceneTree.Find<SettingSceneMerge>()!.sound.Node);
        SceneManager.Instance.OpenPopup(Scenes.ChooseLanguagePopUp);
        _world.Run(0.5);
        Tap(SceneTree.FindNode("German")!);
        Assert.Equal("Deutsch", SceneTree.Find<SettingSceneMerge>()!.language.Text);

        _world.Restart();
        Open();
        Assert.Equal(("German", "J F D K"), (Localization.Language, string.Join(' ', LaneKeys.Chosen)));
        Assert.False(SceneTree.Find<SettingSceneMerge>()!.sound.IsOn);
    }

    private void Open()
    {
        GameStart.Run();
        _world.Until(() => SceneTree.Find<SongCardUGUI>() != null && SceneTree.FindNode("Splash") == null, what: "The song list");
        Tap(SceneTree.FindNode("Settings")!);
        _world.Run(0.5);
    }

    private void Tap(Node node)
    {
        var rect = node.Rect!;
        _world.Tap(node.ToWorld((rect.Min + rect.Max) / 2));
    }
}
