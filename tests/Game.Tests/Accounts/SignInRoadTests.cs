/*
 * Takes the sign-in through its side roads and compares what the player sees with the profile in
 * memory and the rows on the server. Most of the tests start a game joined to local services, act
 * through taps or direct calls, step the game until the answer has come, and then query the
 * server's store. TestAccounts supplies fresh names, since the server is shared between tests, and
 * lifts the time limits that simulated time would otherwise overrun. The last test needs no game
 * and sends the SDK's web requests from a bare host.
 */
using System.Text;
using Starlume.Engine;
using Zelltone.ZelPassport;
using Zelltone.ZelSDK;

namespace Starlume.Game.Tests.Accounts;

/// <summary>The rarer ways through the sign-in: prompts, guests, links, posts and the SDK's requests.</summary>
public sealed class SignInRoadTests
{
    /// <summary>
    /// Asks the service again at each use, so it also gives the current profile after a game has
    /// been restarted, where a kept reference could be out of date.
    /// </summary>
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    [Fact]
    public void The_prompts_lead_to_the_dialog_and_offline_to_a_notice()
    {
        using var game = LocalServices.StartGame();
        game.Open(Scenes.LoginMessagePopup);
        // Being offline has to be set before the tap, as the same button leads to a notice here
        // and to the sign-in dialog once the device is online again.
        Device.IsForcedOffline = true;
        game.Tap("LoginMessagePopup/SignIn");
        game.Tap("MessageInviteFriends/yes");
        game.Settle();
        Assert.True(GameDriver.IsAtHome);

        Device.IsForcedOffline = false;
        game.Tap("LoginMessagePopup/SignIn");
        game.Tap("SignInDialog/close");
        game.Tap("ok");
        ViewFramework.OpenPopup(nameof(LinkAccountPopup));
        game.Tap("LinkAccountPopup/social");
        game.Settle();
        // What is typed after choosing a tab must not get lost.
        game.Tap("account.new");
        Assert.True(GameDriver.Find<SignInDialog>().playerName.IsFocused);

        // The button group is built from its template on a node of its own, so its waiting time
        // can be checked without a scene around it.
        var buttons = Template.TryFind("Accounts/SignInButton")!.Build<SignInButtonGroup>(new Node("Host"));
        buttons.OnSignInFBClick();
        buttons.OnAppPause(false);
        // The click sets isLoggingIn, and coming back to the app without an answer ends it only
        // after a while: it still holds after 2.5 seconds and is gone after 3.5.
        game.Run(2.5);
        Assert.True(buttons.isLoggingIn);
        game.Run(1);
        Assert.False(buttons.isLoggingIn);
    }

    [Fact]
    public void A_sign_in_that_is_switched_off_keeps_no_board_waiting()
    {
        using var game = new GameDriver();
        // The switch is turned off before the board opens. The board must then offer its login
        // again after the notice instead of showing the loading sign for an answer that won't
        // come.
        ConfigManager.Instance.configs!.ENABLE_FACEBOOK = false;
        game.Open(Scenes.LevelRanking, GameDriver.Song(104));
        var board = GameDriver.Find<SongLevelRanking>();
        board.TabFriend();
        board.LoginFacebook();
        game.Tap("ok");
        Assert.Equal((true, false), (board.loginObj.Active, board.loadingObj.Active));
    }

    [Fact]
    public void A_player_has_one_name_in_the_profile_on_the_boards_and_among_friends()
    {
        using var game = LocalServices.StartGame();
        var (account, chosen) = (TestAccounts.NewName(), TestAccounts.NewName());
        var profile = PlayerDataService.Instance.GetPlayerData();
        // The profile has to exist before the sign-in starts, since the account's name is to
        // replace the one it was created with.
        game.Until(() => profile.isCreated);
        var id = TestAccounts.SignIn(game, account);
        game.Until(() => profile.username == account);
        Assert.Equal((account, account), Stored());

        game.Open(Scenes.EditUserProfilePopUp);
        GameDriver.Find<EditUserProfilePopUp>().input.Text = chosen;
        GameDriver.Find<EditUserProfilePopUp>().OnSaveClicked();
        game.Until(() => profile.username == chosen);
        // Nothing waits between the change of username and these queries, so both tables must hold
        // the new name by the time the profile shows it.
        Assert.Equal((chosen, chosen, chosen), (profile.facebook_name, Stored().Friends, Stored().Boards));

        (string Friends, string Boards) Stored() => (
            LocalServices.Server.Store.Query($"SELECT name FROM accounts WHERE id = {id}", row => row.GetString(0))[0],
            LocalServices.Server.Store.Query($"SELECT name FROM board_users WHERE id = {UserProfileServices.Instance.FirebaseId}",
                row => row.GetString(0))[0]);
    }

    [Fact]
    public void Friends_see_the_name_that_a_player_chose_before_signing_in()
    {
        using var game = LocalServices.StartGame();
        var chosen = TestAccounts.NewName();
        game.Until(() => Profile.isCreated);
        // The name is chosen first, and SignIn then creates the account under another generated
        // name. The chosen one has to win, both in the profile and in the public record.
        Profile.Username = chosen;
        var id = TestAccounts.SignIn(game);
        game.Until(() => Profile.facebook_name == chosen);
        // The list pattern is false while the query returns no row, so the wait goes on where an
        // index would throw.
        game.Until(() => LocalServices.Server.Store.Query(
            $"SELECT record ->> 'name' FROM public_records WHERE account = {id}", row => row.GetString(0)) is [var seen] && seen == chosen);
    }

    [Fact]
    public void A_guest_gets_a_copy_of_its_own()
    {
        using var game = LocalServices.StartGame();
        TestAccounts.BePatient();
        Profile.Coin = 7;
        CloudLoginResult? reply = null;
        GlobalService.Instance.LoginAsQuest(answer => reply = answer);
        game.Until(() => reply != null);
        var stored = TestAccounts.Stored("guest:" + Profile.device_id);
        // The coins show that the guest's copy was filled from this device, and the equal
        // index_update shows that both sides agree on its version.
        Assert.Equal((7, stored.index_update), (stored.coin, Profile.index_update));
    }

    [Fact]
    public void A_link_to_another_account_is_refused_and_posts_need_a_yes()
    {
        using var game = LocalServices.StartGame();
        var name = "<b>" + TestAccounts.NewName();
        var other = LocalServices.Server.Accounts.Create(new(Guid.NewGuid().ToString()), name, TestAccounts.Passphrase).AccountId;
        var id = TestAccounts.SignIn(game);
        List<bool> answers = [];
        // Only the link check gets a made-up reply, which names the other account as the one
        // linked. For other paths the function returns null, and the server answers as usual.
        LocalServices.Override = path => !path.EndsWith("CheckLinkedAccount2") ? null
            : Encoding.UTF8.GetBytes($$$"""{"result":{"result_code":1,"data":[{"type":"apple","facebook_id":"{{{other}}}"}]}}""");
        SignInWithAppleHelper.Instance.CheckAndLinkAccount(answers.Add);
        game.Until(() => ViewFramework.CurrentPopup == nameof(MessagePopup));
        // The other player's name begins with a tag, so the label that shows it must have markup
        // off, or the name could change how the message looks.
        Assert.False(GameDriver.Find<MessagePopup>().Node.AllInChildren<UiText>().Single(label => label.Text.EndsWith(name)).HasMarkup);
        game.Tap("ok");

        foreach (var button in new[] { "no", "yes" })
        {
            // The count is taken before the request, so the wait ends with this round's answer and
            // the next tap can't meet the popup of the round before.
            var count = answers.Count;
            FacebookManager.Instance.Share("", "https://example.org", "", "", "", "", answers.Add);
            game.Tap("MessagePopup/" + button);
            game.Until(() => answers.Count > count);
        }

        FacebookManager.Instance.RequestPublishAction(answer => answers.Add(answer.result_code == CallbackFromFacebook.Success));
        game.Tap("MessagePopup/yes");
        game.Until(() => answers.Count == 4);
        // In order: the refused link, the post declined with "no", the post confirmed with "yes",
        // and the permission to publish. The declined post leaves no row, so the store holds one.
        Assert.Equal([false, false, true, true], answers);
        Assert.True(FacebookManager.Instance.CheckHavePublishActionPermision());
        Assert.Single(LocalServices.Server.Store.Query($"SELECT 1 FROM posts WHERE account = {id}", _ => 1));
    }

    [Fact]
    public void A_sign_in_that_the_server_has_forgotten_ends_without_a_cloud_login()
    {
        using var game = LocalServices.StartGame();
        var id = TestAccounts.SignIn(game);
        (Profile.Coin, Profile.appsflyer_id) = (7, "of the account's first device");
        // The account and its session vanish behind the game's back, so the client finds out only
        // when it starts again with the sign-in it has kept.
        LocalServices.Server.Store.Execute($"DELETE FROM accounts WHERE id = {id}");
        LocalServices.Server.Store.Execute($"DELETE FROM sessions WHERE account = {id}");
        game.Restart(until: () =>
        {
            // The restart loads the configuration anew, with its time limits. They are lifted at
            // each check from the moment it exists, as it may be replaced once more.
            if (ConfigManager.Instance.configsFrb != null) TestAccounts.BePatient();
            return GameDriver.IsAtHome && !FacebookManager.Instance.IsLogin() && !Background.IsBusy;
        });
        // The coins earned while signed in stay, but the id from the account's first device gives
        // way to the one of this device.
        Assert.Equal((7, AttributionSdk.Id), (Profile.Coin, Profile.appsflyer_id));
        Assert.DoesNotContain(LocalServices.Requests, path => path.EndsWith("functions/Login"));
    }

    [Fact]
    public void Closing_the_dialog_ends_a_sign_in_that_is_under_way()
    {
        using var game = LocalServices.StartGame();
        var name = TestAccounts.NewName();
        TestAccounts.Submit(game, name, isNew: true);
        // Submit returns without waiting for an answer, so the dialog closes while the request is
        // still under way.
        GameDriver.Find<SignInDialog>().Close();
        game.Until(() => LocalServices.Requests.Any(path => path.EndsWith("social/logout")) && !Background.IsBusy);
        // Closing doesn't undo the creation: the account remains on the server, while the logout
        // has removed its session.
        Assert.Single(LocalServices.Server.Store.Query($"SELECT 1 FROM accounts WHERE name = {name}", _ => 1));
        Assert.Empty(LocalServices.Server.Store.Query(
            $"SELECT 1 FROM sessions JOIN accounts ON accounts.id = sessions.account WHERE name = {name}", _ => 1));
    }

    [Fact]
    public void The_sdk_fetches_texts_and_pictures_and_reports_the_first_open_once()
    {
        using var host = new Headless();
        LocalServices.Connect();
        ZelSDK.AutoStart();
        var id = LocalServices.Server.Accounts.Create(new(Guid.NewGuid().ToString()), TestAccounts.NewName(),
            TestAccounts.Passphrase).AccountId;
        Assert.Contains("country", (string)Ask(done => WebRequestHelper.Get(Deployment.GeoIp, "t", done)).data!);
        Assert.IsType<Texture>(Ask(done => WebRequestHelper.DownloadImage(SocialSdk.PictureUrl(id), done)).data);
        Assert.Equal(405, Ask(done => WebRequestHelper.Put(Deployment.GeoIp, "t", "{}", done)).error!.statusCode);

        var log = EventLog.Listen();
        ZelPassportEvent.FirstOpenEvent();
        // The second call must add no line, which is why the log is expected to hold a single one.
        ZelPassportEvent.FirstOpenEvent();
        Assert.Equal("EventGateway: first_time_open with 3 values", Assert.Single(log.Lines));

        // Turns a request with a callback into a plain call: it starts the routine and steps the
        // host until the reply is there. A reply that carries an error, such as the 405 above, is
        // returned like any other.
        ResponseData Ask(Func<Action<ResponseData>, System.Collections.IEnumerator> request)
        {
            ResponseData? reply = null;
            ZelSDK.Instance!.StartRoutine(request(answer => reply = answer));
            host.Until(() => reply != null);
            return reply!;
        }
    }
}
