namespace Starlume;

/// <summary>Stub of the VIP offer.</summary>
public static class VipSubcriptionPopUp
{
    /// <summary>The offer counts as shown in the first session.</summary>
    public static bool hasShownFirstSession { get; set; }
}
