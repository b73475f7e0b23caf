using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The testers' way to what the shipped start does not do.</summary>
internal sealed class StartGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Services, "Refresh the game configuration", static () =>
            GameSettingInitial.Instance.RefreshGameVersionsData(static () => GameSettingInitial.Instance.RefreshGameConfigData(
                static isNew => Tell(isNew ? "The configuration is up to date" : "The configuration did not come"), Tell), Tell)),
        new GMCall(GMGroup.Services, "Reload packs, battle songs and artists", static () =>
        {
            var loader = LazyConfigLoader.Instance;
            loader.LazyDownloadAndParseConfigData();
            loader.AfterReload(static () =>
            {
                PlayerDataService.Instance.BuildCacheCategoryPosition();
                MessageBus.Annouce(new Message(MessageBusType.AlbumChanged));
            });
        }),
        // It may lead to the screen that is open now.
        new GMCall(GMGroup.Screens, nameof(SplashScreenController), static () =>
            SceneManager.Instance.OpenScene(Scenes.Empty, onLoaded: static _ => EnterByOlderSplash())),
    ];

    private static void Tell(string text) => ToastMessage.Instance.ShowText(text);

    /// <summary>Shows the older splash as it is when the start is over: it fades and chooses the first screen.</summary>
    private static void EnterByOlderSplash()
    {
        var splash = Template.Find("Prefabs/" + nameof(SplashScreenController)).Build();
        splash.Need<GameInitializer>().DestroyNow();
        splash.Need<SplashScreenController>().EnterGame();
    }
}
