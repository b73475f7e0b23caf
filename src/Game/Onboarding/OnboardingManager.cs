namespace Starlume;

/// <summary>Runs the highlights that introduce features. There are none yet.</summary>
public static class OnboardingManager
{
    /// <summary>Pauses the highlights while something else needs the screen.</summary>
    public static void SetCanShowOnboarding(bool status)
    {
    }
}
