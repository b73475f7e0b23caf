namespace Starlume;

/// <summary>
/// A popup that the home may open by itself while it is due. It takes turns with the stored queue of <see cref="SceneManager"/>:
/// each arrival opens one, and the others wait.
/// </summary>
/// <param name="Order">The smallest comes first.</param>
public sealed record HomePopup(StackPopUpShowFlow Order, Func<bool> IsDue, Action Show)
{
    private static readonly HomePopup[] All =
    [
        new(StackPopUpShowFlow.BattleRankingPromotePopup, BattleRankingPromotePopup.CheckShowPopup,
            static () => SceneManager.Instance.OpenPopup(Scenes.BattleRankingPromotePopup)),
        new(StackPopUpShowFlow.IAPsale, static () => WeekendSale.IsDue, WeekendSale.Open),
        new(StackPopUpShowFlow.DailyAdsOffer, static () => DailyDiscountSongPopUp.IsDue, DailyDiscountSongPopUp.Open),
    ];

    /// <summary>Opens the next popup; false if none is due.</summary>
    public static bool ShowNext()
    {
        var queue = SceneManager.Instance;
        var next = Array.Find(All, static popup => popup.IsDue());
        if (next == null || queue.NextPopupFlow <= next.Order) return queue.ShowPopUpWithFlow();
        next.Show();
        return true;
    }
}
