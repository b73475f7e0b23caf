namespace Starlume;

/// <summary>Stub of the notice before a full-screen ad.</summary>
public static class InterstitialBreakHandler
{
    public static void ABInterstitialBreakInit() { }
}
