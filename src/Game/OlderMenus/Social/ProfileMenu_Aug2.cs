/*
 * Folds the player's profile open and shut and shows one of three contents in it: the sign-in, a
 * waiting sign or the card. The state lives in hideProfile, which is set before Fold and Announce
 * because both read it. Fold hides arrows and content, scales the background and the avatar, and
 * leaves it to Onfinish to bring back what suits the new state. Messages about the sign-in change
 * the content at any time, but ShowContent keeps a folded menu empty.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The profile menu of the social page's variant <see cref="ABSceneThemesAug2.Op4"/>, which folds open. The panels around it make
/// room when it announces <see cref="MessageBusType.OnMoveMenu"/>.
/// </summary>
public sealed class ProfileMenu_Aug2 : Component
{
    private const float FoldSeconds = 0.25f;
    private const float SmallAvatar = 0.6f;

    /// <summary>These grow when the menu opens.</summary>
    public Node tweenBG = null!;
    public Node tweenAvatar = null!;

    public Node showArrowObj = null!;
    public Node hideArrowObj = null!;
    public Node loginObj = null!;
    public Node profilerObj = null!;
    public Node loadingObj = null!;
    public ProfilerControl_Aug2 profiler = null!;
    public AvatarDowloader avatar = null!;

    /// <summary>The menu is folded.</summary>
    public bool hideProfile { get; private set; } = true;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.FinishSyncLevelRanking, OnLoggedInServer);
        this.Listen(MessageBusType.FailSyncLevelRanking, OnLoggedInServer);
        this.Listen(MessageBusType.FacebookLoginFailed, OnFBLoginFailed);
        this.Listen(MessageBusType.LoginParseFailed, OnFBLoginFailed);
        // A panel whose node has just come back may have missed the last announcement, so the
        // state is repeated on request without changing it.
        this.Listen(MessageBusType.CanMoveMenu, Announce);
        hideProfile = true;
        // Every enabling starts folded and without visible movement; the announcement then brings
        // the panels around it into line.
        Fold(seconds: 0);
        Announce();
    }

    [Bindable]
    public void ProfileTap()
    {
        hideProfile = !hideProfile;
        Fold(FoldSeconds);
        Announce();
    }

    [Bindable] public void HideArrowTap() => OnSetFirst(needSet: true);

    /// <param name="needSet">The menu shall be folded.</param>
    public void OnSetFirst(bool needSet)
    {
        // ProfileTap only toggles, so it is called just when the state differs. Asking a folded
        // menu to fold does nothing.
        if (needSet != hideProfile) ProfileTap();
    }

    [Bindable]
    public void OnLogInFacebookTap()
    {
        GlobalService.Instance.LoginFacebook();
        ShowContent(loadingObj);
    }

    public void OnFBLoginFailed() => ShowContent(loginObj);

    /// <summary>
    /// Also serves a failed ranking sync, since the player is signed in even then. Card and picture
    /// are loaded while the menu is folded too, though ShowContent keeps them hidden.
    /// </summary>
    public void OnLoggedInServer()
    {
        ShowContent(profilerObj);
        profiler.LoadInfo();
        avatar.DowloadAvatar();
    }

    /// <summary>
    /// The message carries true for folded, which MoveObject takes as the order to return its panel
    /// to its usual place.
    /// </summary>
    private void Announce() => MessageBus.Annouce(new Message(MessageBusType.OnMoveMenu, hideProfile));

    private void Fold(float seconds)
    {
        foreach (var arrow in new[] { showArrowObj, hideArrowObj }) arrow.Active = false;
        ShowContent(null);
        // A tap during the movement starts the opposite one, so the running tweens must end first
        // or both would drive the same scale.
        Tween.Kill(tweenAvatar);
        Tween.Kill(tweenBG);
        tweenAvatar.ScaleTo(hideProfile ? SmallAvatar : 1, seconds);
        // Only the height folds, from 1 to 0; the width stays 1. The end of this tween, not the
        // avatar's, brings arrow and content back.
        tweenBG.ScaleTo(new Vector2(1, hideProfile ? 0 : 1), seconds).OnDone(Onfinish);
    }

    private void Onfinish()
    {
        showArrowObj.Active = hideProfile;
        hideArrowObj.Active = !hideProfile;
        if (SocialSdk.IsLoggedIn) OnLoggedInServer();
        else ShowContent(loginObj);
    }

    /// <summary>A folded menu has no content.</summary>
    private void ShowContent(Node? shown)
    {
        // Null matches none of the three, so it clears the menu.
        foreach (var content in new[] { loginObj, profilerObj, loadingObj }) content.Active = content == shown && !hideProfile;
    }
}
