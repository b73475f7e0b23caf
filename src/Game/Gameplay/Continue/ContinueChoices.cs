using System.Globalization;

namespace Starlume;

/// <summary>The ways on that a lost game may offer.</summary>
[Flags]
public enum ContinueWays
{
    None = 0,
    Diamonds = 1,
    Video = 2,

    /// <summary>For members.</summary>
    Free = 4,

    /// <summary>For those who become members.</summary>
    Membership = 8,
}

/// <summary>Which ways are offered, by the player's standing and A/B tests.</summary>
public static class ContinueChoices
{
    private static AbtestController Tests => AbtestController.Instance;
    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>Members go on for free.</summary>
    public static bool IsFreeForVip =>
        Player.GetVipPass() && (IsIn(ABName.AB_VIP_SUB_SLSO) || IsIn(ABName.AB_CONTINUE_FREE_FOR_VIP));

    /// <summary>New players are not hurried, and cannot give up by accident.</summary>
    public static bool IsTutorialRevive => !Player.isTutorialDone && ConfigManager.Instance.configsFrb.TutorialFlow is { freeRevive: true };

    /// <summary>A game that is lost so soon after its start goes on for free, and spends no shield.</summary>
    public static float FreeSeconds
    {
        get
        {
            var second = Tests.GetDataOptionAb(ABName.AB_NO_AD_FREE_REVIVE_SONG_START).Split(',') is [_, var text] ? text : "";
            return Read(second) ?? Read(Tests.GetDataOptionAb(ABName.AB_FREE_REVIVE_SONG_START)) ?? 0;

            static float? Read(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var seconds) ? seconds : null;
        }
    }

    /// <summary>Earlier continues of this game decide on the ways.</summary>
    public static ContinueWays For(int numContinue)
    {
        if (MegaChestController.freeReviveCount >= 1) return ContinueWays.Free;
        if (IsHighValueUser && !IsFreeForVip) return ContinueWays.Diamonds;
        if (ContinuePopUpAB_Apr1.CheckShow2ButtonState(numContinue)) return ContinueWays.Video | ContinueWays.Membership;
        if (IsFreeForVip) return ContinueWays.Free;
        if (VipSubcriptionCtrl.CanShowContinueByDiamond) return ContinueWays.Diamonds;
        if (Tests.GetOptionAb(ABName.AB_CONTINUE_CIRCLE2) == 1 && numContinue > 1) return ContinueWays.Diamonds;
        return ByTest(Tests.GetOptionAb(ABName.AB_CONTINUE_OCT3), numContinue);
    }

    /// <summary>The fails, counted over all games, at which giving up starts a video instead.</summary>
    public static bool IsVideoForced(int fails) =>
        Tests.GetDataOptionAb(ABName.AB_FORCE_WATCH_RW_CONTINUE).Split(',').Any(text => int.TryParse(text, out var fail) && fail == fails);

    public static bool IsIn(ABName test) => Tests.GetOptionAb(test) >= 0;

    private static bool IsHighValueUser =>
        ConfigManager.Instance.configsFrb.highValueUserContinueConfig is { isActive: true } config
        && (Player.GetVipPass() || Player.GetRemoveAds() || Player.GetRuby() >= config.minDiamond);

    private static ContinueWays ByTest(int option, int numContinue)
    {
        const ContinueWays both = ContinueWays.Video | ContinueWays.Diamonds;
        return (option, numContinue) switch
        {
            (2, _) => ContinueWays.Video,
            ( >= 3, _) => both,
            (_, >= 2) => ContinueWays.Diamonds,
            (0, _) or (1, 0) => ContinueWays.Video,
            _ => both,
        };
    }
}
