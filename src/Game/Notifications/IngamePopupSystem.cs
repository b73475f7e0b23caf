namespace Starlume;

/// <summary>Stub of the configured messages: none is reserved, and showing one does nothing.</summary>
public sealed class IngamePopupSystem
{
    public static IngamePopupSystem instance { get; } = new();
    public static bool IsReserved { get; set; }
    public static bool IsShowing => false;

    public void Show() { }
}
