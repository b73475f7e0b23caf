/*
 * Decides from the advertising attribution whether a player gets the kpop song lists. LoadUAConfig
 * fills a map from advertisement ids to list types, and IsKpopCreative looks the player's id up in
 * it. The lookup does not wait, so both the map and the attribution should have had their chance
 * before the song steps ask; until then it answers with the kpop default.
 */
using System.Collections;
using Starlume.Engine;
using Zelltone.Tindra;

namespace Starlume;

/// <summary>Tells from the advertisement that a player came through which song lists they get.</summary>
public static class UserAcquisition
{
    private const string LocalName = "ua_config";
    private const string ReleaseUrl = Deployment.ContentHost + "rallio/ovk-global/manual_content/kpop_sl3/ua_config.txt";
    private const string DevUrl = Deployment.ContentHost + "sheets/ua_config.txt?output=tsv";
    private const double LongestWait = 10; // seconds

    /// <summary>Downloads the table at every start. A failure leaves the map as it is.</summary>
    public static IEnumerator LoadUAConfig(IStartChain chain)
    {
        LogV2.Log("UAConfig starting...");
        var answer = new ConfigCallBack();
        var url = GameSettingInitial.Instance.bDevMode ? DevUrl : ReleaseUrl;
        // Install is passed as the judge of the text, so a good download is already in the map
        // when this line ends.
        yield return TableDownload.DownloadGameConfig(chain, given => answer = given, false, LocalName, url, Install);
        // A local answer has not been installed yet. If it cannot be, the copy is deleted so that
        // it is not read again.
        if (!answer.result) LogV2.Log("GameInitializer => UAConfig load failed");
        else if (answer.isLocal && !Install(answer.data)) TableCache.Delete(LocalName);
    }

    /// <summary>Waits for the attribution's answer, without which the song lists cannot be chosen.</summary>
    public static IEnumerator WaitForAppsflyerCreativeThenLoadTutorialSongs()
    {
        LogV2.Log("GameInitializer => WaitForAppsflyerCreative starting...");
        var attribution = AppsFlyerHelper.Instance;
        var latest = Clock.Time + LongestWait;
        while (attribution.Status.Length == 0 && Clock.Time < latest) yield return null;
        LogV2.Log("GameInitializer => WaitForAppsflyerCreative " + (attribution.Status.Length == 0 ? "timed out." : "successful loaded."));
    }

    public static bool IsKpopCreative()
    {
        var attribution = AppsFlyerHelper.Instance;
        if (attribution.Status.Equals("organic", StringComparison.OrdinalIgnoreCase))
        {
            LogV2.Log("GameInitializer => IsKpopCreative: Organic user");
            return true;
        }

        // The ad set is looked up only when there is no ad id. If "77" is mapped to "KPOP" the
        // answer is true, as case is ignored; an id the map lacks gives false, and no id at all
        // gives true.
        var id = attribution.AdId.Length > 0 ? attribution.AdId : attribution.AdSetId;
        var lists = ConfigManager.Instance.UAConfig;
        if (id.Length > 0) return "kpop".Equals(lists.GetValueOrDefault(id), StringComparison.OrdinalIgnoreCase);
        LogV2.Log($"GameInitializer => AdId: {id}, UAConfig: {string.Join(", ", lists)}");
        return true;
    }

    private static bool Install(string text)
    {
        if (!TableCheck.IsWhole(LocalName, text)) return false;
        try
        {
            // The parser makes a row of the empty line after a final line break.
            var lists = TSVParser.Parse<UAConfig>(text.TrimEnd('\r', '\n')).ToDictionary(row => row.AdId!, row => row.SongListType ?? "");
            // A row without an id or a repeated id makes ToDictionary throw before this line, so
            // the old map survives. A table without rows also leaves it, but counts as installed.
            if (lists.Count > 0) ConfigManager.Instance.UAConfig = lists;
            foreach (var (id, list) in lists) LogV2.Log($"GameInitializer => key: {id} value: {list}");
            LogV2.Log("GameInitializer => UAConfig loaded");
            return true;
        }
        catch (Exception exception)
        {
            LogV2.LogError("GameInitializer => Error loading UAConfig: " + exception.Message);
            return false;
        }
    }
}
