/*
 * Posts to the social network through SocialSdk: scores directly, invitations and links by a
 * dialog through Request and Feed, pictures through the PostPhoto routine. Callbacks that take a
 * bool receive the answer's IsSuccess. Only SubmitScore and Invite check the sign-in first; the
 * other methods send their call regardless.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

// What is posted in the player's name: scores, invitations, links and pictures.
public sealed partial class FacebookManager
{
    public void SubmitScore(int score, Action<bool>? callback)
    {
        // IsLogin also starts the client if needed. Without a sign-in the callback does not run,
        // so a caller must not wait for it.
        if (IsLogin())
            SocialSdk.Post("/me/scores", new() { ["score"] = EventText.Of(score) }, answer => callback?.Invoke(answer.IsSuccess));
    }

    public void RequestGetScore() => SocialSdk.Get($"/{Deployment.PackageName}/scores?fields=score,user.limit(50)", null);

    public void Invite(List<string> idList, Action<bool>? callback)
    {
        // An empty list or a missing sign-in ends here without calling back.
        if (idList.Count == 0 || !IsLogin()) return;
        Request(Localization.Get("311"), idList, "", "INVITE", "Starlume", answer => callback?.Invoke(answer.IsSuccess));
    }

    /// <summary>
    /// Unlike Invite, this passes the number of friends as the limit of recipients and hands the
    /// whole answer to the callback.
    /// </summary>
    public void SendInviteBeta(Action<SocialResult>? callback, List<string> friends) =>
        Request("Send Invite Beta", friends, EventText.Of(friends.Count), "invite Data", "invite friend", answer =>
        {
            LogV2.Log("SendInviteBeta" + answer.RawResult);
            callback?.Invoke(answer);
        });

    public void Share(string toId, string link, string linkName, string linkCaption, string linkDescription, string picture,
        Action<bool>? callback) =>
        Feed(toId, link, linkName, linkCaption, linkDescription, picture, answer => callback?.Invoke(answer.IsSuccess));

    /// <summary>The answer is only logged; the callback does not run.</summary>
    public void FeedShare(string url_link, string title, string caption, string description, string url_image,
        Action<SocialResult>? callback) =>
        Feed("", url_link, title, caption, description, url_image, static answer => LogV2.Log("FeedShare result:" + answer.RawResult));

    /// <summary>
    /// EncodePng is passed as a function and runs only after the delay, so the texture must stay
    /// alive and unchanged until then.
    /// </summary>
    public void ShareScreen(Texture texture, string message, Action<bool>? callback) =>
        StartRoutine(PostPhoto(0.05f, texture.EncodePng, message, callback));

    /// <summary>
    /// The screen is captured inside the routine, so the picture shows what is visible after the
    /// given seconds, not at the time of the call.
    /// </summary>
    public void ShareFeedWithScreenShot(string message, Action<bool>? callback, float time) =>
        StartRoutine(PostPhoto(time, static () => Renderer.CapturePng(), message, callback));

    /// <summary>Waits one second, whatever the time.</summary>
    public void ShareFeedWithScreenShot(string message, byte[] screenshot, Action<bool>? callback, float time) =>
        StartRoutine(PostPhoto(1, () => screenshot, message, callback));

    /// <summary>
    /// The ids are joined into one text: "12" and "34" are sent as "12,34".
    /// </summary>
    private static void Request(string message, List<string> to, string most, string data, string title, Action<SocialResult> onAnswer) =>
        SocialSdk.PostByDialog("me/apprequests",
            new() { ["message"] = message, ["to"] = string.Join(',', to), ["max_recipients"] = most, ["data"] = data, ["title"] = title },
            onAnswer);

    private static void Feed(string to, string link, string name, string caption, string text, string picture,
        Action<SocialResult> onAnswer) =>
        SocialSdk.PostByDialog("me/feed",
            new() { ["to"] = to, ["link"] = link, ["name"] = name, ["caption"] = caption, ["description"] = text, ["picture"] = picture },
            onAnswer);

    /// <summary>
    /// Takes the picture as a function, so that one routine serves an existing texture, a later
    /// capture and finished bytes. It is called once, after both waits.
    /// </summary>
    private static IEnumerator PostPhoto(float delay, Func<byte[]> png, string message, Action<bool>? callback)
    {
        yield return Wait.Seconds(delay);
        // Puts the capture after the frame's drawing; without this wait the screen could be read
        // half drawn.
        yield return Wait.EndOfFrame;
        var form = new MultipartFormDataContent
        {
            { new ByteArrayContent(png()), "image", "zelltone.png" },
            { new StringContent(message), "message" },
        };
        // The routine ends once the upload has been started, and the callback runs later, when the
        // answer comes.
        SocialSdk.Upload("me/photos", form, answer =>
        {
            LogV2.Log("Upload Photo Result:" + answer.RawResult);
            callback?.Invoke(answer.IsSuccess);
        });
    }
}
