using Starlume.Engine;

namespace Starlume;

/// <summary>Values that many events share.</summary>
public sealed partial class AnalyticsHelper
{
    private static double? _networkCheckedAt;
    private static bool _isOnline;

    /// <summary>
    /// "online" or "offline". Asking the system can take a millisecond, so the answer is reused for the rest of the frame,
    /// and for as long as a game is on the screen.
    /// </summary>
    public static string OnlineStatus()
    {
        if (Device.IsForcedOffline) return "offline";
        if (_networkCheckedAt == null || (_networkCheckedAt != Clock.RealTime && !GlobalService.Instance.isGamePlay))
        {
            _networkCheckedAt = Clock.RealTime;
            _isOnline = Device.IsOnline;
        }

        return _isOnline ? "online" : "offline";
    }

    /// <summary>Type and name of the audio output, such as "bluetooth.Headset".</summary>
    public static string GetAudioDeviceInfo()
    {
        var device = AudioDeviceDetector.GetInfo();
        return (device?.deviceType ?? AudioDeviceType.Unknown).ToEventString() + "." + (device?.deviceName ?? "Unknown");
    }

    public static string ConvertSongUnlockType(ConfigSongDataItem song) => song.levelUnlock switch
    {
        -3 or -2 => "vip_user",
        -4 => "amazon_prime",
        -1 => PlayerDataService.Instance.GetUnLockAllFreeSongs() ? "no_ads_user" : "ads",
        _ => "default",
    };

    public static string GetTypeStringAdsVideo(TypeReward type) => type switch
    {
        TypeReward.Ruby => "Diamonds",
        TypeReward.UnlockSong => "Special song",
        TypeReward.DubbleCoin => "DoubleCoin",
        TypeReward.AbTrialSong => "trial_popular_pack",
        _ => type.ToString(),
    };
}
