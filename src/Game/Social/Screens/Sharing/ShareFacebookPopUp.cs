/*
 * Shows a screenshot, takes a comment and follows the post through messages. OnSet decodes the
 * picture and starts Reveal, which uncovers it after a delay. OnPost stores the comment or starts
 * a login, whose success message calls OnPost again. Progress messages go to ShowStatus, and a
 * completion message also closes the popup through CloseAfter.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The older popup for posting a screenshot with a comment. It receives the PNG's bytes, and shows how a post goes.</summary>
public sealed class ShareFacebookPopUp : SSController
{
    private const float DelaySeconds = 1.5f;
    private const float CloseSeconds = 1;

    public UiInput comment = null!;
    public UiImage screenshot = null!;
    public Node delayPanel = null!;
    public Node screenshotPanel = null!;
    public Node discardPanel = null!;
    public PictureView avatar = null!;
    public UiText status = null!;
    public Node postButton = null!;

    private Texture? _picture;

    /// <summary>The comment at the last press of the post button. Posting is left to whoever opened the popup.</summary>
    public string Comment { get; private set; } = "";

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.LogedintoServer, OnPost);
        // A failed login is announced as a completed post, so the listener for completion below
        // shows the text and closes the popup.
        this.Listen(MessageBusType.FacebookLoginFailed, static () =>
            MessageBus.Annouce(new Message(MessageBusType.CompletedPostStatusShareFacebook, Localization.Get("306"))));
        this.Listen(MessageBusType.PostingToFacebook, () => ShowStatus(Localization.Get("309")));
        this.Listen(MessageBusType.CompletedPostStatusShareFacebook, (Message message) =>
        {
            if (message.data is string text) StartRoutine(CloseAfter(text));
        });
        // The field is read when the popup is disabled, not now, so a picture that OnSet decodes
        // later is destroyed too.
        UntilDisabled(() => _picture.IfAlive()?.Destroy());
    }

    public override void OnSet(object? data)
    {
        if (data is not byte[] png) return;
        _picture = Texture.Decode(png);
        // Bytes that cannot be decoded leave the image empty, and the popup still opens for a
        // comment.
        screenshot.Sprite = _picture.Alive() ? new Sprite(_picture) : null;
        discardPanel.Active = false;
        avatar.Show(Avatar.AccountPicture);
        status.Node.Active = false;
        postButton.Active = true;
        StartRoutine(Reveal());
    }

    public override void OnKeyBack()
    {
        if (IsManagerFree && !SceneManager.Instance.GetIsLoadingShield()) OnBackground();
    }

    [Bindable]
    public void OnPost()
    {
        // Without a login the comment is not stored yet; the call after LogedintoServer reads the
        // input as it is then.
        if (SocialSdk.IsLoggedIn) Comment = comment.Text;
        else GlobalService.Instance.LoginFacebook();
    }

    [Bindable]
    public void OnBackground() => discardPanel.Active = true;

    [Bindable]
    public void OnKeep() => discardPanel.Active = false;

    [Bindable]
    public void OnDiscard() => OnClose();

    private IEnumerator Reveal()
    {
        delayPanel.Active = true;
        screenshotPanel.Active = false;
        yield return Wait.Seconds(DelaySeconds);
        delayPanel.Active = false;
        screenshotPanel.Active = true;
    }

    private IEnumerator CloseAfter(string text)
    {
        ShowStatus(text);
        yield return Wait.Seconds(CloseSeconds);
        OnClose();
    }

    private void ShowStatus(string text)
    {
        status.Text = text;
        status.Node.Active = true;
        // Hidden so that no second press can follow while a post runs or the popup closes; OnSet
        // shows it again.
        postButton.Active = false;
    }
}
