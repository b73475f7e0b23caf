namespace Starlume;

/// <summary>The offer to play the song again, faster.</summary>
public sealed partial class GamePlaySceneController
{
    public bool IsEndLessPopupShowing => false;

    public void ShowEndlessPopup(Action onFinishShowAds, Action onYes, Action onNo) => onNo();
}
