using System.Globalization;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>Tells what each rank of the season wins.</summary>
public sealed class BattleRankingSeasonRulePopup : StateView
{
    private const int FewestTiers = 4;
    private const int TopRanks = 10;
    private const int DaysPerWeek = 7;

    /// <summary>A text that takes the place of the list in Japanese, if there is one.</summary>
    private const string JapaneseKey = "898";

    /// <summary>Shows the template's text until a season is known.</summary>
    public UiText contentRewardTxt = null!;

    public static void Open()
    {
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.BATTLERANKING_INFO_CLICK);
        ViewFramework.OpenPopup(nameof(BattleRankingSeasonRulePopup));
    }

    public override void OnSet(object? data)
    {
        var client = APIRankingController.Instance;
        if (client.seasonRewards.Count < FewestTiers) return;
        contentRewardTxt.Text = Localization.Language == "Japanese" && Localization.Has(JapaneseKey)
            ? Localization.Get(JapaneseKey)
            : string.Join("\n", Bands(client.seasonRewards, client.SeasonDuration / DaysPerWeek)).TrimEnd();
    }

    [Bindable]
    public void OnClose()
    {
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.BATTLERANKING_INFO_CLOSE);
        Close();
    }

    public override void OnKeyBack()
    {
        if (!SceneManager.Instance.GetIsLoadingShield()) OnClose();
    }

    /// <summary>The tiers from the one that ends with rank 10. The first three ranks belong to it.</summary>
    private static IEnumerable<string> Bands(List<SeasonReward> tiers, int weeks)
    {
        var titles = new HashSet<string>();
        for (var i = 0; i < tiers.Count; i++)
        {
            if (tiers[i].rank < TopRanks) continue;
            var first = tiers[i].rank == TopRanks || i == 0 ? 1 : tiers[i - 1].rank + 1;
            var title = i == tiers.Count - 1 ? Localization.Get("918", first - 1).ToUpper(CultureInfo.CurrentCulture) : $"{Localization.Get("926")} {first}-{tiers[i].rank}";
            if (titles.Add(title)) yield return title + "\n" + LinesOf(tiers[i], weeks);
        }
    }

    private static string LinesOf(SeasonReward tier, int weeks)
    {
        var text = new StringBuilder();
        if (tier.rank_frame.Length > 0) Add("914", weeks);
        foreach (var kind in (tier.avatar ?? []).GroupBy(BattleAvatars.KindOf)) Add("915", kind.Key, kind.Count());
        if (tier.vip_pass_day > 0) Add("916", tier.vip_pass_day);
        if (tier.diamond > 0) Add("917", tier.diamond);
        if (tier.coin > 0) Add("925", tier.coin);
        return text.ToString();

        void Add(string key, params object[] values) => text.Append('-').Append(' ').Append(Localization.Get(key, values)).Append('\n');
    }
}
