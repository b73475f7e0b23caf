/*
 * Captures the state of the device, the application and the SDK when a span is created, and leaves
 * room for the outcome that Activity's setters fill in later. The field initializers do the work:
 * they read through the static properties at the end of the class, once per record, and the record
 * does not refresh them while the span runs. TraceData derives from this class and adds the span's
 * own data. System.Text.Json skips public fields by default, so a serializer must be told to
 * include them before the JSON names take effect.
 */
using System.Text.Json.Serialization;

namespace Music.QVN;

/// <summary>
/// The part of a span's record that holds the operation's outcome and a snapshot of the device and the application.
/// The JSON names are the keys of an exported record.
/// </summary>
public class BaseDataHoneyComb
{
    /// <summary>
    /// Read once as the record is built. Activity.SetDeltaTime moves the start time but not this
    /// value, so the two can drift apart by the clock correction.
    /// </summary>
    [JsonPropertyName("device_ts")] public long device_ts = Utils.UnixNow;
    /// <summary>
    /// Stays 0 until SetResultCode runs, so a span without a result looks like one whose ResultCode
    /// has the number 0.
    /// </summary>
    [JsonPropertyName("result.code")] public int result_code;
    [JsonPropertyName("result.message")] public string result_message = "";
    [JsonPropertyName("request.base_url")] public string request_base_url = QVNConstant.KWR_VERSION;
    [JsonPropertyName("request.method")] public string request_method = "";
    [JsonPropertyName("request.path")] public string request_path = "";
    /// <summary>
    /// Belongs to this span only, and is 0 until SetResponseCode runs.
    /// </summary>
    [JsonPropertyName("response.code")] public int response_code;
    [JsonPropertyName("response.message")] public string response_message = "";
    [JsonPropertyName("response.detail")] public string response_detail = "";
    /// <summary>
    /// Being text, it can be empty to show that no status was set. SetStatusCode also writes it to
    /// the ancestors, so a 404 in a nested step appears as "404" up to the root.
    /// </summary>
    [JsonPropertyName("response.status_code")] public string status_code = "";
    /// <summary>
    /// Neither this id nor the next passes to child spans, as they have no ConsistentValue mark and
    /// SetParent does not copy them. Each span that needs one sets its own.
    /// </summary>
    [JsonPropertyName("song_id")] public string song_id = "";
    [JsonPropertyName("slot_id")] public string slot_id = "";

    /// <summary>
    /// Each initializer from here to device_ip calls GetDeviceInfoExtend again, for every span
    /// created, so any cost added to that method is multiplied.
    /// </summary>
    [JsonPropertyName("device.device_model")] public string device_model = Device.device_model;
    [JsonPropertyName("device.device_name")] public string device_name = Device.device_name;
    [JsonPropertyName("device.device_type")] public string device_type = Device.device_type;
    [JsonPropertyName("device.device_unique_identifier")] public string device_unique_identifier = Device.device_unique_identifier;
    [JsonPropertyName("device.operating_system")] public string operating_system = Device.operating_system;
    [JsonPropertyName("device.operating_system_family")] public string operating_system_family = Device.operating_system_family;
    [JsonPropertyName("device.processor_type")] public string processor_type = Device.processor_type;
    /// <summary>
    /// The level at creation; it is not read again at the finish, so a drop during a long operation
    /// does not show.
    /// </summary>
    [JsonPropertyName("device.battery_level")] public float battery_level = Device.battery_level;
    [JsonPropertyName("device.battery_status")] public string battery_status = Device.battery_status;
    [JsonPropertyName("device.processor_count")] public int processor_count = Device.processor_count;
    [JsonPropertyName("device.processor_frequency")] public int processor_frequency = Device.processor_frequency;
    [JsonPropertyName("device.supports_async_compute")] public bool supports_async_compute = Device.supports_async_compute;
    [JsonPropertyName("device.supports_audio")] public bool supports_audio = Device.supports_audio;
    [JsonPropertyName("device.system_memory_size")] public int system_memory_size = Device.system_memory_size;
    /// <summary>
    /// Like device_unique_identifier, this can single out a device, and a handler of the exporter's
    /// Sent event receives it with each record.
    /// </summary>
    [JsonPropertyName("device.device_advertising_id")] public string device_advertising_id = Device.device_advertising_id;
    [JsonPropertyName("device.device_ip")] public string device_ip = Device.device_ip;

    /// <summary>
    /// Taken from the facade as it stands at creation. A span created before the facade has set its
    /// times keeps the values from that moment.
    /// </summary>
    [JsonPropertyName("app.qvn_initialized_time")] public long qvn_initialized_time = Sdk.InitializedTime;
    [JsonPropertyName("app.qvn_first_initialized_time")] public long qvn_first_initialized_time = Sdk.FirstInitializedTime;
    [JsonPropertyName("app.qvn_session_time")] public long qvn_session_time = Sdk.SessionTime;
    /// <summary>
    /// The C# name and the key differ here. Readers of an exported record go by the key, so a field
    /// can be renamed as long as its key stays.
    /// </summary>
    [JsonPropertyName("app.qvn_id")] public string app_qvn_id = Sdk.GameId;
    [JsonPropertyName("app.product_code")] public string app_product_code = Sdk.ProductCode;
    [JsonPropertyName("app.product_full_code")] public string app_product_code_full = Sdk.ProductCodeFull;
    [JsonPropertyName("app.qvn_version")] public string qvn_version = QVNVersion.VERSION;
    [JsonPropertyName("app.qvn_version_meta")] public string qvn_version_meta = QVNVersion.META;
    [JsonPropertyName("app.build_guid")] public string build_guid = App.build_guid;
    [JsonPropertyName("app.identifier")] public string identifier = App.identifier;
    [JsonPropertyName("app.installer_name")] public string installer_name = App.installer_name;
    [JsonPropertyName("app.is_editor")] public bool is_editor = App.is_editor;
    [JsonPropertyName("app.platform")] public string platform = App.platform;
    [JsonPropertyName("app.product_name")] public string product_name = App.product_name;
    [JsonPropertyName("app.system_language")] public string system_language = App.system_language;
    [JsonPropertyName("app.locale")] public string locale = App.locale;
    [JsonPropertyName("app.unity_version")] public string unity_version = App.unity_version;
    [JsonPropertyName("app.app_version")] public string app_version = App.app_version;
    [JsonPropertyName("app.absolute_url")] public string absolute_url = App.absolute_url;
    [JsonPropertyName("app.cloud_project_id")] public string cloud_project_id = App.cloud_project_id;
    [JsonPropertyName("app.company_name")] public string company_name = App.company_name;
    [JsonPropertyName("app.install_mode")] public string install_mode = App.install_mode;
    /// <summary>
    /// The connection when the span was created; for a download that breaks off midway it does not
    /// describe the moment of failure.
    /// </summary>
    [JsonPropertyName("app.internet_reachability")] public string internet_reachability = App.internet_reachability;
    /// <summary>
    /// Also a reading from creation only. Whether the app was paused during the span is told by
    /// app_user_minimized in TraceData.
    /// </summary>
    [JsonPropertyName("app.is_focused")] public bool is_focused = App.is_focused;
    [JsonPropertyName("app.is_playing")] public bool is_playing = App.is_playing;
    [JsonPropertyName("app.is_console_platform")] public bool is_console_platform = App.is_console_platform;
    [JsonPropertyName("app.is_mobile_platform")] public bool is_mobile_platform = App.is_mobile_platform;
    [JsonPropertyName("app.run_in_background")] public bool run_in_background = App.run_in_background;
    [JsonPropertyName("app.console_log_path")] public string console_log_path = App.console_log_path;
    [JsonPropertyName("app.persistent_data_path")] public string persistent_data_path = App.persistent_data_path;
    [JsonPropertyName("app.streaming_assets_path")] public string streaming_assets_path = App.streaming_assets_path;
    [JsonPropertyName("app.temporary_cache_path")] public string temporary_cache_path = App.temporary_cache_path;
    [JsonPropertyName("app.target_frame_rate")] public int target_frame_rate = App.target_frame_rate;

    /// <summary>
    /// Static because a field initializer cannot use instance members, and visible to TraceData,
    /// whose own initializer reads the facade too. If Instance were null, building a record would
    /// throw.
    /// </summary>
    private protected static QVNSDK Sdk => QVNSDK.Instance;
    private static DeviceInfoExtend Device => DeviceInfoExtend.GetDeviceInfoExtend();
    private static ApplicationInfoExtend App => ApplicationInfoExtend.GetApplicationInfoExtend();
}
