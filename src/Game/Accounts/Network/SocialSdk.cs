using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The client of our social network, which is the shared server: its dialogs, its graph and the stored sign-in. The game reaches
/// it through <see cref="FacebookManager"/>. Every request is answered once, on the main thread.
/// </summary>
public static class SocialSdk
{
    private const string SessionPref = "social_session_";
    private const string Dialog = "SignInDialog";

    /// <summary>"host:port" of the server that friends share; null for the game's own. Each server has its own sign-in.</summary>
    public static string? SharedServer { get; set; }

    /// <summary>The server inside the game has only this player.</summary>
    public static bool HasOthers => SharedServer != null;

    public static bool IsInitialized { get; private set; }
    public static SocialAccessToken? CurrentAccessToken { get; private set; }
    public static bool IsLoggedIn => CurrentAccessToken != null;

    /// <summary>For the preferences that each server has of its own.</summary>
    internal static string ServerName => (SharedServer ?? "home").ToLowerInvariant();

    private static string SessionKey => SessionPref + ServerName;

    public static void Init()
    {
        IsInitialized = true;
        if (!Prefs.Has(SessionKey)) return;
        var stored = Encryption.Decrypt(Prefs.GetString(SessionKey), GameConsts.SecretKey);
        CurrentAccessToken = new SocialResult(stored).Read<SocialAccessToken>();
    }

    /// <summary>
    /// A player's picture. It changes with the avatar, so load it with <see cref="ResourceLoaderManager.DownloadSprite"/>.
    /// </summary>
    public static string PictureUrl(string id) => $"{Deployment.Social}{Uri.EscapeDataString(id)}/picture?type=normal";

    /// <summary>Opens the sign-in dialog, unless the player is signed in and only grants more permissions.</summary>
    public static void LogIn(string[] permissions, Action<SocialResult> onAnswer)
    {
        if (CurrentAccessToken is { } token)
        {
            Confirm(onAnswer, () =>
            {
                token.permissions = string.Join(',', token.permissions.Split(',').Union(permissions));
                Store(token);
                onAnswer(Granted(token));
            });
        }
        else if (ViewFramework.CurrentPopup != Dialog)
        {
            ViewFramework.OpenPopup(Dialog, new SignInRequest(permissions, onAnswer));
        }
    }

    /// <summary>Checks name and passphrase, or creates the account. The answer holds a token or the server's reason for refusing.</summary>
    public static void Authenticate(string name, string passphrase, bool isNew, Action<SocialAccessToken?, string?> onAnswer) =>
        Post(isNew ? "register" : "login", new() { ["name"] = name, ["passphrase"] = passphrase },
            result => onAnswer(TokenIn(result), result.Error));

    /// <summary>Makes the token the current sign-in.</summary>
    public static SocialResult Accept(SocialAccessToken token, string[] permissions)
    {
        token.permissions = string.Join(',', permissions);
        Store(token);
        return Granted(token);
    }

    public static void LogOut()
    {
        if (CurrentAccessToken is not { } token) return;
        End(token);
        Store(null);
        MessageBus.Annouce(new Message(MessageBusType.LogedOutServer));
    }

    /// <summary>Tells the server that a sign-in has ended.</summary>
    public static void End(SocialAccessToken token) => Post("logout", new() { ["token"] = token.access_token }, null);

    /// <summary>Extends the sign-in. It ends only if the server says that it has ended, not when the server is away.</summary>
    public static void Refresh(Action onDone)
    {
        if (CurrentAccessToken is not { } token) return;
        Post("refresh", new() { ["token"] = token.access_token }, result =>
        {
            if (token != CurrentAccessToken) return;
            if (TokenIn(result) is { } renewed) Accept(renewed, token.permissions.Split(','));
            else if (result.Error == "signed_out") LogOut();
            onDone();
        });
    }

    public static void Get(string path, Action<SocialResult>? onAnswer) =>
        Send(WebCall.Get(Deployment.Social + path.TrimStart('/')), onAnswer);

    public static void Post(string path, Dictionary<string, string> form, Action<SocialResult>? onAnswer) =>
        Send(WebCall.PostForm(Deployment.Social + path.TrimStart('/'), form), onAnswer);

    public static void Upload(string path, HttpContent content, Action<SocialResult>? onAnswer)
    {
        var call = WebCall.Send(HttpMethod.Post, Deployment.Social + path.TrimStart('/'), "");
        call.Content = content;
        Send(call, onAnswer);
    }

    /// <summary>Posts in the player's name, after asking the player.</summary>
    public static void PostByDialog(string path, Dictionary<string, string> form, Action<SocialResult> onAnswer) =>
        Confirm(onAnswer, () => Post(path, form, onAnswer));

    private static void Confirm(Action<SocialResult> onAnswer, Action onYes)
    {
        var isConfirmed = false;
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
        {
            title = Localization.Get("325"),
            content = Localization.Get("account.may_post"),
            OnYes = () => isConfirmed = true,
            OnHideComplete = () =>
            {
                if (isConfirmed) onYes();
                else onAnswer(new SocialResult(Cancelled: true));
            },
        });
    }

    /// <summary>Without the token, since callers log answers.</summary>
    private static SocialResult Granted(SocialAccessToken token) => new(JsonMapper.General.Write(
        new SocialAccessToken { user_id = token.user_id, expires = token.expires, permissions = token.permissions }));

    private static SocialAccessToken? TokenIn(SocialResult result) =>
        result.Read<SocialAccessToken>() is { user_id.Length: > 0, access_token.Length: > 0 } token ? token : null;

    private static void Store(SocialAccessToken? token)
    {
        CurrentAccessToken = token;
        if (token == null) Prefs.Delete(SessionKey);
        else Prefs.SetString(SessionKey, Encryption.Encrypt(JsonMapper.General.Write(token), GameConsts.SecretKey));
        Prefs.Save();
    }

    private static void Send(WebCall request, Action<SocialResult>? onAnswer) => CloudBackend.Send(request, call =>
    {
        var result = new SocialResult(call.Text);
        if (call.Error != null)
            result = result with { Error = result.Read<CloudResultData<object>>()?.error is { Length: > 0 } reason ? reason : call.Error };
        onAnswer?.Invoke(result);
    });
}
