/*
 * Lets testers move the content service to another server, turn the approval catalogue on or off
 * and set the content ids of the audio and the chart. A server switch goes to the SDK and ends in
 * a toast, whether it succeeds, fails or has no address. The approval switch works through
 * QVNHelper's pref and caches instead.
 */
using Music.QVN;
using Starlume.Engine;
using Zelltone.Playlist.UI;
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows for the content service: its server, the approval catalogue and the contents inside a slot.</summary>
internal sealed class GMContent : IGMRows
{
    private static QVNHelper Content => QVNHelper.Instance;

    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(Services, "Use the staging catalogue", () => SwitchServer("staging", QVNConstant.API_BASE_URL_STAGING)),
        new GMCall(Services, "Use the production catalogue", () => SwitchServer("production", QVNConstant.API_BASE_URL)),
        new GMSwitch(Services, "Approval catalogue (restart)", () => Content.gmApprovalProcess, SetApproval),
        new GMField(Services, "Content id of the audio", () => Content.CurrentBGMContentId, id => Content.CurrentBGMContentId = id.Trim()),
        new GMField(Services, "Content id of the chart", () => Content.CurrentLevelDataContentId,
            id => Content.CurrentLevelDataContentId = id.Trim()),
    ];

    private static void SwitchServer(string name, string url)
    {
        // The SDK would take an empty address for production.
        if (url.Length == 0)
        {
            Report($"No {name} server is configured");
            return;
        }

        // The access key in use is passed on, so only the address changes. Genre data goes only
        // after success; a failed switch keeps it.
        QVNSDK.Instance.SubmitSwitching(url, QVNSDK.Instance.AccessKey, Report, () =>
        {
            GenreController.ClearGenreData();
            Report("Signed in to " + name);
        });
    }

    /// <summary>
    /// The pref lets QVNHelper.OnCreate pick the catalogue's access key at the next start. Clearing
    /// comes before the refresh, which loads the search caches again.
    /// </summary>
    private static void SetApproval(bool isOn)
    {
        Prefs.SetInt(QVNHelper.ApprovalKey, isOn ? 1 : 0);
        Content.gmApprovalProcess = isOn;
        Content.ClearQvnState();
        Content.RefreshQvn(null, null);
    }

    private static void Report(string text) => ToastMessage.Instance.ShowText(text);
}
