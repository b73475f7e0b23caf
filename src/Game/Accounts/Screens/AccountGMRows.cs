/*
 * Lists buttons that start sign-in, backup and popup code directly, so testers reach states that
 * are hard to produce in play. The rows act on the real services and the current profile; just the
 * conflict popups get a made-up handle.
 */
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows for the sign-in and the cloud backup.</summary>
internal sealed class AccountGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(Services, "Sign in", () => GlobalService.Instance.LoginFacebook()),
        new GMCall(Services, "Sign out", SocialSignIn.Cancel),
        new GMCall(Services, "Sign in with the platform's account",
            () => SignInWithAppleHelper.Instance.OnLogin(SignInWithAppleHelper.TestInfo)),
        new GMCall(Services, "Allow uploads", () => GlobalService.Instance.ReadyForSync(true)),
        new GMCall(Services, "Upload the profile", () => GlobalService.Instance.UploadDataToParse()),
        new GMCall(Services, "Fetch the friends' records", () => LevelRankingService.Instance.SyncNewFromServer(null)),
        GMScreen.Popup(Scenes.NewConflictDataPopup, SampleConflict),
        new GMCall(Screens, nameof(ConflictDataPopUp), () => SceneManager.Instance.OpenPopup(Scenes.ConflictDataPopUp, SampleConflict())),
        new GMCall(Screens, nameof(LinkAccountPopup), () => ViewFramework.OpenPopup(nameof(LinkAccountPopup))),
    ];

    /// <summary>
    /// Passes the device's own profile off as the server's copy, with a callback that ignores the
    /// choice, so neither button replaces any data.
    /// </summary>
    private static ConflictDataHandle SampleConflict() => new(PlayerDataService.Instance.GetPlayerData(), static _ => { });
}
