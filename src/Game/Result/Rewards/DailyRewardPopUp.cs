/*
 * Copies the template cell once for each calendar day when the popup is set, then lets Refresh
 * bring the cells, the claim, done and gift nodes and the note in line with DailyCalendar. Refresh
 * runs after setup, after a claim, and from OnFrame when the calendar no longer matches what is
 * shown. Cells and days are paired by position, so _cells has to keep the order of
 * DailyCalendar.Days.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The calendar of daily rewards: four weeks, and a button that claims the next day.</summary>
public sealed class DailyRewardPopUp : StateView
{
    /// <summary>Inactive; copied for each day.</summary>
    public DailyRewardCell cell = null!;
    public Node claim = null!;
    public Node done = null!;

    /// <summary>Leads to the day's other gift.</summary>
    public Node gift = null!;
    public UiText note = null!;

    private readonly List<DailyRewardCell> _cells = [];

    private static bool IsGiftOffered => !DailyCalendar.CanClaim && SpecialGift.IsDue;

    public override void OnSet(object? data)
    {
        AnalyticsHelper.LogNormalAnalytic("Dailyreward_show");
        foreach (var _ in DailyCalendar.Days)
        {
            var copy = cell.Node.Copy(cell.Node.Parent);
            copy.Active = true;
            _cells.Add(copy.Need<DailyRewardCell>());
        }

        Refresh();
    }

    /// <summary>Midnight may pass while the calendar is open.</summary>
    public override void OnFrame()
    {
        // The nodes' own Active flags serve as the last shown state, so Refresh runs on a change
        // and not on each frame. The done node is the opposite of claim and needs no test.
        if (claim.Active != DailyCalendar.CanClaim || gift.Active != IsGiftOffered) Refresh();
    }

    [Bindable]
    public void OnClaim()
    {
        if (DailyCalendar.Claim() is not { } day) return;
        AudioEffectManager.Instance.PlayRubyEffect();
        Refresh();
        // Comes after Refresh, so the cell already shows its claimed state when it pops.
        _cells[DailyCalendar.Days.IndexOf(day)].Node.PopIn();
    }

    [Bindable]
    public void OnGift() => SceneManager.Instance.OpenPopup(Scenes.GiftPopUp);

    private void Refresh()
    {
        var (canClaim, claimed) = (DailyCalendar.CanClaim, DailyCalendar.ClaimedDays);
        // With 3 days claimed and a claim open, days 1 to 3 are Claimed, day 4 is Today and the
        // rest are Later. Without an open claim day 4 is Later too.
        foreach (var (day, view) in DailyCalendar.Days.Zip(_cells))
            view.Fill(day, day.day <= claimed ? "Claimed" : canClaim && day.day == claimed + 1 ? "Today" : "Later");
        (claim.Active, done.Active, gift.Active) = (canClaim, !canClaim, IsGiftOffered);
        // A new player can claim from the second start on, be it on the same day.
        note.Key = canClaim ? "daily.hint" : DailyCalendar.IsComplete ? "daily.done" : claimed == 0 ? "daily.first" : "daily.tomorrow";
    }
}

/// <summary>One day of the calendar.</summary>
public sealed class DailyRewardCell : Component
{
    public UiNumber day = null!;
    public UiImage emblem = null!;
    public UiNumber amount = null!;
    public Node highlight = null!;
    public UiStates states = null!;
    public Sprite coin = null!;
    public Sprite diamond = null!;
    public Sprite song = null!;

    /// <summary>
    /// The first matching arm wins, so coins go before diamonds. A song day turns into coins once
    /// no reward songs are left, but a claimed one keeps the song picture.
    /// </summary>
    public void Fill(ConfigDailyRewardModel reward, string state)
    {
        day.Value = reward.day;
        highlight.Active = reward.isHighLight;
        (emblem.Sprite, amount.Value) = reward switch
        {
            { coin: > 0 } => (coin, reward.coin),
            { isDiamond: true } => (diamond, reward.diamond),
            { continue_item: > 0 } => (coin, ConfigManager.Instance.configsFrb.coinRewardWhenOffContinueItemInDailyBonus),
            _ when state != "Claimed" && !RewardSongs.AreLeft => (coin, RewardSongs.CoinsPerMissingSong),
            _ => (song, 1),
        };
        states.Set(state, animated: false);
    }
}
