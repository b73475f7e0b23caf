using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>The order in which queued popups show; the smaller number comes first.</summary>
public enum StackPopUpShowFlow
{
    Test, DailyQuestPopup, VipDailyFreeDiamondPopup, VipsubcriptionPopUp, BattleRankingPromotePopup, AlbumPromotePopup, SagaPromotePopup,
    PopularSongPopup, IAPsale, DailyRewardPopUp, Rating, StarterPackPopUp, FirstAdsReward, DailyAdsOffer, SpecialGift, LogInFB,
    HalloweenPopup, NotificationsEventPopup,
}

/// <summary>A popup that waits for its turn on the home screen. Its data and callback do not outlive the run.</summary>
public sealed class ModelPopUpShowWithFlow
{
    public Scenes scene;
    public StackPopUpShowFlow flow;
    [JsonIgnore] public object? data;
    [JsonIgnore] public Action? callback;

    public ModelPopUpShowWithFlow()
    {
    }

    public ModelPopUpShowWithFlow(Scenes scene, StackPopUpShowFlow flow, object? data, Action? callback)
    {
        this.scene = scene;
        this.flow = flow;
        this.data = data;
        this.callback = callback;
    }
}
