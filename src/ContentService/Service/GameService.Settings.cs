/*
 * Holds the values that the queries and downloads read while they build requests and spans. The
 * stored ones are loaded when the service object is created, and reads are then answered from
 * memory. Integers and switches go through StoredInt, which writes each assignment back to the
 * preferences. The language stays empty until SetupLocale has run, so that has to come before the
 * first query.
 */
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Settings that shape requests and downloads. All but the region and the language are kept in the preferences.</summary>
public sealed partial class GameService
{
    private const string CdnProviderKey = "key_qvn_cdn_provider";
    private const string FrameDownloaderKey = "key_qvn_cdn_unity_downloader";
    private const string EventClientKey = "key_qvn_use_event_client";

    /// <summary>
    /// These objects are handed to Observe with each successful exchange, and the SamplingValue
    /// properties below read and write the same ones. Without a stored preference the value is 0.
    /// </summary>
    private readonly StoredInt _initSampling = new("key_sampling_value_init");
    private readonly StoredInt _refreshSampling = new("key_sampling_value_refresh");
    private readonly StoredInt _searchSampling = new("key_sampling_value_search");
    private readonly StoredInt _contentSampling = new("key_sampling_value_content");
    private readonly StoredInt _artistSampling = new("key_sampling_value_artist");
    private readonly StoredInt _licenseSampling = new("key_sampling_value_license");
    /// <summary>
    /// Switches are kept as integers, and any value above 0 means on. With nothing stored, the
    /// frame downloader is off and the event client is on.
    /// </summary>
    private readonly StoredInt _useFrameDownloader = new(FrameDownloaderKey);
    private readonly StoredInt _useEventClient = new(EventClientKey, fallback: 1);

    /// <summary>
    /// Describe puts this name on the download spans.
    /// </summary>
    public string CDNProvider { get; private set; } = Prefs.GetString(CdnProviderKey, QVN.CDNProvider.AWS);
    public bool UseFrameDownloader => _useFrameDownloader.Value > 0;
    public bool UseEventClient => _useEventClient.Value > 0;
    public string RegionCode { get; private set; } = "";

    /// <summary>Language and region, such as "en-US".</summary>
    public string Language { get; private set; } = "";

    // The sample rate that the service last named for each kind of call.
    public int SamplingValue_Init { get => _initSampling.Value; set => _initSampling.Value = value; }
    public int SamplingValue_Refresh { get => _refreshSampling.Value; set => _refreshSampling.Value = value; }
    public int SamplingValue_Search { get => _searchSampling.Value; set => _searchSampling.Value = value; }
    public int SamplingValue_Content { get => _contentSampling.Value; set => _contentSampling.Value = value; }
    public int SamplingValue_Artist { get => _artistSampling.Value; set => _artistSampling.Value = value; }
    public int SamplingValue_License { get => _licenseSampling.Value; set => _licenseSampling.Value = value; }

    public void SetCDNProvider(string name)
    {
        CDNProvider = name;
        QVNDebug.Log("Set CDNProvider: " + name);
        Store(CdnProviderKey, name);
    }

    /// <summary>
    /// Takes effect with the next transfer that is started; one already running keeps its
    /// downloader.
    /// </summary>
    public void SetUseFrameDownloader(bool use)
    {
        QVNDebug.Log("Set UseFrameDownloader: " + use);
        _useFrameDownloader.Value = use ? 1 : 0;
    }

    public void SetUseEventClient(bool use)
    {
        QVNDebug.Log("Set UseEventClient: " + use);
        _useEventClient.Value = use ? 1 : 0;
    }

    public void SetRegionCode(string code)
    {
        RegionCode = code;
        QVNDebug.Log("Set regionCode: " + code);
    }

    /// <summary>
    /// The invariant culture keeps the casing independent of the device: under Turkish rules "ID"
    /// would become a word with a dotless i. "EN" and "us" give "en-US".
    /// </summary>
    private void SetupLocale()
    {
        Language = $"{ApplicationInfo.LanguageCode.ToLowerInvariant()}-{Device.Region.ToUpperInvariant()}";
        QVNDebug.Log("Locale: " + Language);
    }

    /// <summary>A preference that is read once and saved on every change.</summary>
    private sealed class StoredInt(string key, int fallback = 0)
    {
        /// <summary>
        /// The initial load fills the backing field directly and does not run the setter, so
        /// creating the object writes nothing.
        /// </summary>
        public int Value
        {
            get;
            set
            {
                // Has to be compared before the field is overwritten. With 10 held, setting 10
                // again only repeats SetInt, while setting 20 also saves.
                var isChange = field != value;
                field = value;
                Prefs.SetInt(key, value);

                // Every answer repeats its sampling value, also during play, where waiting for the disk costs frames.
                if (isChange) Prefs.Save();
            }
        } = Prefs.GetInt(key, fallback);
    }
}
