/*
 * Turns an answered platform sign-in into a stored identity and ties that to the player's profile.
 * OnLogin is the entry: it fills UserInfo, saves it, lets ProcessLoginWithApple pick the way to
 * link or log in, and then raises OnLoggedIn. Linking to a social account takes two backend calls,
 * which CheckAndLinkAccount chains: RequestCheckLinkedAccount looks for a rival link, and
 * RequestLinkApple stores the new one. UserInfo is the shared state and is sent as it stands, so
 * it must be filled before a link is requested.
 */
using Starlume.Engine;
using Zelltone.ZelPassport;
using Zelltone.ZelSDK;

namespace Starlume;

/// <summary>
/// Completes a sign-in with the platform's own account and links that to the social account. A desktop has no such service, so
/// nobody counts as signed in with it; only the testers' panel calls <see cref="OnLogin"/>.
/// </summary>
public sealed class SignInWithAppleHelper : MonoSingleton<SignInWithAppleHelper>
{
    public const string ACCOUNT_TYPE = "apple";
    /// <summary>
    /// The preference under this key holds the whole encrypted UserInfo record, not just the id.
    /// </summary>
    public const string APPLE_USER_ID_KEY = "apple_user_id";
    private const float LoginSeconds = 30;

    /// <summary>The platform's service, which tells the state of a user id; null where there is none.</summary>
    public Action<string, Action<AppleSignInAnswer>>? signInWithApple;

    /// <summary>
    /// Raised with true once an answer without an error has been taken in; a cloud login begun by
    /// it may still be running. The event is static, so a subscriber stays referenced until it
    /// removes itself.
    /// </summary>
    public static event Action<bool>? OnLoggedIn;

    /// <summary>
    /// Has no email and no token, so OnLogin keeps the email it had and passes an empty token on.
    /// </summary>
    public static AppleSignInAnswer TestInfo => new(UserCredentialState.Authorized, Device.Id, displayName: Device.Name);

    public UserCredentialState userCredentialState { get; private set; }
    /// <summary>
    /// One instance for the helper's lifetime. OnLogin changes it in place, so whoever holds it
    /// sees the new values.
    /// </summary>
    public AccountInfo UserInfo { get; } = new();
    public string UserId => UserInfo.account_id;

    private static PlayerDataService Player => PlayerDataService.Instance;

    public bool IsLoggedIn() => false;
    public bool IsAuthorized() => false;
    public bool IsLinked() => false;
    public bool IsActive() => false;
    public bool LinkApple() => false;

    /// <summary>
    /// Builds the text from the lines that have a value. A social name "Ann" without email and a
    /// platform name "Bo" give the sentence, then "Facebook: Ann", "- linked -" and "Apple: Bo".
    /// Without social lines an empty line replaces the divider, and without a platform name the
    /// platform's email is left out too.
    /// </summary>
    public static string WarningText(FBInfo? social, AccountInfo apple)
    {
        var socialLines = Line("Facebook", social?.name) + Line("Email", social?.email);
        var appleLines = apple.name.Length == 0 ? ""
            : (socialLines.Length > 0 ? "\n- linked -" : "\n") + Line("Apple", apple.name) + Line("Email", apple.email);
        return "This account already linked with another account!" + socialLines + appleLines;

        static string Line(string label, string? value) => string.IsNullOrEmpty(value) ? "" : $"\n{label}: {value}";
    }

    public void OnLogin(AppleSignInAnswer answer)
    {
        // A failed answer leaves UserInfo, the stored record and the credential state untouched,
        // and listeners hear nothing.
        if (answer.error != null)
        {
            LogV2.Log("Errors occurred: " + answer.error);
            return;
        }

        userCredentialState = UserCredentialState.Authorized;
        UserInfo.account_id = answer.userId;
        UserInfo.type = ACCOUNT_TYPE;
        // An empty name or email in the answer leaves the value that UserInfo already has.
        if (answer.displayName.Length > 0) UserInfo.name = answer.displayName;
        if (answer.email.Length > 0) UserInfo.email = answer.email;
        Prefs.SetString(APPLE_USER_ID_KEY, Encryption.Encrypt(JsonMapper.General.Write(UserInfo), GameConsts.SecretKey));
        Prefs.Save();
        ProcessLoginWithApple(UserInfo);
        OnLoggedIn?.Invoke(true);
        ZelSDK.GetService<IZelPassport>()?.LoginWithApple(answer.idToken);
        LogV2.Log("[Apple] User credential state is: " + userCredentialState);
    }

    /// <summary>
    /// Has three outcomes: a link the profile already knows is just logged as a success; a
    /// signed-in social account gets the link through the backend; a profile without a social id
    /// adopts the platform's id and logs in to the cloud.
    /// </summary>
    public void ProcessLoginWithApple(AccountInfo info)
    {
        var profile = Player.GetPlayerData();
        if (profile.CheckLinkAccount(ACCOUNT_TYPE, info.account_id))
        {
            LogSuccess();
            return;
        }

        // Nobody waits for this result, hence no callback; the outcome shows in the
        // LinkAccountChanged message and the log.
        if (Player.IsLoginedFacebook()) CheckAndLinkAccount(null);
        // A profile that has a social id keeps it, since the lines below would overwrite it with
        // the platform's id.
        if (profile.facebook_id.Length > 0) return;
        profile.FacebookId = info.account_id;
        // The device's name stands in when the platform gave none, but the link stored below keeps
        // the empty name.
        profile.FacebookName = info.name.Length > 0 ? info.name : Device.Name;
        profile.Email = info.email;
        profile.LinkAccountIfNeed(ACCOUNT_TYPE, info.account_id, info.name, info.email);
        Player.Save();
        LoginParseWithApple(isDone =>
        {
            if (!isDone)
            {
                SocialSignIn.ShowFailure(Localization.Get("402"));
                return;
            }

            LogSuccess();
            SocialSignIn.OnLoggedInToCloud();
        });

        static void LogSuccess() => AnalyticsHelper.LogNormalAnalytic("Apple_login_successful");
    }

    public void LoginParseWithApple(Action<bool> callback) => new CloudLogin(callback) { IsApple = true, Timeout = LoginSeconds }.Start();

    /// <summary>
    /// Calls back with true only after the backend has stored the link. No social sign-in, a failed
    /// check or a rival link gives false. LinkAccountChanged goes out in every case, before the
    /// callback and before the link itself is stored.
    /// </summary>
    public void CheckAndLinkAccount(Action<bool>? callback)
    {
        if (!Player.IsLoginedFacebook())
        {
            MessageBus.Annouce(new Message(MessageBusType.LinkAccountChanged));
            callback?.Invoke(false);
            return;
        }

        RequestCheckLinkedAccount(Player.GetPlayerData().facebook_id, "", ACCOUNT_TYPE, (isFree, other) =>
        {
            MessageBus.Annouce(new Message(MessageBusType.LinkAccountChanged));
            if (isFree)
            {
                RequestLinkApple(callback);
                return;
            }

            // With no rival to name, as when the device is offline, the player gets no warning and
            // the callback just receives false. Otherwise the rival's social name is fetched
            // first, because the link holds only its id.
            if (other != null) FacebookManager.Instance.GetUserInfo(other.facebook_id, social => Warn(social, other));
            callback?.Invoke(false);
            GlobalService.Instance.LoadingScreen(false);
        });
    }

    /// <summary>Calls back with whether the accounts may be linked and, if another link stands in the way, that link.</summary>
    public void RequestCheckLinkedAccount(string facebookId, string accountId, string accountType, Action<bool, AccountInfo?> callback)
    {
        if (!Device.IsOnline)
        {
            callback(false, null);
            return;
        }

        Dictionary<string, object?> body =
            new() { ["facebook_id"] = facebookId, ["account_id"] = accountId, ["account_type"] = accountType };
        CloudBackend.Call<LinkAccountResult>("CheckLinkedAccount2", body, answer =>
        {
            if (answer.code != 0) LogV2.Log("[Apple] Link account error: " + answer.error);
            // A link is a rival if it has the platform's type and belongs to a different social
            // id. For a player with id "7", a link to "7" is ignored and one to "9" is returned.
            // The id and the sign-in are read when the answer arrives, so signing out meanwhile
            // leaves no rival.
            var other = answer.result?.data?.Find(link =>
                link.type == ACCOUNT_TYPE && link.facebook_id != Player.GetPlayerData().facebook_id && Player.IsLoginedFacebook());
            // Finding no rival is not enough: a failed call also gives false, so a link is not
            // stored on an unchecked account.
            callback(answer.code == 0 && other == null, other);
        });
    }

    /// <summary>Calls back with whether the backend has stored the link.</summary>
    public void RequestLinkApple(Action<bool>? callback)
    {
        if (!Player.IsLoginedFacebook())
        {
            callback?.Invoke(false);
            return;
        }

        // The account record travels as JSON text inside the body, not as a nested object.
        CloudBackend.Call<object>("LinkAccount", new()
        {
            ["facebook_id"] = Player.GetPlayerData().facebook_id,
            ["account_info"] = JsonMapper.General.Write(UserInfo),
            ["account_type"] = "facebook",
        }, answer =>
        {
            LogV2.Log(answer.code == 0 ? "[Apple] Link account success!" : "[Apple] Link account error: " + answer.error);
            callback?.Invoke(answer.code == 0);
        });
    }

    /// <summary>
    /// Does nothing without a user id or without a platform service. A state other than Authorized
    /// is recorded and logged, while UserInfo and the stored record stay as they are.
    /// </summary>
    public void CheckCredentialState()
    {
        if (UserId.Length == 0) return;
        signInWithApple?.Invoke(UserId, answer =>
        {
            userCredentialState = answer.credentialState;
            LogV2.Log("[Apple] User credential state is: " + userCredentialState);
            if (userCredentialState != UserCredentialState.Authorized) LogV2.Log("[Apple] The user has signed out");
            if (answer.error != null) LogV2.Log("Errors occurred: " + answer.error);
        });
    }

    private static void Warn(FBInfo? social, AccountInfo apple) => SceneManager.Instance.OpenPopup(Scenes.MessagePopup,
        new MessagePopupData { type = MessagePopupType.Ok, title = "WARNING", content = WarningText(social, apple) });
}
