/*
 * Drives the passport client, the service registry and the social features against local services,
 * and checks what callers and the server end up with. Two tests run a bare Headless host and start
 * the SDK themselves, while the others take a whole game from LocalServices.StartGame. Answers
 * arrive through callbacks or background work, so a test starts a call, steps the host or game
 * with Until, and asserts after that. The using declarations end the host or game even when an
 * assertion fails.
 */
using Starlume.Engine;
using Zelltone.ZelPassport;
using Zelltone.ZelSDK;

namespace Starlume.Game.Tests.Accounts;

public sealed class IdentityTests
{
    [Fact]
    public void The_identity_is_asked_for_once_and_survives_a_failed_call()
    {
        using var host = new Headless();
        LocalServices.Connect();
        var client = Start();
        List<string> announced = [];
        client.OnChanged += announced.Add;
        host.Until(() => client.IsInitialized && client.COUNTRY != null);
        Assert.Equal(Device.Id, client.ZEL_DEVICE_ID);
        client.LoginWithGoogle("token");
        host.Until(() => !Background.IsBusy);
        LocalServices.Fault = ServiceFault.Garbled;
        client.LogOut();
        host.Until(() => !Background.IsBusy);
        // Two more steps after the background work has ended leave room for a late second
        // announcement, which would make the list longer than the single id expected below.
        host.Step(2);
        Assert.Equal([client.ZEL_ID!], announced);

        host.Restart();
        var wallClock = Clock.WallClock;
        // The former delegate is kept in a local, because a lambda that read Clock.WallClock
        // itself would call itself without end.
        Clock.WallClock = () => wallClock().AddHours(1);
        var log = EventLog.Listen();
        client = Start();
        host.Step(3);
        Assert.Equal(announced[0], client.ZEL_ID);
        // The second word of a log line is the event name. The one start after the restart may log
        // one app_close followed by one app_open, and nothing else.
        Assert.Equal(["app_close", "app_open"],
            log.Lines.Where(line => line.StartsWith("EventGateway: ")).Select(line => line.Split(' ')[1]));

        static IZelPassport Start()
        {
            ZelSDK.AutoStart();
            var client = ZelSDK.GetService<IZelPassport>()!;
            client.Init();
            return client;
        }
    }

    [Fact]
    public void The_registry_skips_what_is_off_or_missing_and_reports_a_bad_catalogue()
    {
        using var host = new Headless();
        ZelSDK.AutoStart();
        var sdk = ZelSDK.Instance!;
        ZelSDK.AutoStart();
        List<string?> errors = [];
        ZelSDK.OnInitComplete += errors.Add;
        // The first item has no isEnable and the second names a missing service, yet this call
        // reports a null error. The broken text in the next call does report one, and the registry
        // still holds two services afterwards.
        sdk.Init("""{"items":[{"name":"Sdk/ZelPassport"},{"name":"none","isEnable":true}]}""");
        sdk.Init("[{");
        Assert.Equal((sdk, 2), (ZelSDK.Instance, sdk.services.Count));
        Assert.Equal([false, true], errors.Select(error => error != null));
        Assert.Equal("""{"items":[1,2]}""", JsonHelper.ToJson(JsonHelper.FromJsonToArray<int>("[1,2]")));

        LocalServices.Connect();
        ResponseData? reply = null;
        sdk.StartRoutine(WebRequestHelper.Post(Deployment.Passport + "nothing", "{}", answer => reply = answer));
        host.Until(() => reply != null);
        Assert.Equal((null, 404), (reply!.data, reply.error!.statusCode));
    }

    [Fact]
    public void The_social_network_answers_friends_posts_and_links()
    {
        using var game = LocalServices.StartGame();
        var social = FacebookManager.Instance;
        var isCalledBack = false;
        GlobalService.Instance.LoginFacebook(() => isCalledBack = true);
        game.Tap("SignInDialog/close");
        Assert.Equal((true, -1), (isCalledBack, GlobalService.Instance.GetProgressLoginFB()));
        game.Tap("ok");
        Assert.Equal(-101, FacebookManager.CodeOf(new SocialResult("", "error", Cancelled: true), isPermission: false));

        var friend = LocalServices.Server.Accounts.Create(new(Guid.NewGuid().ToString()), TestAccounts.NewName(),
            TestAccounts.Passphrase).AccountId;
        var id = TestAccounts.SignIn(game);
        List<object?> answers = [];
        // One boolean covers both rules: the friend is in the list and the player is not.
        social.InitFriendFBList(
            friends => answers.Add(friends.data.Exists(other => other.id == friend) && !friends.data.Exists(other => other.id == id)));
        social.GetUserInfo(friend, info => answers.Add(info?.id == friend));
        social.SubmitScore(900, isDone => answers.Add(isDone));
        social.ShareScreen(new Texture(2, 2), "Look", isDone => answers.Add(isDone));
        social.Invite([friend], isDone => answers.Add(isDone));
        game.Tap("MessagePopup/yes");
        // The five calls above add one answer each, so the count shows that the last has come,
        // whatever their order.
        game.Until(() => answers.Count == 5);
        Assert.All(answers, answer => Assert.Equal(true, answer));

        var platform = SignInWithAppleHelper.Instance;
        // The game is signed in already, so this login ends in a row of account_links for the
        // current account.
        platform.OnLogin(new(UserCredentialState.Authorized, "u" + id, "ada@example.org", "Ada"));
        game.Until(
            () => LocalServices.Server.Store.Query($"SELECT 1 FROM account_links WHERE account = {id} AND other_id = {"u" + id}",
                _ => 1).Count == 1);
        Assert.DoesNotContain(game.Host.Log, line => line.Contains("ada@example.org"));
        Assert.Equal("This account already linked with another account!\nFacebook: Bob\n- linked -\nApple: Ada",
            SignInWithAppleHelper.WarningText(new FBInfo { name = "Bob" }, new AccountInfo { name = "Ada" }));
    }

    [Fact]
    public void The_platforms_account_takes_a_free_profile_and_logs_in()
    {
        using var game = LocalServices.StartGame();
        TestAccounts.BePatient();
        var id = Guid.NewGuid().ToString();
        // This credential carries no name, so the profile is stored with Device.Name, under
        // "profile:" plus the credential's user id.
        SignInWithAppleHelper.Instance.OnLogin(new(UserCredentialState.Authorized, id));
        game.Until(() => GlobalService.Instance.isReadySync);
        Assert.Equal(Device.Name, TestAccounts.Stored("profile:" + id).facebook_name);
    }
}
