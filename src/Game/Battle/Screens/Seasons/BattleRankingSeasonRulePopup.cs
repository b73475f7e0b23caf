using Starlume.Engine;

namespace Starlume;

/// <summary>Tells what each rank of the season wins.</summary>
public sealed class BattleRankingSeasonRulePopup : StateView
{
    private const int FewestTiers = 4;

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
            : string.Join("\n", Bands(client)).TrimEnd();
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

    /// <summary>A title and what it wins for each tier.</summary>
    private static IEnumerable<string> Bands(APIRankingController client)
    {
        var previous = 0;
        foreach (var tier in client.seasonRewards)
        {
            var title = tier == client.seasonRewards[^1] ? Localization.Upper(Localization.Get("918", previous))
                : $"{Localization.Get("926")} {(tier.rank > previous + 1 ? $"{previous + 1}-{tier.rank}" : tier.rank)}";
            previous = tier.rank;
            yield return title + "\n" + client.Describe(tier, withCoins: true);
        }
    }
}
