using System.Globalization;
using System.Reflection;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>The application, as every SDK event describes it.</summary>
public class ApplicationInfo
{
    public string build_guid = Program.ManifestModule.ModuleVersionId.ToString("N");
    public string identifier = SdkDeployment.Current.identifier;
    public bool is_editor = Utils.IsDesktopEditor;
    public string platform = DeviceInfo.SystemFamily + "Player";
    public string system_language = Device.Language;
    public string locale = LanguageCode;

    /// <summary>The engine's version.</summary>
    public string unity_version = typeof(World).Assembly.GetName().Version?.ToString(3) ?? "";
    public string app_version = SdkDeployment.Current.version;

    /// <summary>The system's language as an ISO code; English when the system names none.</summary>
    internal static string LanguageCode =>
        CultureInfo.InstalledUICulture is { Name.Length: > 0 } culture ? culture.TwoLetterISOLanguageName : "en";

    private static Assembly Program => Assembly.GetEntryAssembly() ?? typeof(ApplicationInfo).Assembly;
}

/// <summary>The application, as span records describe it. Facts that only a phone or a browser has stay empty.</summary>
public sealed class ApplicationInfoExtend : ApplicationInfo
{
    private static ApplicationInfoExtend? _shared;

    public string absolute_url = "";
    public string cloud_project_id = "";
    public string company_name = SdkDeployment.Current.companyName;
    public string install_mode = "Unknown";
    public string internet_reachability = Device.Reach.ToString();
    public bool is_focused = World.IsFocused;
    public bool is_playing = World.IsRunning;
    public bool is_console_platform;
    public bool is_mobile_platform = Utils.IsIOSorAndroid;
    public bool run_in_background = true;
    public string console_log_path = "";
    public string installer_name = "";
    public string persistent_data_path = Utils.GetDataPath();
    public string product_name = SdkDeployment.Current.productName;
    public string streaming_assets_path = Utils.StreamingAssetPath;
    public string temporary_cache_path = Path.GetTempPath();

    /// <summary>-1: the display sets the rate.</summary>
    public int target_frame_rate = -1;

    /// <summary>Built at the first call and kept for the run.</summary>
    public static ApplicationInfoExtend GetApplicationInfoExtend() => _shared ??= new ApplicationInfoExtend();
}
