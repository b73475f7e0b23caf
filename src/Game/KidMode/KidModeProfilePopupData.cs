namespace Starlume;

public enum KidModeProfilePopupState { ProfileSettings = 0, OnboardingAvatar = 1, OnboardingName = 2 }

/// <summary>The step at which the kid profile opens.</summary>
public sealed class KidModeProfilePopupData
{
    public KidModeProfilePopupState state;

    /// <summary>Opens with the settings panel on top.</summary>
    public bool showSetting;
}
