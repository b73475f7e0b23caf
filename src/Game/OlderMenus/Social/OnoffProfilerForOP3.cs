/*
 * Chooses which of four blocks stands at the top of the social page, by whether the player is
 * signed in and whether the fan page is still to be advertised. ResetUI makes the whole choice
 * afresh and can be repeated at will. It runs on enabling, when the page's slide settles, after a
 * visit to the fan page, and when a ranking sync or a sign-in ends.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The top of the social page: the player's card, or the sign-in. At first both also invite to the fan page.</summary>
public sealed class OnoffProfilerForOP3 : Component
{
    /// <summary>Counts the visits to the fan page.</summary>
    public const string LIKE_FANPAGE_SL3 = ProfilerUserPopup.FanPageKey;

    private const float PauseSeconds = 0.15f;

    public ProfilerControl_Aug2 profile = null!;
    public ProfilerControl_Aug2 profileWithFanpage = null!;
    public Node loginObj = null!;
    public Node loginObjWithFanpage = null!;
    public LeaderBoardHome leaderboard = null!;
    public MergeScene_Aug2_Op_3_4 social = null!;

    /// <summary>Has the states "off" and "on".</summary>
    public UiStates animLogin = null!;

    public override void OnEnable()
    {
        social.animSwich.finishActiveInScene += ResetUI;
        UntilDisabled(() => social.animSwich.finishActiveInScene -= ResetUI);
        MessageBusType[] ends =
        [
            MessageBusType.FinishSyncLevelRanking, MessageBusType.FailSyncLevelRanking, MessageBusType.FacebookLoginFailed,
            MessageBusType.LoginParseFailed,
        ];
        foreach (var end in ends) this.Listen(end, ResetIfSettled);
        ResetUI();
    }

    public void ResetUI()
    {
        var hasOwnMenu = MergeScene_Aug2_Op_3_4.Variant == ABSceneThemesAug2.Op4;
        // A missing count reads as -1, so a player without visits is invited even at a limit of 0.
        // The invitation ends once the count reaches fanpageClick.
        var invites = Deployment.HasPage(ConfigManager.Instance.configsFrb.FAN_PAGE_URL)
            && Prefs.GetInt(LIKE_FANPAGE_SL3, -1) < ConfigManager.Instance.configs.fanpageClick;
        // In variant Op4 the profile menu takes this place, so shown stays null and all four
        // blocks are hidden.
        var shown = hasOwnMenu ? null
            : SocialSdk.IsLoggedIn ? (invites ? profileWithFanpage : profile).Node
            : invites ? loginObjWithFanpage : loginObj;
        foreach (var block in new[] { profile.Node, profileWithFanpage.Node, loginObj, loginObjWithFanpage }) block.Active = block == shown;
        // Blocks without a card, and the null of Op4, are passed over.
        shown?.Get<ProfilerControl_Aug2>()?.LoadInfo();
        leaderboard.SetActive();
        // Jumps to "off" without animation, so that the change to "on" after the pause plays from
        // the start each time.
        animLogin.Set("off", animated: false);
        Tween.Call(this, PauseSeconds, () => animLogin.Set("on"));
    }

    [Bindable]
    public void LikeFanPage()
    {
        // Lifts the missing value -1 to 0 before counting: the first visit stores 1, the second 2.
        Prefs.SetInt(LIKE_FANPAGE_SL3, Math.Max(0, Prefs.GetInt(LIKE_FANPAGE_SL3, -1)) + 1);
        Prefs.Save();
        Device.OpenUrl(ConfigManager.Instance.configsFrb.FAN_PAGE_URL);
        ResetUI();
    }

    private void ResetIfSettled()
    {
        // While the page slides or is away the message is dropped. Nothing is lost, since settling
        // calls ResetUI anyway.
        if (social.animSwich.activeInScene) ResetUI();
    }
}
