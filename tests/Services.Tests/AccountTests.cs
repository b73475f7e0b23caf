/*
 * Tests accounts, sessions, stored profiles and limits against a server that each test starts for
 * itself. Requests go over HTTP through two helpers: Form posts to the social paths and Call to
 * the backend functions, with Post beneath it when only the status matters. The tests also reach
 * into the server's store, owners and limits to see what a reply does not show. Time passes only
 * as far as a test moves the clock, and a device is one HttpClient whose header carries its token.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.Services.Tests;

public class AccountTests
{
    [Fact]
    public async Task Names_and_passphrases_are_checked_and_guessing_is_slowed()
    {
        await using var test = await TestServer.Start();
        var ada = await test.SignUp("Ada");
        // The order matters, because the failures add up. Bob's failed login and Ada's 19 make 20,
        // after which even the right passphrase is turned away. Names are compared without regard
        // to case, outer spaces or letter width, so " ADA " and the wide form are taken, while an
        // invisible character or a single letter makes a bad name.
        var device = test.NewDevice();
        (string Path, string Name, string Passphrase, string Reason)[] refused =
        [
            ("register", " ADA ", "another phrase", "name_taken"), ("register", "Ａda", "another phrase", "name_taken"),
            ("register", "Ada\u200b", "another phrase", "bad_name"), ("register", "A", "another phrase", "bad_name"),
            ("register", "Bob", "short", "bad_passphrase"), ("login", "Bob", TestServer.Passphrase, "wrong_passphrase"),
            .. Enumerable.Repeat(("login", "Ada", "' OR 1=1 --", "wrong_passphrase"), 19),
            ("login", "Ada", TestServer.Passphrase, "too_many_attempts"),
        ];
        foreach (var (path, name, passphrase, reason) in refused)
            Assert.Equal(reason, (await Form(device, path, ("name", name), ("passphrase", passphrase))).Text("error"));

        // Ada herself comes from elsewhere.
        Assert.Equal("",
            (await Form(test.NewDevice("127.0.0.2"), "login", ("name", "ada"), ("passphrase", TestServer.Passphrase))).Text("error"));
        // Setting the clock back by ten days must not prolong the wait: 61 seconds later the login
        // works again.
        test.Clock.Jump(TimeSpan.FromDays(-10));
        test.Clock.Now += TimeSpan.FromSeconds(61);
        Assert.Equal(ada.Id, (await test.SignUp("ada", "login")).Id);
        // The column must not hold the passphrase as it was typed.
        Assert.DoesNotContain(TestServer.Passphrase,
            test.Server.Store.Query($"SELECT passphrase FROM accounts", row => row.GetString(0))[0]);
    }

    [Fact]
    public async Task Friends_are_the_other_players_and_only_the_signed_in_see_them()
    {
        await using var test = await TestServer.Start();
        var (ada, bob) = (await test.SignUp("Ada"), await test.SignUp("<b>Bob"));
        // Ada is missing from her own list, and Bob's name comes back with its markup unchanged.
        Assert.Equal([(bob.Id, "<b>Bob")],
            (await ada.Device.GetFromJsonAsync<JsonObject>("social/me/friends?limit=100"))!["data"]!.AsArray()
            .Select(friend => (friend!.AsObject().Text("id"), friend.AsObject().Text("name"))));
        Assert.Equal("image/jpeg", (await ada.Device.GetAsync($"social/{bob.Id}/picture")).Content.Headers.ContentType!.MediaType);
        // These devices do send a token, but no account is signed in with it, so the answer is
        // Forbidden.
        foreach (var path in new[] { "me", bob.Id, "me/friends", "game/scores" })
            Assert.Equal(HttpStatusCode.Forbidden, (await test.NewDevice().GetAsync("social/" + path)).StatusCode);
    }

    [Fact]
    public async Task A_profile_is_closed_to_missing_wrong_foreign_and_ended_tokens()
    {
        await using var test = await TestServer.Start();
        // Ada is signed in on two devices, so that ending the session of one can be told apart
        // from ending the other.
        var (ada, bob, left) = (await test.SignUp("Ada"), await test.SignUp("Bob"), await test.SignUp("Ada", "login"));
        var index = IndexOf(await Call(ada.Device, "Login", ada.Id, 1, coins: 7));
        await Form(left.Device, "logout", ("token", left.Token));
        // A session token counts only together with the device that it was given to. Bob can
        // neither end Ada's session with it nor can a new device refresh it, and her own device
        // still works further down.
        await Form(bob.Device, "logout", ("token", ada.Token));
        Assert.Equal("signed_out", (await Form(test.NewDevice(), "refresh", ("token", ada.Token))).Text("error"));
        var tokenless = test.NewDevice();
        // Without the header there is no caller at all, which gives Unauthorized; a known caller
        // without the right to this profile gets Forbidden.
        tokenless.DefaultRequestHeaders.Clear();
        foreach (var function in new[] { "Login", "UpdateUserData" })
        {
            Assert.Equal(HttpStatusCode.Unauthorized, (await Post(tokenless, function, ada.Id, index, 0)).StatusCode);
            // The three are a device that nobody has signed in on, another player's device, and
            // one that was Ada's until it logged out.
            foreach (var stranger in new[] { test.NewDevice(), bob.Device, left.Device })
                Assert.Equal(HttpStatusCode.Forbidden, (await Post(stranger, function, ada.Id, index, 0)).StatusCode);
        }

        // The refused calls carried 0 coins, so the 7 show that none of them reached the profile.
        Assert.Equal(7, CoinsOf(await Call(ada.Device, "Login", ada.Id, index, 0)));
        await Form(ada.Device, "logout", ("token", ada.Token));
        // The id stays with the account when nobody is signed in: neither a stranger nor the
        // device that has just logged out can claim it.
        Assert.False(test.Server.Owners.Claim(CallerOf(bob.Device), ada.Id));
        Assert.False(test.Server.Owners.Claim(CallerOf(ada.Device), ada.Id));
        // Bob never logged out, but after 181 days his session has run out by itself.
        test.Clock.Now += TimeSpan.FromDays(181);
        Assert.Equal(HttpStatusCode.Forbidden, (await Post(bob.Device, "Login", bob.Id, 1, 0)).StatusCode);
    }

    [Fact]
    public async Task Only_a_profile_that_descends_from_the_stored_copy_replaces_it()
    {
        await using var test = await TestServer.Start();
        var (first, second) = (await test.SignUp("Ada"), await test.SignUp("Ada", "login"));
        var id = first.Id;
        // A save before the first Login finds nothing that it could replace and gets 0. Only Login
        // creates the profile.
        Assert.Equal(0, (await Call(first.Device, "UpdateUserData", id, 1, 1)).Number("result_code"));
        var created = await Call(first.Device, "Login", id, 1, coins: 1);
        Assert.True((bool)created["is_new"]!);
        var index = IndexOf(created);
        // The second device sends index 1 instead of the one that Login returned, so its 99 coins
        // are refused.
        Assert.Equal(2, (await Call(second.Device, "UpdateUserData", id, 1, 99)).Number("result_code"));

        // The first reply is lost, so the same index comes twice.
        await Call(first.Device, "UpdateUserData", id, index, 2);
        // Both saves of the first device count although they carry the same index, and each moves
        // the stored index on by one, hence index + 2.
        Assert.Equal(index + 2, IndexOf(await Call(first.Device, "UpdateUserData", id, index, 3)));
        // The second device is now two saves behind. It gets code 2 together with the stored copy,
        // whose 3 coins are those of the first device's last save.
        var offered = await Call(second.Device, "Login", id, index, 99);
        Assert.Equal((2, 3), (offered.Number("result_code"), CoinsOf(offered)));
        // With the current index the second device may save, although the last save came from the
        // other one.
        Assert.Equal(1, (await Call(second.Device, "UpdateUserData", id, index + 2, 4)).Number("result_code"));
        // Now the same index comes twice from different devices. That is no repeated request but a
        // conflict, so the first device is handed the stored 4 and its 5 is dropped.
        Assert.Equal(4, CoinsOf(await Call(first.Device, "UpdateUserData", id, index + 2, 5)));
        // The saved profile names device-1, which makes that id the account's, and so the second
        // device owns it too.
        Assert.True(test.Server.Owners.Owns(CallerOf(second.Device), "device-1"));

        // Naming another's id in one's own profile does not make it one's own.
        var thief = await test.SignUp("Eve");
        // The first Login creates Eve's profile and the second finds it there, so both ways are
        // tried with the foreign id inside.
        for (var i = 0; i < 2; i++) await Call(thief.Device, "Login", thief.Id, 1, 0);
        Assert.False(test.Server.Owners.Owns(CallerOf(thief.Device), "device-1"));
        // In turn: JSON that is cut off, an array in place of an object, a number in place of the
        // inner text, a key that occurs twice, and half a surrogate pair in the outer and in the
        // inner text. Each must end as a bad request and not as an error of the server.
        string[] bodies =
        [
            "[1", "[]", """{"user_data_raw":7}""", """{"user_data_raw":"{\"a\":1,\"a\":2}"}""",
            """{"user_data_raw":"\ud800"}""", """{"user_data_raw":"{\"a\":[\"\\ud800\"]}"}""",
        ];
        foreach (var rubbish in bodies)
            Assert.Equal(HttpStatusCode.BadRequest,
                (await first.Device.PostAsync("backend/functions/Login", new StringContent(rubbish))).StatusCode);
    }

    [Fact]
    public async Task A_device_that_signs_out_keeps_nothing_of_the_players_ids()
    {
        await using var test = await TestServer.Start();
        var (own, borrowed, bob) = (await test.SignUp("Ada"), await test.SignUp("Ada", "login"), await test.SignUp("Bob"));
        // Both devices send a profile that names device-1, the account's own device first.
        foreach (var device in new[] { own.Device, borrowed.Device }) await Call(device, "Login", own.Id, 1, 0);
        Assert.True(MayUse(own.Device) && MayUse(borrowed.Device));
        await Form(borrowed.Device, "logout", ("token", borrowed.Token));
        Assert.False(MayUse(borrowed.Device));
        // Signing in again is enough to get the id back; no new profile has to be sent.
        var again = await Form(borrowed.Device, "login", ("name", "Ada"), ("passphrase", TestServer.Passphrase));
        Assert.True(MayUse(borrowed.Device));
        // Bob signs in without a logout before it, and this must take Ada's ids from the device
        // just as a logout does. His profile names device-1 as well, which does not bring it back.
        await Form(borrowed.Device, "login", ("name", "Bob"), ("passphrase", TestServer.Passphrase));
        await Call(borrowed.Device, "Login", bob.Id, 1, 0);
        Assert.False(MayUse(borrowed.Device));
        await Form(own.Device, "logout", ("token", own.Token));
        // The device that brought the id first keeps it after the logout, unlike the borrowed one.
        Assert.True(MayUse(own.Device));

        // Asks with the token of the device itself, which stays the same whoever signs in or out
        // on it.
        bool MayUse(HttpClient device) => test.Server.Owners.Claim(CallerOf(device), "device-1");
    }

    [Fact]
    public async Task A_new_passphrase_signs_out_every_device()
    {
        await using var test = await TestServer.Start();
        var ada = await test.SignUp("Ada");
        // The first answer was lost.
        Assert.Equal(ada.Id, (await Form(ada.Device, "register", ("name", "Ada"), ("passphrase", TestServer.Passphrase))).Text("user_id"));
        // An unknown name gives null, whereas a known one gives the new passphrase, the only one
        // that works from then on.
        Assert.Null(test.Server.Accounts.Reset("Bob"));
        var passphrase = test.Server.Accounts.Reset("ada")!;
        Assert.Equal(HttpStatusCode.Forbidden, (await ada.Device.GetAsync("social/me")).StatusCode);
        Assert.Equal("wrong_passphrase",
            (await Form(ada.Device, "login", ("name", "Ada"), ("passphrase", TestServer.Passphrase))).Text("error"));
        // The id is the same as before, so what is stored under it still belongs to the player.
        Assert.Equal(ada.Id, (await Form(test.NewDevice(), "login", ("name", "Ada"), ("passphrase", passphrase))).Text("user_id"));

        // Friends, and the game itself, know no other name by then.
        test.Server.Accounts.Rename(ada.Id, "Lovelace");
        // After the rename the account is found under its new name, again without regard to case.
        passphrase = test.Server.Accounts.Reset("lovelace")!;
        Assert.Equal(ada.Id, (await Form(test.NewDevice(), "login", ("name", "Lovelace"), ("passphrase", passphrase))).Text("user_id"));
    }

    [Fact]
    public async Task Whose_account_was_lost_with_a_part_of_the_file_signs_up_again()
    {
        await using var test = await TestServer.Start();
        var (device, _, token) = await test.SignUp("Ada");
        // Only the accounts are deleted, so Ada's token now points to one that no longer exists.
        // The server must treat her as signed out, put up with the logout and let the name be
        // registered afresh.
        test.Server.Store.Execute($"DELETE FROM accounts");
        Assert.Equal(HttpStatusCode.Forbidden, (await device.GetAsync("social/me")).StatusCode);
        Assert.Equal("signed_out", (await Form(device, "refresh", ("token", token))).Text("error"));
        await Form(device, "logout", ("token", token));
        Assert.Equal("", (await Form(device, "register", ("name", "Ada"), ("passphrase", TestServer.Passphrase))).Text("error"));
    }

    /// <summary>A device that has filled its share can still save what is no longer than before.</summary>
    [Fact]
    public async Task One_address_cannot_fill_the_disk()
    {
        await using var test = await TestServer.Start();
        var friend = test.NewDevice("127.0.0.2");
        var player = test.NewDevice();
        // The profile is stored before the share is used up, because only a copy that exists can
        // be replaced at the same length.
        var index = IndexOf(await Call(player, "Login", "player", 1, 7));
        // Uses up 63 << 20, which is 66,060,288, of the address's share. Two files of 500,000
        // characters still fit after that and the third does not.
        test.Server.Limits.Growth.Take(IPAddress.Loopback, 63 << 20);
        var answers = new List<HttpStatusCode>();
        // Each file comes from a new device, so the share must be counted by address and not by
        // device.
        for (var i = 0; i < 3; i++)
            answers.Add(
                (await test.NewDevice().PutAsync($"storage/playlists/{Guid.NewGuid()}.json",
                    new StringContent(new('a', 500_000)))).StatusCode);
        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.OK, HttpStatusCode.InsufficientStorage], answers);
        // 8 takes as many characters as 7, so the profile does not grow.
        Assert.Equal(1, (await Call(player, "UpdateUserData", "player", index, 8)).Number("result_code"));
        Assert.Equal(HttpStatusCode.OK,
            (await friend.PutAsync($"storage/playlists/{Guid.NewGuid()}.json", new StringContent(new('a', 500_000)))).StatusCode);
    }

    [Fact]
    public async Task New_accounts_of_one_address_are_limited()
    {
        await using var test = await TestServer.Start();
        // A party signs up at the same time.
        await Task.WhenAll(Enumerable.Range(0, 10).Select(i => test.SignUp($"Friend {i}")));
        // With the ten above this makes 50 accounts, and the next one from the same address is
        // refused.
        for (var i = 0; i < 40; i++) await test.SignUp($"Player {i}");
        Assert.Equal("too_many_attempts",
            (await Form(test.NewDevice(), "register", ("name", "Ann"), ("passphrase", TestServer.Passphrase))).Text("error"));
        // The same name is accepted from another address, so it was the address and not the name
        // that stood in the way.
        Assert.Equal("",
            (await Form(test.NewDevice("127.0.0.2"), "register", ("name", "Ann"), ("passphrase", TestServer.Passphrase))).Text("error"));
    }

    [Fact]
    public async Task A_device_without_an_account_keeps_its_newest_copies()
    {
        await using var test = await TestServer.Start();
        var (first, other) = (test.NewDevice(), test.NewDevice());
        await Call(other, "Login", "elsewhere", 1, 3);
        // Seven copies of one device and one of the other make eight, of which six are left. So
        // the first device keeps five, and its surplus does not push out the other's copy.
        for (var i = 0; i < 7; i++) await Call(first, "Login", $"copy {i}", 1, 3);
        Assert.Equal(6, test.Server.Store.Query($"SELECT id FROM profiles", row => row.GetString(0)).Count);
        // A profile that had been dropped would be created again and reported as new.
        Assert.False((bool)(await Call(first, "Login", "copy 6", 1, 4))["is_new"]!);
        Assert.False((bool)(await Call(other, "Login", "elsewhere", 1, 4))["is_new"]!);
    }

    /// <summary>
    /// Single throws unless the header has exactly one value, so this cannot be used on a device
    /// whose headers were cleared.
    /// </summary>
    private static Caller CallerOf(HttpClient device) =>
        Caller.FromToken(device.DefaultRequestHeaders.GetValues(Caller.TokenHeader).Single())!;
    private static long IndexOf(JsonObject reply) => reply["data"]!.AsObject().Number("index_update");
    private static long CoinsOf(JsonObject reply) => reply["data"]!.AsObject().Number("coin");

    /// <summary>
    /// Reads the body whatever the status is. A refusal has its reason under "error", and a test
    /// takes the empty text there for success.
    /// </summary>
    private static async Task<JsonObject> Form(HttpClient device, string path, params (string, string)[] fields) =>
        (await (await device.PostAsync("social/" + path,
            new FormUrlEncodedContent(fields.ToDictionary()))).Content.ReadFromJsonAsync<JsonObject>())!;

    /// <summary>
    /// The profile travels as JSON text inside the JSON body, so it is serialized twice. Its
    /// device_id is device-1 whichever device sends it, which is what the tests of ownership build
    /// on.
    /// </summary>
    private static Task<HttpResponseMessage> Post(HttpClient device, string function, string id, long index, int coins) =>
        device.PostAsJsonAsync("backend/functions/" + function,
            new { user_data_raw = JsonSerializer.Serialize(new { facebook_id = id, index_update = index, coin = coins, device_id = "device-1" }) });

    /// <summary>
    /// Expects a reply with a "result" in it. Where a request is to be refused by its status, the
    /// tests use Post.
    /// </summary>
    private static async Task<JsonObject> Call(HttpClient device, string function, string id, long index, int coins) =>
        (await (await Post(device, function, id, index, coins)).Content.ReadFromJsonAsync<JsonObject>())!["result"]!.AsObject();
}
