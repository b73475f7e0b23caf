/*
 * Small independent parts of the social page: a sign-in block with its waiting sign, the player's
 * picture, two plain shortcuts and a switch that ties a node to a variant. They share no state
 * with each other and rely on the global services and on messages.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Calls to sign in, and waits.</summary>
public sealed class LogInControllFacebook : Component
{
    public Node iconRuby = null!;
    public Node loadingAnm = null!;
    public Node btnObj = null!;

    /// <summary>
    /// A node may be disabled in the middle of a sign-in, so each enabling starts again with the
    /// button instead of the waiting sign.
    /// </summary>
    public override void OnEnable()
    {
        this.Listen(MessageBusType.FacebookLoginFailed, ResetUI);
        this.Listen(MessageBusType.LoginParseFailed, ResetUI);
        ResetUI();
    }

    public void ResetUI()
    {
        loadingAnm.Active = false;
        btnObj.Active = true;
        iconRuby.Active = true;
    }

    [Bindable]
    public void LoginFacebook()
    {
        // The button gives way to the waiting sign, which prevents a second tap. Either failure
        // message brings the button back through ResetUI.
        loadingAnm.Active = true;
        btnObj.Active = false;
        GlobalService.Instance.LoginFacebook();
    }

    [Bindable] public void ButtonTap() => GoToFanPage();
    [Bindable] public void GoToFanPage() => GlobalLeaderBoard_UI.OpenFanPage();
}

/// <summary>Shows the player's picture from the social network.</summary>
public sealed class AvatarDowloader : Component
{
    public UiImage avatar = null!;

    public override void OnEnable() => DowloadAvatar();

    /// <summary>
    /// Runs on each enabling, and again when the profile menu learns of a sign-in, since the id may
    /// have been empty before. An empty id starts no download and leaves the picture alone. The
    /// download can outlast this node, hence the check in the callback that the image is still
    /// alive.
    /// </summary>
    public void DowloadAvatar()
    {
        var id = PlayerDataService.Instance.GetPlayerData().facebook_id;
        if (id.Length > 0)
            ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(id), picture => avatar.IfAlive()?.Sprite = picture);
    }
}

/// <summary>The social page's ways to the settings and to the sign-in.</summary>
public sealed class BtnController : Component
{
    [Bindable] public void LogInFacebook() => GlobalService.Instance.LoginFacebook();
    [Bindable] public void GotoSetting() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, MergeSceneType.SETTING);
}

/// <summary>Shows its node in one variant of the page only.</summary>
public sealed class ShowHideForThemes : Component
{
    public ABSceneThemesAug2 themesShow;

    /// <summary>
    /// Decided once on creation; a variant that changes later does not show or hide the node.
    /// </summary>
    public override void OnCreate() => Node.Active = MergeScene_Aug2_Op_3_4.Variant == themesShow;
}
