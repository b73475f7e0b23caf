using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Nothing asks to confirm a package or a pack, and a bought row leaves its list at once. The second half of a double click would
/// buy the row that takes its place, so buy buttons ignore clicks for a moment after a purchase.
/// </summary>
public static class DoubleClick
{
    public const double Seconds = 0.5;

    private static double? _lastPurchase;

    public static bool FollowsPurchase => Clock.RealTime - _lastPurchase < Seconds;

    public static void NotePurchase() => _lastPurchase = Clock.RealTime;
}
