/*
 * Fills the player's card from the local player data and the level configuration, then the rank
 * from the ranking service. LoadInfo is the way in, called by whoever shows the card; the card
 * does not load itself.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The player's card: name, level, worldwide rank and experience.</summary>
public sealed class ProfilerControl_Aug2 : Component
{
    private const int Places = 50;

    public UiText lblName = null!;
    public UiText lblrank = null!;
    public UiText lblLevel = null!;
    public UiImage expBar = null!;

    public void LoadInfo()
    {
        // Without a sign-in the card keeps whatever it showed before.
        if (!PlayerDataService.Instance.IsLoginedFacebook()) return;
        var profile = PlayerDataService.Instance.GetPlayerData();
        lblName.Text = profile.facebook_name;
        lblLevel.SetKey("ui.level_number", profile.Level);
        // ExpNextLevel is what is still missing: with 50 missing of 200 the bar stands at 1 - 0.25
        // = 0.75. Missing more than needed gives 0, and a level without a positive need leaves the
        // bar as it is, which also avoids dividing by zero.
        if (ConfigManager.Instance.configUserLevel?.GetConfigUserByLevel(profile.Level) is { expNextToLevelUp: > 0 and var needed })
            expBar.FillAmount = Math.Max(0, 1 - (float)profile.ExpNextLevel / needed);
        var service = LevelRankingService.Instance;
        // The rank already held shows at once, or "..." if there is none. A later answer redraws
        // it from the service, not from the callback's argument.
        ShowRank(service.globalRankingData);
        if (service.globalRankingData != null)
            service.GetGlobalRankingData(true, Places, 0, WhileEnabled<GlobalRankingData?>(_ => ShowRank(service.globalRankingData)));
    }

    private void ShowRank(GlobalRankingData? ranking) => lblrank.Text = ranking == null ? "..." : $"{ranking.index_me}";
}
