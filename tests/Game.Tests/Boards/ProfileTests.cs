/*
 * Exercises the profile screens: changing the name and avatar, moving between panels, sharing and
 * the profile tab. Tests that save something start with StartRegistered, which waits until the
 * service knows the profile. Popups are partly driven through their own handlers instead of taps,
 * and Until then waits for them to close or show a message. Several checks restart the game or
 * reopen a popup to see what was really kept.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Ranking;

namespace Starlume.Game.Tests.Boards;

public sealed class ProfileTests
{
    private static PlayerDataModel Profile => RankingSamples.Profile;

    [Fact]
    public void A_name_changes_only_when_it_is_fit_and_the_service_takes_it()
    {
        using var game = StartRegistered();
        game.Tap("ProfileTab");
        game.Tap("EditName");
        var popup = GameDriver.Find<EditUserProfilePopUp>();
        var before = Profile.username;
        (string Name, string Reason)[] refused =
            [("", "Please enter"), ("ab cd", "Maximum"), ("seventeen_letters", "Maximum"), ("é", "Maximum"), ("big_shit", "1238")];
        // The entries fail for being empty, holding a space, having 17 characters, using a letter
        // outside plain ASCII, and containing a rude word. Just the start of the message's key is
        // compared.
        foreach (var (typed, reason) in refused)
        {
            Save(typed);
            Assert.StartsWith(reason, popup.message.Key);
        }

        // Five characters of permitted punctuation and letters plus ten more make 15, which fits
        // where 17 was too long.
        var name = "a.b_-" + TestAccounts.NewName()[..10];
        LocalServices.Fault = ServiceFault.Stopped;
        Save(name);
        // When the service cannot be reached, the popup stays open with its message and the old
        // name remains: the name must not change ahead of the service.
        Assert.Equal((true, "312", before), (popup.IsOpen, popup.message.Key, Profile.username));
        LocalServices.Fault = ServiceFault.None;
        Save(name);
        game.Settle();
        Assert.Equal((false, name), (popup.IsOpen, GameDriver.TextOf("Card/Username")));

        game.Tap("EditName");
        popup = GameDriver.Find<EditUserProfilePopUp>();
        // Answers whatever is sent with a conflict, whose body is a raw database message. The
        // player must get a readable sentence instead.
        WebCall.Transport = (_, _) => Task.FromResult(new HttpResponseMessage(System.Net.HttpStatusCode.Conflict)
        {
            Content = new StringContent("""{"message":"E11000 duplicate key"}"""),
        });
        Save("Taken");
        Assert.Equal("Username already exists", popup.message.Key);

        void Save(string typed)
        {
            // Ends as soon as the popup has closed or shows a message, so one helper serves both
            // accepted and refused names.
            popup.input.Text = typed;
            popup.OnSaveClicked();
            game.Until(() => !popup.IsOpen || popup.message.Node.Active, 600);
        }
    }

    /// <summary>
    /// Follows one special avatar from locked through unlocked and saved to a killed and restarted
    /// game, and finally checks that choosing another avatar in between does not lock it again.
    /// </summary>
    [Fact]
    public void A_special_avatar_needs_its_video_and_stays_unlocked()
    {
        using var game = StartRegistered();
        game.Open(Scenes.EditAvatarPopUp);
        var popup = GameDriver.Find<EditAvatarPopUp>();
        Assert.Equal(Profile.avatarId, popup.group.SelectedItem!.AvatarId);
        // Saves the unchanged choice first and then a locked one. The popup must stay usable
        // afterwards, with no loading shield left over it.
        popup.OnSaveClicked();
        game.Tap("avatar_8");
        popup.OnSaveClicked();
        Assert.False(SceneManager.Instance.GetIsLoadingShield());
        // Announces the unlocking directly, so no video has to be played.
        MessageBus.Annouce(new Message(MessageBusType.UnlockAvatar));
        game.Tap("Save");
        game.Until(() => !popup.IsOpen, 600);
        // Killing the game means that the avatar shown afterwards comes from what had already been
        // stored.
        game.Restart(kill: true);
        var card = Template.Find("Battle/Seat").Build(null).Need<PlayerItemView>();
        card.ShowFace("me", new() { sid = "me" });
        Assert.Same(BuiltIn.Load<Sprite>("avatar/avatar_8"), card.avatarSprite.Sprite);
        // A card that is kept follows a later choice.
        PlayerDataService.Instance.GetPlayerData().avatarId = "avatar_2";
        card.ShowFace("me", new() { sid = "me" });
        Assert.Same(BuiltIn.Load<Sprite>("avatar/avatar_2"), card.avatarSprite.Sprite);
        // Goes back to the special avatar, because the popup is expected to open with the
        // profile's current one selected.
        PlayerDataService.Instance.GetPlayerData().avatarId = "avatar_8";
        game.Open(Scenes.EditAvatarPopUp);
        var group = GameDriver.Find<AvatarSelectGroup>();
        // Single also proves that unlocking one special avatar left the others locked.
        Assert.Equal("avatar_8", Assert.Single(group._specialSet.Items, item => !item.IsLocked).AvatarId);
        Assert.Equal("avatar_8", group.SelectedItem!.AvatarId);
        Assert.All(group._specialSet.Items, item => Assert.True(BuiltIn.Has("avatar/" + item.AvatarId)));
    }

    /// <summary>
    /// Opened with true, the view starts in its settings. The first Back then leads to the profile
    /// instead of closing the popup.
    /// </summary>
    [Fact]
    public void The_view_leads_back_through_its_panels()
    {
        using var game = new GameDriver();
        Device.Opener = _ => true;
        game.Open(Scenes.UserProfilerPopup, true);
        var view = GameDriver.Find<ProfilerUserPopup>();
        Assert.Equal("setting", ScenePopupTracking.GetCurrentScenePopup());
        game.Press(Keys.Back);
        Assert.Equal("user_profile", ScenePopupTracking.GetCurrentScenePopup());
        Assert.True(view.vipPassTab.Active);
        MessageBus.Annouce(new Message(MessageBusType.ProfileLeaderboardOpen));
        game.Settle();
        // The leaderboard lies over the profile as a second overlay, so it takes two presses of
        // Back to leave both.
        Assert.Equal(("LeaderboardPopup", 2), (ViewFramework.CurrentPopup, Overlays.All.Count()));
        game.Press(Keys.Back);
        game.Press(Keys.Back);
        Assert.False(Overlays.Any || ConfigManager.Instance.IsOpenUserProfile);
    }

    [Fact]
    public void The_view_previews_a_share_and_releases_its_picture()
    {
        using var game = LocalServices.StartGame();
        game.Open(Scenes.UserProfilerPopup);
        var view = GameDriver.Find<ProfilerUserPopup>();
        BoardShare.Result(GameDriver.Song(101), 640, 2);
        game.Until(() => view.ShareCanvas.Node.Active, 39);
        // Holds on to the answer itself, so that its texture can still be checked after the view
        // has closed the preview.
        var answer = view.preview.r!;
        Assert.True(answer.texture.Alive());
        view.OnBtnShareFacebookClose();
        game.Settle();
        // Closing the preview must do three things: bring the leaderboard panel back, end the
        // share so that another can start, and release the texture.
        Assert.Equal((true, false, true), (view.LeaderboardCanvas.Node.Active, SocialPost.Instance.isProcessing, answer.texture == null));
    }

    [Theory]
    [InlineData("gr", true)]
    [InlineData("us", false)]
    public void The_tab_offers_privacy_options_by_country_and_welcomes_a_new_member(string country, bool isOffered)
    {
        using var game = new GameDriver();
        // The country has to be forced before the tab is opened, since the panel is then checked
        // as it first appears.
        Prefs.SetString("gm_tool_force_country", country);
        game.Tap("ProfileTab");
        game.Run(0.6);
        var panel = GameDriver.Find<UserProfileUGUI>();
        Assert.Equal(isOffered, panel.privacyButton.Node.Active);
        // Raises the click on the button itself instead of tapping it. The welcome must follow,
        // and the product can then no longer be bought.
        panel.products[0].buyBtn.Click.Raise();
        game.Until(() => panel.becomeVipPopup!.Node.Active);
        Assert.False(panel.products[0].buyBtn.Interactable);

        // The welcome does not wait for a player who has left it.
        game.Tap("HomeTab");
        game.Run(0.6);
        game.Tap("ProfileTab");
        Assert.True(panel.Node.ActiveInHierarchy && !panel.becomeVipPopup!.Node.Active);
    }

    private static GameDriver StartRegistered()
    {
        // The name and avatar tests change a profile on the service, so they may not begin until
        // it has been created there.
        var game = LocalServices.StartGame();
        TestAccounts.BePatient();
        game.Until(() => Profile.isCreated, 600);
        return game;
    }
}
