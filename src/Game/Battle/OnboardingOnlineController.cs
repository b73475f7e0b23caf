namespace Starlume;

/// <summary>Stub of the invitation to a first battle.</summary>
public static class OnboardingOnlineController
{
    public static bool isClickYesBtn { get; set; }
}
