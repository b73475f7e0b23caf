using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Shares a result or a place on a board: has the share service draw it, and hands the picture to a preview. One share runs at a
/// time, until a message ends it or its preview closes.
/// </summary>
public sealed class SocialPost : MonoSingleton<SocialPost>
{
    /// <summary>Text keys of the messages that end a share.</summary>
    public const string NothingToShare = "404";
    public const string NotShared = "405";
    public const string Shared = "406";

    private const float TimeLimit = 40;
    private const int Retries = 2;
    private const float RetrySeconds = 3;

    /// <summary>The start of each <see cref="TYPESCENESHARE"/>'s events.</summary>
    private static readonly string[] EventNames =
    [
        "Result", "FriendLeaderboard", "GlobalLeaderboard", "FriendsongLeaderboard", "GlobalsongLeaderboard", "Online", "RankUp",
        "Challenge",
    ];

    /// <summary>Changes whenever a share starts or ends, so that what arrives late is recognised.</summary>
    private int _serial;

    private bool _showsLoading;

    public bool isProcessing { get; private set; }
    public TYPESCENESHARE fromScene { get; private set; }

    /// <summary>The address of the picture that is being fetched.</summary>
    public string url { get; private set; } = "";

    private static bool HasOwnPreview => ConfigManager.Instance.IsOpenUserProfile;

    /// <summary>Other players' names are shortened on a picture that leaves the game.</summary>
    public static string ParseNameUserToShare(string? name)
    {
        var letters = new StringInfo(name ?? "");
        var count = letters.LengthInTextElements;
        return (count == 0 ? "" : letters.SubstringByTextElements(0, count < 6 ? 1 : 5)) + "...";
    }

    public static string ParseDatatoJson(ShareDataRepones obj)
    {
        var json = "";
        FileUtilities.JsonSerialize(obj, ref json);
        return json;
    }

    /// <summary>Null when the text is not an answer with a picture on the web.</summary>
    public static IResultShareRequest? DeserializeShare(string json)
    {
        LogV2.Log(json);
        if (!JsonMapper.General.TryRead<IResultShareRequest>(json, out var answer, out var error))
        {
            LogV2.Log("DeserializeShare error: " + error);
            return null;
        }

        // The downloader also reads local files.
        return Uri.TryCreate(answer.image, UriKind.Absolute, out var image) && image.Scheme is "http" or "https" ? answer : null;
    }

    /// <summary>Shares the request, or tells the player why not: there is no connection, or no request.</summary>
    public void Share(ShareDataRepones? request)
    {
        if (!Device.IsOnline) EndWith(NotShared);
        else if (request == null) EndWith(NothingToShare);
        else ShareScreenshot(request);
    }

    public void ShareScreenshot(ShareDataRepones dataShare)
    {
        if (isProcessing) return;
        EventCallShare(Enum.Parse<TYPESCENESHARE>(dataShare.typeScene ?? ""), shared: false);
        isProcessing = true;
        var serial = ++_serial;
        _showsLoading = true;
        SceneManager.Instance.SetLoadingVisible(true, TimeLimit, () =>
        {
            if (serial != _serial || !_showsLoading) return;
            _showsLoading = false;
            EndWith(NothingToShare);
        });
        var json = ParseDatatoJson(dataShare);
        LogV2.Log(json);
        if (json.Length == 0) EndWith(NothingToShare);
        else StartRoutine(Request(json, serial));
    }

    public void GetImageInServer(IResultShareRequest r)
    {
        url = r.image;
        ResourceLoaderManager.Instance.DownLoadTexture(r.image, texture =>
        {
            if (!IsAwaited())
            {
                ResourceLoaderManager.Instance.RemoveTexture(r.image);
                return;
            }

            HideLoading();
            r.texture = texture;
            if (HasOwnPreview) MessageBus.Annouce(new Message(MessageBusType.CallUserProfileShareFacebook, r));
            else SceneManager.Instance.OpenPopup(Scenes.ShowImageShare, r);
        }, () =>
        {
            if (IsAwaited()) EndWith(NotShared);
        }, needRetry: true, Retries, RetrySeconds);

        bool IsAwaited() => isProcessing && url == r.image;
    }

    /// <summary>Call it while the answer still holds its picture.</summary>
    public void FBShare(IResultShareRequest r) => ShareDialog.Open(r, ResultShare);

    public void ResultShare(ShareOutcome result)
    {
        if (!string.IsNullOrEmpty(result.Error))
        {
            LogV2.LogError($"{Localization.Get(NotShared)} {result.Error}");
            EndWith(NotShared);
        }
        else if (!string.IsNullOrEmpty(result.PostId) || !result.Cancelled)
        {
            EventCallShare(fromScene, shared: true);
            EndWith(Shared);
        }
        else
        {
            EndProgress();
        }
    }

    /// <summary>Ends the share with the message of a text key, whose button closes it.</summary>
    public void EndWith(string key) => ShowpopUpResultShare(Localization.Get(key), HasOwnPreview ? null : SceneManager.Instance.CloseScene);

    public void ShowpopUpResultShare(string title, Action? ac)
    {
        EndProgress();
        if (HasOwnPreview)
            SceneManager.Instance.OpenPopup(Scenes.MessagePopup,
                new MessagePopupData { type = MessagePopupType.Confirm, content = title, OnConfirm = ac });
        else SceneManager.Instance.OpenPopup(Scenes.MessageInviteFriends, new MessageBoxDataModel(title, ac));
    }

    public void EndProgress()
    {
        HideLoading();
        isProcessing = false;
        url = "";
        _serial++;
    }

    /// <summary>What every preview does when it closes.</summary>
    public void Release(IResultShareRequest r)
    {
        ResourceLoaderManager.Instance.RemoveTexture(r.image);
        r.texture = null;
        EndProgress();
    }

    public void EventCallShare(TYPESCENESHARE from, bool shared)
    {
        if (!shared) fromScene = from;
        var name = EventNames[(int)from] + (shared ? "_share_Shared" : "_share_Click");
        AnalyticsHelper.LogNormalAnalytic(name);
        LogV2.Log(name);
    }

    private IEnumerator Request(string json, int serial)
    {
        yield return Wait.EndOfFrame;
        using var call = WebCall.PostForm(ConfigManager.Instance.configsFrb.newShareUrl, [new("data", json)]);
        // A guest has no account from which the service could take the picture.
        call.Headers["X-Avatar"] = Uri.EscapeDataString(PlayerDataService.Instance.GetPlayerData().avatarId);
        call.TimeLimit = TimeLimit;
        yield return call.Start();
        if (serial != _serial) yield break;
        if (call.Error == null && DeserializeShare(call.Text) is { } answer) GetImageInServer(answer);
        else EndWith(NothingToShare);
    }

    private void HideLoading()
    {
        if (_showsLoading) SceneManager.Instance.SetLoadingVisible(false);
        _showsLoading = false;
    }
}
