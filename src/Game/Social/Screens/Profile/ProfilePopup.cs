/*
 * Shows the older profile view and keeps it current as login and purchase messages arrive. OnSet
 * sets the store state and calls Fill, which draws everything from the player's data. Fill runs
 * again when a login succeeds or fails, and so ends the wait that LoginFacebook starts. A purchase
 * or a change of the day pass redraws the membership part alone.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The older profile, opened by the level bar: the account's name, its world rank, totals, level and membership.</summary>
public sealed class ProfilePopup : StateView
{
    private const int RankingSize = 50;

    public UiText playerName = null!;
    public UiText rank = null!;
    public UiNumber crowns = null!;
    public UiNumber stars = null!;
    public UiText level = null!;
    public UiText experience = null!;
    public UiImage experienceBar = null!;
    public Node vip = null!;
    public Node notVip = null!;
    public Node loginButton = null!;
    public Node waiting = null!;

    /// <summary>1 with a store, 0 without.</summary>
    public UiStates store = null!;

    private static PlayerDataService Player => PlayerDataService.Instance;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, ShowMembership);
        DayPass.Follow(this, ShowMembership);
        this.Listen(MessageBusType.LogedintoServer, Fill);
        this.Listen(MessageBusType.FacebookLoginFailed, Fill);
    }

    public override void OnSet(object? data)
    {
        store.Set(ConfigManager.Instance.configsFrb.defaultConfig.enableIAPChina ? 1 : 0, animated: false);
        // If filling fails, the popup is closed instead of staying half drawn, and the exception
        // still reaches the caller.
        try
        {
            Fill();
        }
        catch
        {
            Close();
            throw;
        }
    }

    [Bindable]
    public void OnBuyVip() => SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.VipPass);

    [Bindable]
    public void LoginFacebook()
    {
        // Fill reverses both steps: it hides the wait, and shows the button again if the player is
        // still signed out and can log in.
        loginButton.Active = false;
        waiting.Active = true;
        AnalyticsHelper.LogFBLoginClick("profile");
        GlobalService.Instance.LoginFacebook();
    }

    [Bindable]
    public void OnBattleRankingSeasonAvatarPopup() => ProfilerUserPopup.OpenBattleAvatars();

    [Bindable]
    public void CloseThisPopUp() => Close();

    private void Fill()
    {
        var profile = Player.GetPlayerData();
        var isSignedIn = Player.IsLoginedFacebook();
        ShowMembership();
        waiting.Active = false;
        loginButton.Active = !isSignedIn && FacebookManager.CanLogin;
        playerName.Text = isSignedIn ? profile.facebook_name : Localization.Get("Guest");
        // Shows the rank the service already holds, if there is one, so that the player need not
        // wait for the request below. A guest gets the dots.
        ShowRank(isSignedIn ? LevelRankingService.Instance.globalRankingData : null);
        if (isSignedIn)
        {
            // The callback ignores its argument and reads globalRankingData again, so both calls
            // of ShowRank draw from the same source.
            LevelRankingService.Instance.GetGlobalRankingData(true, RankingSize, 0,
                WhileEnabled<GlobalRankingData?>(_ => ShowRank(LevelRankingService.Instance.globalRankingData)));
        }

        crowns.Value = profile.GetTotalCrown();
        stars.Value = profile.GetTotalStar();
        level.SetKey("ui.level_short", profile.Level);
        ShowExperience(profile);
    }

    /// <summary>
    /// Places count from 1; a missing ranking or a place of zero or less shows as dots.
    /// </summary>
    private void ShowRank(GlobalRankingData? ranking) =>
        rank.Text = ranking is { index_me: > 0 and var place } ? EventText.Of(place) : "...";

    private void ShowMembership()
    {
        vip.Active = Player.GetVipPass();
        notVip.Active = !vip.Active;
    }

    private void ShowExperience(PlayerDataModel profile)
    {
        var levels = ConfigManager.Instance.configUserLevel;
        // Without an entry for the next level there is nothing to count towards, so a fixed text
        // and an empty bar replace the numbers.
        if (levels?.GetConfigUserByLevel(profile.Level + 1) == null)
        {
            experience.Key = "207";
            experienceBar.FillAmount = 0;
            return;
        }

        var need = levels.GetConfigUserByLevel(profile.Level)?.expNextToLevelUp ?? 0;
        // On level 1 a remainder of zero is taken as not set up yet; read literally it would show
        // a full bar. This changes the profile itself, not only the display.
        if (profile is { Level: 1, ExpNextLevel: 0 }) profile.ExpNextLevel = need;
        // ExpNextLevel is what is still missing, not what was gained: with a need of 200 and 50
        // missing, the text is 150/200 and the bar stands at 0.75.
        experience.Text = $"{Math.Max(0, need - profile.ExpNextLevel)}/{need}";
        // A need below 1 gives an empty bar and avoids a division by zero. The clamp covers a
        // remainder larger than the need.
        experienceBar.FillAmount = need < 1 ? 0 : Math.Clamp(1 - (float)profile.ExpNextLevel / need, 0, 1);
    }
}
