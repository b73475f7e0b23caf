namespace Starlume;

/// <summary>The start steps that keep a game that was closed in kid mode in it.</summary>
public static class KidModeStart
{
    public static void AwaitMembership() => ABTestManager.Instance.IsMembershipPending = true;

    /// <summary>Needs the profile, which remembers the membership of the last run.</summary>
    public static void RestoreMembership()
    {
        const int kidMode = (int)StorePackage.VIP_subscription_kidmode;
        var player = PlayerDataService.Instance;
        if (player.GetPlayerData().UserSubscriptionType == kidMode) player.SetVipSubcription(kidMode);
        ABTestManager.Instance.IsMembershipPending = false;
    }
}
