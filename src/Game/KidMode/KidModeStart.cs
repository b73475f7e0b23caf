namespace Starlume;

/// <summary>The start steps that keep a game that was closed in kid mode in it.</summary>
public static class KidModeStart
{
    public static void AwaitMembership() => ABTestManager.Instance.IsMembershipPending = true;

    /// <summary>Needs the profile, which remembers the membership of the last run.</summary>
    public static void RestoreMembership()
    {
        StoreStart.RestoreMembership();
        ABTestManager.Instance.IsMembershipPending = false;
    }
}
