namespace Starlume.Engine;

/// <summary>Brings touches to what lies under them.</summary>
internal static class Pointer
{
    public static void Route() { }
}
