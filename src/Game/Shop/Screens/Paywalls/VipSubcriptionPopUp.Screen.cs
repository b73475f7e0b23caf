namespace Starlume;

// Stub of the paywall's screen.
public sealed partial class VipSubcriptionPopUp
{
    public static string? currentPlacement { get; set; }
    public static float timeOpen { get; set; }
}
