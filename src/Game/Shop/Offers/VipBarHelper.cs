/*
 * Opens a membership banner as an overlay once the interval of its place has run out. Init has to
 * run first, since no banner shows without config. CheckAndShowBanner turns members away and picks
 * the banner for the screen, and both paths end in ShowIfDue, which keeps the timing and the turn
 * of the audio clips. Both records are held in memory only, so they start afresh with each run of
 * the game.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Decides when a membership banner slides over the home or the result screen, and which one.</summary>
public static class VipBarHelper
{
    private const string Home = "home";
    private const string Result = "result";

    /// <summary>By place, the real time of its last banner.</summary>
    private static readonly Dictionary<string, double> LastShown = [];

    /// <summary>By banner, how many of its clips were played.</summary>
    private static readonly Dictionary<string, int> ClipTurns = [];

    private static VipBarConfig? config;

    /// <summary>The last game was continued by a video.</summary>
    public static bool HasRevived { get; set; }

    /// <summary>A song was opened by a video.</summary>
    public static bool HasPlayRewardSong { get; set; }

    /// <summary>Cleared by what interrupts a banner with sound of its own.</summary>
    public static bool shouldFadeInBGMusic { get; set; } = true;

    public static bool IsActiveVipBarAtHome => config is { enableHome: true };
    public static bool IsActiveVipBarAtResult => config is { enableResult: true };
    public static bool IsEnableAudio => config is { enableAudio: true };
    public static string BannerBGUrl => config?.bannerBGUrl ?? "";

    /// <summary>Needs the configuration and the tests.</summary>
    public static void Init()
    {
        config = ConfigManager.Instance.configsFrb.vipBarConfig;
        if (config == null) return;
        var tests = AbtestController.Instance;
        if (tests.GetOptionAb(ABName.AB_VIP_BAR) >= 0)
        {
            // The test switches both places on even if its data is missing or unreadable. Readable
            // data then replaces the audio switch, the intervals and the times, while the clips
            // and the background stay as configured.
            config.enableHome = true;
            config.enableResult = true;
            if (tests.GetDataOptionAb(ABName.AB_VIP_BAR) is { Length: > 0 } json
                && JsonMapper.General.TryRead(json, out VipBarConfig? option, out _))
            {
                config.enableAudio = option.enableAudio;
                config.homeInterval = option.homeInterval;
                config.resultInterval = option.resultInterval;
                config.closeButtonTime = option.closeButtonTime;
                config.showBannerTime = option.showBannerTime;
            }
        }

        // With this set, the first banner waits a full interval from here; otherwise no time is
        // recorded and the first one is due at once.
        if (!config.countIntervalWhenStart) return;
        LastShown[Home] = Clock.RealTime;
        LastShown[Result] = Clock.RealTime;
    }

    /// <param name="fromScene">"home" or "result".</param>
    public static void CheckAndShowBanner(string fromScene)
    {
        if (PlayerDataService.Instance.GetVipPass()) return;
        if (fromScene == Home) CheckAndShowAtHome(Home);
        else if (fromScene == Result) CheckAndShowAtResult(HasRevived ? VipBarData.BANNER_3 : VipBarData.BANNER_2, Result);
    }

    /// <summary>
    /// Does not check for membership itself; CheckAndShowBanner does that before calling.
    /// </summary>
    public static void CheckAndShowAtHome(string placement)
    {
        if (config is { enableHome: true }) ShowIfDue(Home, config.homeInterval, VipBarData.BANNER_1, config.banner1Audio, placement);
    }

    public static void CheckAndShowAtResult(string bannerType, string placement)
    {
        if (config is not { enableResult: true }) return;
        var clips = bannerType switch { VipBarData.BANNER_2 => config.banner2Audio, VipBarData.BANNER_3 => config.banner3Audio, _ => [] };
        ShowIfDue(Result, config.resultInterval, bannerType, clips, placement);
    }

    /// <summary>
    /// The interval belongs to the place, so banners 2 and 3 share the one of the result screen.
    /// Both callers have already made sure that config is not null.
    /// </summary>
    private static void ShowIfDue(string place, float interval, string banner, List<string> clips, string placement)
    {
        if (LastShown.TryGetValue(place, out var last) && Clock.RealTime - last < interval) return;
        LastShown[place] = Clock.RealTime;
        // Clips rotate per banner: with 3 clips, turns 0, 1, 2 and 3 play clips 0, 1, 2 and 0. The
        // turn also advances when there are no clips.
        var turn = ClipTurns.GetValueOrDefault(banner);
        ClipTurns[banner] = turn + 1;
        ViewFramework.OpenOverlay(nameof(Scenes.VipBarPopup), new VipBarData
        {
            banner = banner,
            closeBtnTime = config!.closeButtonTime,
            showTime = config.showBannerTime,
            placement = placement,
            audioName = clips.Count > 0 ? clips[turn % clips.Count] : "",
        });
    }
}

/// <summary>What a banner is opened with; times in seconds.</summary>
public sealed class VipBarData
{
    public const string BANNER_1 = "banner1";
    public const string BANNER_2 = "banner2";
    public const string BANNER_3 = "banner3";

    public string banner = BANNER_1;
    /// <summary>
    /// ShowIfDue replaces this and showTime with the configured times.
    /// </summary>
    public float closeBtnTime = 5;
    public float showTime = 5;
    public string placement = "";
    public string audioName = "";
}
