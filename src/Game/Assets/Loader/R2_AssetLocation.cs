namespace Starlume;

/// <summary>The sources from which a request may be served.</summary>
[Flags]
public enum R2_AssetLocation
{
    Unknown = 0,
    Resources = 1,
    StreamingAssets = 2,
    Web = 4,
    AssetBundle = 8,
    Local = 32,

    /// <summary>Downloaded once, then read from the cache folder.</summary>
    WebCache = Local | Web,

    /// <summary>The cached copy; without one the built-in copy, while the web's is fetched for the next time.</summary>
    Updatable_Resources = WebCache | Resources,
    Updatable_StreamingAsset = WebCache | StreamingAssets,
}

public enum R2_ProcessStatus { Idle, Validate, Start, Download, Dependency, Wait4Retry, Error, Cancel, Complete }

/// <summary>What the loader knows of a request's global id.</summary>
public enum R2_GlobalId { None, NotFound, Invalid, Valid }

/// <summary>
/// Where an updater stands, as four bit fields: its stage (M), and the results of the embedded copy (EM), the local cache (LM) and
/// the web (RM). In the names, 0 means loading, 1 loaded and 2 failed.
/// </summary>
public enum R2_UpdateState
{
    Idle = 0, Local = 1, Remote = 2, AssetBundle = 3, Complete = 4, Error = 5, M = 7,
    E0 = 16, E1 = 32, E2 = 48, EM = E2,
    BL0 = 64, BL1 = 128, BL2 = 192, LM = BL2, Loading = LM,
    BR0 = 256, BR1 = 512, BR2 = 768, RM = BR2,

    L0 = 65, L1 = 129, L2 = 193, L1_R0 = 388, L1_R1 = 644, L1_R2 = 900,
    L2_E0 = 209, L2_E1 = 225, L2_E2 = 241,
    L2_E1_R0 = 481, L2_E1_R1 = 737, L2_E1_R2 = 993, L2_E2_R0 = 497, L2_E2_R1 = 753, L2_E2_R2 = 1009,
    R0 = 258, R1 = 514, R2 = 770, R2_L0 = 834, R2_L1 = 898, R2_L2 = 962, R2_L2_E0 = 978, R2_L2_E1 = 994, R2_L2_E2 = 1010,
}
