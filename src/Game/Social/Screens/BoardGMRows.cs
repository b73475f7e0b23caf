using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' rows for the boards that need a song, and for the older popups that nothing else opens.</summary>
internal sealed class BoardGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        GMScreen.Popup(Scenes.LevelRanking, static () => ConfigManager.Instance.configSongData?.records.FirstOrDefault()),
        new GMCall(GMGroup.Screens, nameof(LeaderBoardPopup) + " (older)",
            static () => SceneManager.Instance.OpenPopupByName("OlderLeaderBoard")),
        new GMCall(GMGroup.Screens, nameof(ShareFacebookPopUp),
            static () => SceneManager.Instance.OpenPopupByName(nameof(ShareFacebookPopUp), Renderer.CapturePng())),
    ];
}
