/*
 * Loads the song packs at start-up and swaps them in a running game. The start-up step takes its
 * address from ChooseAddress and leaves the work to Load; the refresh compares the addresses
 * itself and starts its own download. Both fill Config.configSongPack and record the address only
 * once the table asked for has been parsed, so a failed download does not pass for the current
 * one.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The song packs, which are downloaded again when their address changes.</summary>
public static partial class TableSteps
{
    public const string urlAlbum = Deployment.ContentHost + "kpop/urlAlbum.txt";
    public const string AlbumPrefKey = "album_pref_key";
    internal const string PackGmKey = "GM_SONGPACK_CONFIG";
    internal const string PackVersionKey = "PREF_CONFIG_SONGPACK_VERSION";

    /// <summary>
    /// Not an iterator: the address is chosen and the check is logged as soon as the method is
    /// called, and only Load's work waits until the enumerator runs.
    /// </summary>
    public static IEnumerator StepLoadConfigSongPack(IStartChain chain)
    {
        var (url, isChanged) = ChooseAddress(AlbumPrefKey, urlAlbum, () => Remote.kpop_album_url);
        if (PlayerDataService.Instance.isTutorialDone) AnalyticsHelper.LogAlbumOTACheck(isChanged);
        if (isChanged) AnalyticsHelper.LogAlbumOTALoadStart(url);
        var source = new Source(ShippedTables.Packs, url, PackVersionKey, Versions.ConfigUserSongPack_Version)
        {
            IsSameVersion = !isChanged,
            AddressKey = AlbumPrefKey,
            Step = "FN_loading_step9",
            DownloadError = "Download config song pack fail",
        };
        return Load<ConfigSongPack>(chain, source, (table, isAskedFor) =>
        {
            Config.configSongPack = table;
            // A fallback is used without recording the address. With A stored, B failing and A's
            // copy still readable, A stays stored and the next start sees B as a change again.
            if (!isAskedFor) return;
            RememberAddress(AlbumPrefKey, PackGmKey, url);
            if (isChanged) AnalyticsHelper.LogAlbumOTALoadSuccess(url, chain.StepSeconds);
        });
    }

    /// <summary>Replaces the song packs when their address has changed. The result screen calls it.</summary>
    public static void DownloadConfigSongPackOTA()
    {
        var start = Clock.RealTime;
        var url = OrElse(Remote.kpop_album_url, urlAlbum);
        var isChanged = Prefs.GetString(AlbumPrefKey, urlAlbum) != url;
        AnalyticsHelper.LogAlbumOTACheck(isChanged);
        if (!isChanged || IsKidCatalogue) return;
        AnalyticsHelper.LogAlbumOTALoadStart(url);
        ConfigSongPack? table = null;
        TableDownload.Start(TableDownload.DownloadGameConfig(null, Install, false, ShippedTables.Packs, url, Parse));

        // Leaves its result in the captured table, where Install finds it, so a downloaded text
        // need not be parsed twice.
        bool Parse(string text) => (table = TableCheck.Parse<ConfigSongPack>(ShippedTables.Packs, text)) != null;

        void Install(ConfigCallBack answer)
        {
            if (answer.isLocal) Parse(answer.data);
            // Kid mode is asked about again because it may have begun while the download ran.
            if (table == null || IsKidCatalogue) return;
            Config.configSongPack = table;
            RememberAddress(AlbumPrefKey, PackGmKey, url);
            AnalyticsHelper.LogAlbumOTALoadSuccess(url, (float)(Clock.RealTime - start));
            MessageBus.Annouce(new Message(MessageBusType.AlbumChanged));
        }
    }
}
