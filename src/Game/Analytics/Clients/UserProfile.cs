using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The profile fields of one request to our analytics server. The shared <see cref="Instance"/> also holds the ids of this install
/// and chooses the user id among them. An id that does not match its pattern is stored as null.
/// </summary>
public sealed partial class UserProfile() : Dictionary<string, string?>
{
    private static UserProfile? _instance;

    // The field names are those of the file.
    [JsonInclude] private string? _userId;
    [JsonInclude] private string? _gaid;
    [JsonInclude] private string? _idfa;
    [JsonInclude] private string? _idfv;
    [JsonInclude] private string? _androidId;
    [JsonInclude] private string? _pseudoId;
    [JsonInclude] private string? _zelDeviceId;
    [JsonInclude] private string? _appsFlyerId;
    [JsonInclude] private string? _installationId;

    public UserProfile(string name, Dictionary<string, string> custom) : this()
    {
        Name = name;
        foreach (var (key, value) in custom) this[key] = value;
    }

    public static UserProfile Instance => LazyInitializer.EnsureInitialized(ref _instance, static () => []);

    public string? Name { get => this.GetValueOrDefault("name"); set => this["name"] = value; }
    public string? GAId { get => _gaid; set => _gaid = ValidateId(value, Hyphenated()); }
    public string? IDFA { get => _idfa; set => _idfa = ValidateId(value, Hyphenated()); }
    public string? IDFV { get => _idfv; set => _idfv = ValidateId(value, Hyphenated()); }
    public string? AndroidId { get => _androidId; set => _androidId = ValidateId(value, Alphanumeric()); }
    public string? PseudoId { get => _pseudoId; set => _pseudoId = ValidateId(value, Alphanumeric()); }
    public string? ZelDeviceId { get => _zelDeviceId; set => _zelDeviceId = ValidateId(value, Alphanumeric()); }
    public string? AppsFlyerId { get => _appsFlyerId; set => _appsFlyerId = ValidateId(value, Numeric()); }
    public string? InstallationId { get => _installationId; set => _installationId = ValidateId(value, Alphanumeric()); }

    /// <summary>Empty while no id is known.</summary>
    public static string UserId
    {
        get
        {
            if (string.IsNullOrWhiteSpace(Instance._userId)) UpdateUserId();
            return Instance._userId ?? "";
        }
    }

    /// <summary>
    /// Loads the ids, fills in those of the device and chooses the user id. The file is written only when that changes it.
    /// </summary>
    public static void InitModule()
    {
        Instance.LoadJsonFromFile();
        Instance.AndroidId = Device.Id;
        var isNew = GetZelDeviceId();
        if (!UpdateUserId() && isNew) Save();
    }

    public static void StartModule()
    {
        GetAdvertisingId();
        AnalyticsSdk.Write("[UserProfile] user_id: " + UserId);
    }

    public static void GetAdvertisingId()
    {
        if (Advertising.Id.Length > 0) SetAdvertisingID(Advertising.Id);
    }

    /// <summary>It becomes the user id at the next start.</summary>
    public static void SetAdvertisingID(string id)
    {
        Instance.GAId = id;
        Save();
    }

    public static Dictionary<string, object> CollectAllUserIds()
    {
        var ids = Instance;
        return Known(
            ("idfa", ids._idfa), ("idfv", ids._idfv), ("gaid", ids._gaid), ("android_id", ids._androidId), ("pseudo_id", ids._pseudoId),
            ("appsflyer_id", ids._appsFlyerId), ("installation_id", ids._installationId)).ToDictionary(id => id.Name,
                object (id) => id.Value!);
    }

    public static void Save() => Instance.SaveJsonToFile();

    public string JSONSerializeProfile() => ZelAnalytics.Utils.JSONSerializeTexts(this);

    /// <summary>Returns true when the user id changed and was saved.</summary>
    private static bool UpdateUserId()
    {
        var ids = Instance;
        var chosen = Known(
            ("GAID-", ids._gaid), ("FRB-", ids._pseudoId), ("ADR-", ids._androidId), ("ZEL-", ids._zelDeviceId), ("AF-", ids._appsFlyerId),
            ("INS-", ids._installationId)).Select(id => id.Name + id.Value).FirstOrDefault();
        if (chosen == null || chosen == ids._userId) return false;
        ids._userId = chosen;
        Save();
        return true;
    }

    /// <summary>Returns true when the id was not known before.</summary>
    private static bool GetZelDeviceId()
    {
        if (!string.IsNullOrWhiteSpace(Instance._zelDeviceId)) return false;
        Instance.ZelDeviceId = Device.Id;
        AnalyticsSdk.Write("[UserProfile] Generate zel_device_id: " + Instance._zelDeviceId);
        return true;
    }

    private static IEnumerable<(string Name, string? Value)> Known(params (string Name, string? Value)[] ids) =>
        ids.Where(id => !string.IsNullOrWhiteSpace(id.Value));

    private static string? ValidateId(string? id, Regex pattern) => !string.IsNullOrWhiteSpace(id) && pattern.IsMatch(id) ? id : null;

    [GeneratedRegex(@"^(?=.*\d)(?=.*[a-zA-Z])(?=.*-).+$")]
    private static partial Regex Hyphenated();

    [GeneratedRegex(@"^(?=.*\d)(?=.*[a-zA-Z])[a-zA-Z\d]+$")]
    private static partial Regex Alphanumeric();

    [GeneratedRegex(@"^(?=.*\d)(?=.*-)[\d-]+$")]
    private static partial Regex Numeric();
}
