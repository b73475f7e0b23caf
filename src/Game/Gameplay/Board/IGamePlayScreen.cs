namespace Starlume;

/// <summary>What the board asks of the screen that it is played on.</summary>
public interface IGamePlayScreen
{
    /// <summary>The player was revived and has not tapped since.</summary>
    bool isInSafetyNet { get; set; }

    /// <summary>The tile that brings a lost game back waits for its tap.</summary>
    bool IsReviveTileShowing { get; }
    bool IsEndLessPopupShowing { get; }

    /// <summary>Offers to go on after the song, faster. One of the last two actions follows, the first one after an ad.</summary>
    void ShowEndlessPopup(Action onFinishShowAds, Action onYes, Action onNo);

    void ReloadTileSet();
}
