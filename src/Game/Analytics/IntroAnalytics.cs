using Starlume.Engine;

namespace Starlume;

/// <summary>What the splash screen showed.</summary>
public enum SplashScreenType { Video, Animation, Image, Skip }

/// <summary>Keeps the type and the duration of the splash screen until the channels can report them.</summary>
public sealed class IntroAnalytics : MonoSingleton<IntroAnalytics>
{
    public const string endSplashScreenEvent = "splashscreen_end";

    // Keys of both the preferences and the event
    public const string splashScreenType = "splashscreen_type";
    public const string duration = "splashscreen_duration";

    public void SaveSplashScreenType(SplashScreenType type) => Prefs.SetString(splashScreenType, type.ToString());

    public void SaveEndSplashScreenTime(float seconds) => Prefs.SetFloat(duration, seconds);

    /// <summary>Reports and forgets what is stored, when both values are there.</summary>
    public void LogEventSplashScreenInfo()
    {
        var type = Prefs.GetString(splashScreenType);
        var seconds = Prefs.GetFloat(duration, -1);
        if (seconds <= 0 || string.IsNullOrWhiteSpace(type)) return;
        EndSplashScreenEventLog(type, seconds);
        Prefs.Delete(splashScreenType);
        Prefs.Delete(duration);
    }

    public void EndSplashScreenEventLog(string type, float seconds) =>
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(endSplashScreenEvent, [splashScreenType, type, duration, seconds]);
}
