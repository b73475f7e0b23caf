using Starlume.Engine;
using Zelltone.ZelPassport;
using Zelltone.ZelSDK;

namespace Starlume;

/// <summary>The game's facade over the social network: login, profiles and friends. ENABLE_FACEBOOK switches it on.</summary>
public sealed partial class FacebookManager : MonoSingleton<FacebookManager>
{
    private const string PublishPermission = "publish_actions";

    /// <summary>Runs when the client has started.</summary>
    public Action? onSuccedInitFB;

    private Action<CallbackFromFacebook>? callbackLogin;

    public static bool CanLogin => ConfigManager.Instance.configs.ENABLE_FACEBOOK;

    // From the profile answer; a logout leaves them.
    public bool IsUserInfoAvailable { get; private set; }
    public string? AvatarURL { get; private set; }
    public string? UserDisplayName { get; private set; }
    public string? UserEmail { get; private set; }
    public string? CoverURL { get; private set; }

    /// <summary>Empty until the profile has been fetched in this run.</summary>
    public string UserID => IsUserInfoAvailable ? SocialSdk.CurrentAccessToken?.user_id ?? "" : "";

    /// <summary>Maps an answer to its result code. An error counts before a cancellation, and that before an empty text.</summary>
    public static int CodeOf(SocialResult? answer, bool isPermission)
    {
        var (code, line) = answer switch
        {
            null when isPermission => (CallbackFromFacebook.NoPermissionAnswer, "#103 Null Response"),
            null => (CallbackFromFacebook.LoginFailed, "#101 Null Response"),
            { Error.Length: > 0 } when isPermission => (CallbackFromFacebook.PermissionFailed, "#104 Error Response: " + answer.Error),
            { Error.Length: > 0 } => (CallbackFromFacebook.LoginFailed, "#102 Error Response: " + answer.Error),
            { Cancelled: true } => (CallbackFromFacebook.Cancelled,
                (isPermission ? "" : "#100 ") + "Cancelled Response: " + answer.RawResult),
            { RawResult: "" } => (CallbackFromFacebook.Empty, "Empty Response"),
            _ => (CallbackFromFacebook.Success, null),
        };
        if (code == CallbackFromFacebook.PermissionFailed) LogV2.LogError(line!);
        else if (line != null) LogV2.Log(line);
        return code;
    }

    public void Init()
    {
        if (!CanLogin || SocialSdk.IsInitialized) return;
        SocialSdk.Init();
        onSuccedInitFB?.Invoke();
    }

    public bool IsLogin()
    {
        Init();
        return CanLogin && SocialSdk.IsLoggedIn;
    }

    public bool FBInitComplete() => SocialSdk.IsInitialized;

    /// <summary>Opens the sign-in dialog. Before the client has started, there is no answer.</summary>
    public void FBLogin(Action<CallbackFromFacebook>? callback)
    {
        callbackLogin = callback;
        if (!FBInitComplete()) return;
        SocialSdk.LogIn(["email", "public_profile", "user_friends"], answer =>
        {
            if (callbackLogin == null) return;
            var code = CodeOf(answer, isPermission: false);
            callbackLogin(new() { result_code = code, result = answer });
            if (code != CallbackFromFacebook.Success) return;
            AnalyticsHelper.LogNormalAnalytic("Guest_To_Fb_user");
            if (SocialSdk.CurrentAccessToken is { } token) ZelSDK.GetService<IZelPassport>()?.LoginWithFacebook(token.access_token);
        });
    }

    public void FBLogout() => SocialSdk.LogOut();

    /// <summary>Fetches the player's own profile. The callback runs only for an answer that is a JSON object.</summary>
    public void InitInformationFacebook(Action<SocialResult>? callback, Action? onFailed = null)
    {
        if (!CanLogin) return;
        SocialSdk.Get("/me?fields=id,name,email,first_name,middle_name,last_name", answer =>
        {
            if (answer.ReadMap() is not { } profile)
            {
                onFailed?.Invoke();
                return;
            }

            UserDisplayName = Take(UserDisplayName, "name");
            UserEmail = Take(UserEmail, "email");
            AvatarURL = Take(AvatarURL, "picture", "data", "url");
            CoverURL = Take(CoverURL, "cover", "source");
            if (IsUserInfoAvailable) MessageBus.Annouce(new Message(MessageBusType.FacebookUserDataReceived));
            callback?.Invoke(answer);

            string? Take(string? known, params string[] path)
            {
                object? value = profile;
                foreach (var key in path)
                    if (value is not Dictionary<string, object> map || !map.TryGetValue(key, out value)) return known;
                IsUserInfoAvailable = true;
                return value as string;
            }
        });
    }

    public void GetUserInfo(string? facebookId, Action<FBInfo?> callback)
    {
        if (string.IsNullOrEmpty(facebookId)) callback(null);
        else SocialSdk.Get($"/{Uri.EscapeDataString(facebookId)}?fields=id,name,email", answer => callback(answer.Read<FBInfo>()));
    }

    /// <summary>The callback runs unless the sign-in has ended, so also when the server is away.</summary>
    public void RefreshToken(Action? onStillSignedIn = null)
    {
        if (!IsLogin()) return;
        LogV2.LogWarning("before refresh:" + SocialSdk.CurrentAccessToken!.expires);
        SocialSdk.Refresh(() =>
        {
            if (SocialSdk.CurrentAccessToken is not { } token)
            {
                // The server has ended the sign-in: ids that came with the account go back, as when the player signs out.
                PlayerDataService.Instance.UnlinkFacebook();
                return;
            }

            LogV2.LogWarning("New Token Expire is:" + token.expires);
            LogV2.LogWarning("after refresh:" + token.expires);
            onStillSignedIn?.Invoke();
        });
    }

    public bool CheckHavePublishActionPermision()
    {
        if (SocialSdk.CurrentAccessToken?.permissions.Split(',').Contains(PublishPermission) == true) return true;
        LogV2.LogError("Don't have publish_actions permission");
        return false;
    }

    public void RequestPublishAction(Action<CallbackFromFacebook>? callback = null)
    {
        callbackLogin = callback ?? callbackLogin;
        SocialSdk.LogIn([PublishPermission], answer =>
            callbackLogin?.Invoke(new() { result_code = CodeOf(answer, isPermission: true), result = answer }));
    }

    /// <summary>Fetches the first hundred friends. After a failure the callback does not run.</summary>
    public void InitFriendFBList(Action<FBFriendQuery> callback) => SocialSdk.Get("me/friends?fields=id,name&limit=100", answer =>
    {
        if (!answer.IsSuccess)
        {
            LogV2.LogWarning("Get friend list is NULL or EMPTY");
        }
        else if (JsonMapper.General.TryRead<FBFriendQuery>(answer.RawResult, out var friends, out var error))
        {
            LogV2.Log("Friends:" + friends.data.Count);
            callback(friends);
        }
        else
        {
            LogV2.LogWarning("Exception query friend facebook:" + error);
        }
    });

    public void GetInvitatbleFriend(string afterToken, int limit, Action<SocialResult> callback)
    {
        if (IsLogin())
            SocialSdk.Get($"me/invitable_friends?fields=id,name,picture&limit={limit}&after={Uri.EscapeDataString(afterToken)}", callback);
    }
}
