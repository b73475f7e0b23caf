namespace Starlume;

/// <summary>Stub of the membership banners: only remembers what they will ask.</summary>
public static class VipBarHelper
{
    /// <summary>The last game was continued by a video.</summary>
    public static bool HasRevived { get; set; }
}
