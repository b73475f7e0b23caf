using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Asks for a rating. Enough stars lead to the store page, if there is one, and fewer to the feedback form.</summary>
public sealed class RateMessagePopup : SSController
{
    public List<UiStates> starVS = [];
    public UiButton RateBtn = null!;
    public RateButton RateButton = null!;

    public int currentStar { get; private set; }

    public static int GetMinStar() => 3;

    public static void OnRate(int stars) => GlobalService.Instance.starRate = stars;

    public static void SetRatingAfterSong(string status) => RatingRequest.Store(status);

    public override void OnCreate()
    {
        base.OnCreate();
        foreach (var (index, star) in starVS.Index()) star.Node.Need<UiButton>().Click.Add(() => UpdateStar(index + 1));
    }

    public override void OnSet(object? data) => UpdateStar(0);

    public void UpdateStar(int stars)
    {
        currentStar = stars;
        foreach (var (index, star) in starVS.Index()) star.Set(index < stars ? 1 : 0);
        RateBtn.Interactable = stars > 0;
    }

    [Bindable]
    public void OnSubmit()
    {
        OnRate(currentStar);
        if (currentStar >= GetMinStar()) OnRateNowClick();
        else ShowFeedbackPopup();
    }

    public void OnRateNowClick()
    {
        AnalyticsHelper.LogButtonClick("RateBtnClick", "RateNow");
        SetRatingAfterSong(RatingRequest.Rated);
        OnClose();
        RateButton.OpenExternalRatingUI();
        RatingRequest.LogCounted(new("action", "submit"), new("score_submit", "like"));
    }

    [Bindable]
    public void OnLaterClick()
    {
        AnalyticsHelper.LogButtonClick("RateBtnClick", "Later");
        SetRatingAfterSong(RatingRequest.Later);
        OnClose();
        RatingRequest.LogCounted(new("action", "submit"), new("score_submit", "dislike"));
    }

    [Bindable]
    public void OnCloseClick()
    {
        SetRatingAfterSong(RatingRequest.Later);
        RatingRequest.LogCounted(new SdkParameter("action", "close"));
        OnClose();
    }

    public void ShowFeedbackPopup()
    {
        SetRatingAfterSong(RatingRequest.Dislike);
        OnClose();
        SceneManager.Instance.OpenPopup(Scenes.FeedbackPopup, FeedbackDataModel.ForFeedback());
    }

    // As the close button: otherwise a player who always presses Escape would be asked after every song.
    public override void OnKeyBack()
    {
        if (IsManagerFree) OnCloseClick();
    }
}

/// <summary>Opens the page on which the game can be rated, or thanks the player while there is none.</summary>
public sealed class RateButton : Component
{
    public string url_Android = Deployment.StorePage;

    public string url => url_Android;

    public void OpenExternalRatingUI()
    {
        AnalyticsHelper.LogNormal("rating_click");
        if (Deployment.HasPage(url)) Device.OpenUrl(url);
        else ToastMessage.Instance.ShowText(Localization.Get("149"));
    }
}
