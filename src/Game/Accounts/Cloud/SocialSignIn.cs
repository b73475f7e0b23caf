using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The steps of a sign-in: the social network's login, the player's name, then the cloud login.</summary>
public static class SocialSignIn
{
    private const int Running = 1;
    private const int Succeeded = 2;
    private const int Failed = -1;

    /// <summary>A player who returns with more songs than this is not asked for a rating again.</summary>
    private const int SongsBeforeRating = 4;

    /// <summary>Opens the preference with the last account of this device on a server.</summary>
    private const string OwnerPref = "progress_owner_";

    private static GlobalService Session => GlobalService.Instance;
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static string OwnerKey => OwnerPref + SocialSdk.ServerName;

    /// <summary>A start-up step. A player who is still signed in is logged in to the cloud again; nothing waits for it.</summary>
    public static void Resume()
    {
        if (!FacebookManager.Instance.IsLogin()) return;
        if (Player.GetPlayerData().facebook_id != SocialSdk.CurrentAccessToken!.user_id)
        {
            // The game ended in the middle of a sign-in, or the profile is another one.
            Session.LogoutFacebook();
            return;
        }

        Session.loginProgress = Succeeded;
        FacebookManager.Instance.InitInformationFacebook(null);
        // Also while the server is away, since it may come back: it refuses an upload that would replace another device's copy.
        Session.ReadyForSync(false);
        // After the refresh: a server that has lost the account would take the login for that of a new player.
        FacebookManager.Instance.RefreshToken(new CloudLogin(OnResumed) { IsUnasked = true }.Start);

        static void OnResumed(bool isDone)
        {
            if (isDone) OnLoggedInToCloud();
            // Nobody else would ask, and the boards would wait for the friends for ever.
            else if (!LevelRankingService.Instance.usingLocalData) LevelRankingService.Instance.SyncNewFromServer();
        }
    }

    /// <summary>Nobody has signed in on this device before.</summary>
    public static bool IsProgressOfGuest => Prefs.GetString(OwnerKey).Length == 0;

    /// <summary>This device's progress belongs to someone else who was signed in before. A guest's belongs to whoever signs in.</summary>
    public static bool IsProgressOfOther(string account) => Prefs.GetString(OwnerKey) is { Length: > 0 } owner && owner != account;

    /// <summary>Signs out and takes the account's name from the profile. The progress stays.</summary>
    public static void Cancel()
    {
        Session.LogoutFacebook();
        Player.UnlinkFacebook();
    }

    public static void ShowFailure(string message)
    {
        AnalyticsHelper.LogFBLoginFailed();
        Session.LoadingScreen(false);
        SceneManager.Instance.ShowMessage(message);
    }

    internal static void Start(Action? onAnswer)
    {
        if (FacebookManager.Instance.IsLogin()) return;
        Session.loginProgress = Running;
        Session.callbackWithFBLogin = onAnswer;
        if (FacebookManager.CanLogin) FacebookManager.Instance.FBLogin(OnAnswer);
        // The client would never answer, and the asking screens wait for one.
        else OnAnswer(new() { result_code = CallbackFromFacebook.LoginFailed });
    }

    internal static void OnAnswer(CallbackFromFacebook answer)
    {
        if (answer.result_code == CallbackFromFacebook.Success)
        {
            // Not earlier: the overlay would cover the sign-in dialog.
            Session.LoadingScreen(true);
            Session.loginProgress = Succeeded;
            FacebookManager.Instance.InitInformationFacebook(result => Link(result.ReadMap()!), GiveUp);
            AnalyticsHelper.LogNormalAnalytic("FB login");
            AnalyticsHelper.LogAFAnalyticNotDic("Facebook_login");
            AnalyticsHelper.LogFBLoginSuccess();
        }
        else
        {
            GiveUp();
        }

        Session.callbackWithFBLogin?.Invoke();
    }

    internal static void Link(Dictionary<string, object> socialProfile)
    {
        Player.LinkFacebook(socialProfile);
        MessageBus.Annouce(new Message(MessageBusType.FinishGetInfoFacebook));
        MyFireBaseAnalytic.Instance.SegmentUserType();
        Session.ProcessLoginAsFacebookUser(isDone =>
        {
            if (!isDone)
            {
                GiveUp();
                return;
            }

            OnLoggedInToCloud();
            ToastMessage.Instance.ShowText(Localization.Get("account.signed_in", Player.GetPlayerData().facebook_name));
            Tournament.Check(showsWait: true);
        }, needTimeout: true);
    }

    internal static void OnLoggedInToCloud()
    {
        var account = Player.GetPlayerData().facebook_id;
        var isProgressOfOther = IsProgressOfOther(account);
        if (isProgressOfOther) ChallengeScores.Forget();
        Prefs.SetString(OwnerKey, account);
        // A guest's lists lack the player's place.
        CloudFunctionCache.Clear();
        MessageBus.Annouce(new Message(MessageBusType.LogedintoServer));
        LevelRankingService.Instance.SyncNewFromServer(null);
        UserProfileServices.Instance.ShareNameWithAccount(isProgressOfOther);
        Session.ReadyForSync(false);
        DoNotShowRating();
    }

    internal static void DoNotShowRating()
    {
        if (Player.GetPlayerData().PlayerSongCount <= SongsBeforeRating) return;
        Prefs.SetString(GameConsts.RatingKey, "CLOSED");
        Prefs.Save();
    }

    /// <summary>At whatever step it failed, the player is signed out, or could not try again, and waiting screens are told.</summary>
    private static void GiveUp()
    {
        if (FacebookManager.Instance.IsLogin()) Cancel();
        MessageBus.Annouce(new Message(MessageBusType.FacebookLoginFailed));
        ShowFailure(Localization.Get("402"));
        Session.loginProgress = Failed;
    }
}
