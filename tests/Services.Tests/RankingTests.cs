/*
 * Checks the rankings over HTTP: the spin-off boards with their player names, and the world,
 * friend and song lists behind backend/functions. Each test starts its own server, so boards and
 * names begin empty. Join registers a player under a random id and returns the name the server
 * really gave, Submit posts a score and Rows turns a board into short strings. For the other
 * lists, Post leaves the status to the test, while Call insists on success and unwraps the result.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.Services.Tests;

public sealed class RankingTests
{
    private const string Users = "ranking/spin-off/users";
    private const string Boards = "ranking/spin-off/leaderboards";
    /// <summary>
    /// Scores and reads must use the same key, since it selects the board. Submit takes it as its
    /// default.
    /// </summary>
    private const string Stars = "leaderboard:com.ovn.popshimmer:global:highest:star_crown";

    [Fact]
    public async Task A_board_keeps_the_highest_score_and_ranks_the_earlier_of_equals_first()
    {
        await using var test = await TestServer.Start();
        var (ann, bob, cy) = (await Join(test, "Ann"), await Join(test, "Bob"), await Join(test, "Cy"));
        // The order matters. Bob reaches 5 before Ann does, and his second 5 at the end must not
        // make his score count as newer than hers. Cy's 1 must not lower his 9.
        foreach (var (player, stars) in new[] { (bob, 5), (ann, 2), (cy, 9), (ann, 5), (cy, 1), (bob, 5) })
            (await Submit(player.Device, player.Id, stars)).EnsureSuccessStatusCode();

        Assert.Equal(["1 Cy 9", "2 Bob 5", "3 Ann 5"], await Rows(ann.Device, ""));
        // The rank counts from the top of the whole board, not from the start of the page, so the
        // single row after offset 1 still says 2.
        Assert.Equal(["2 Bob 5"], await Rows(ann.Device, "&offset=1&limit=1"));
        Assert.Equal(["3 Ann 5"], await Rows(ann.Device, "&firebaseId=" + ann.Id));
        Assert.Empty(await Rows(ann.Device, "&firebaseId=nobody"));
        var own = await bob.Device.GetFromJsonAsync<JsonObject>($"{Boards}?key={Stars}&firebaseId={bob.Id}");
        // Bob is second of three players, so his percentage is 2 / 3, compared to three decimals.
        Assert.Equal(2 / 3f, (float)own!["body"]![0]!["rankPercentage"]!, 3);
    }

    [Fact]
    public async Task Nobody_posts_or_renames_under_the_id_of_another()
    {
        await using var test = await TestServer.Start();
        var ann = await Join(test, "Ann");
        await Submit(ann.Device, ann.Id, 3);
        // A missing or malformed token is no caller at all and gets 401. One of 64 characters is
        // accepted as a caller, but not as the one who holds Ann's id, and gets 403.
        foreach (var (token, status) in new[] { (null, 401), ("wrong", 401), (new string('a', 64), 403) })
        {
            var intruder = test.NewDevice();
            // A new device brings its own token, which has to go first, or the case without a
            // token would test nothing.
            intruder.DefaultRequestHeaders.Remove(Caller.TokenHeader);
            if (token != null) intruder.DefaultRequestHeaders.Add(Caller.TokenHeader, token);
            Assert.Equal(status, (int)(await Submit(intruder, ann.Id, 99)).StatusCode);
            Assert.Equal(status, (int)(await intruder.PutAsJsonAsync(Users, new { firebaseId = ann.Id, name = "Mallory" })).StatusCode);
            Assert.Equal(status, (int)(await intruder.PostAsJsonAsync(Users, new { firebaseId = ann.Id, name = "Mallory" })).StatusCode);
        }

        // Even the player herself cannot post to a board with an unknown key. The row below then
        // shows that neither a 99 nor the name Mallory got through.
        Assert.Equal(HttpStatusCode.BadRequest, (await Submit(ann.Device, ann.Id, 99, "players")).StatusCode);
        Assert.Equal(["1 Ann 3"], await Rows(ann.Device, ""));
    }

    [Fact]
    public async Task A_name_belongs_to_one_player_and_that_players_other_devices()
    {
        await using var test = await TestServer.Start();
        var (device, _, token) = await test.SignUp("Annie");
        var ann = await Join(test, "Anna", device);
        (await device.PutAsJsonAsync(Users, new { firebaseId = ann.Id, name = "Ann" })).EnsureSuccessStatusCode();
        // Anna has just been renamed to Ann, so the new name is compared without regard to case.
        // Joining does not fail over a taken name: the player gets a substitute.
        var copy = await Join(test, "ANN");
        Assert.StartsWith("User #", copy.Name);
        // An id is registered once. A second POST is a conflict even from its own device, and a
        // rename has to use PUT.
        Assert.Equal(HttpStatusCode.Conflict,
            (await ann.Device.PostAsJsonAsync(Users, new { firebaseId = ann.Id, name = "Ann" })).StatusCode);
        // Two kinds of refusal: a name somebody else holds is a duplicate key, while a trailing
        // space, an invisible character, a line break or an empty text cannot be a name at all.
        // Unlike joining, renaming gives no substitute.
        foreach (var (name, message) in new[] { ("ann", "duplicate key"), ("Ann ", "cannot"), ("An\u200Bn", "cannot"), ("a\nb", "cannot"), ("", "cannot") })
        {
            var answer = await copy.Device.PutAsJsonAsync(Users, new { firebaseId = copy.Id, name });
            Assert.Contains(message, (await answer.Content.ReadFromJsonAsync<JsonObject>()).Text("message"));
        }

        // She moves to another device, and whoever has the first one signs up there.
        await device.PostAsync("social/logout", new FormUrlEncodedContent([new("token", token)]));
        // The new device joins with a new id and still gets the name Ann, because it is signed in
        // to the account that holds it.
        Assert.Equal("Ann", (await Join(test, "Ann", (await test.SignUp("Annie", "login")).Device)).Name);
        var form = new FormUrlEncodedContent([new("name", "Ben"), new("passphrase", TestServer.Passphrase)]);
        (await device.PostAsync("social/register", form)).EnsureSuccessStatusCode();
        (await device.PutAsJsonAsync(Users, new { firebaseId = ann.Id, name = "Ann" })).EnsureSuccessStatusCode();
        // The device now belongs to Ben's account but still renames the old ranking player. That
        // name must not leak into the account.
        Assert.Equal("Ben", (await device.GetFromJsonAsync<JsonObject>("social/me")).Text("name"));
    }

    /// <summary>Whoever comes second gets another name, wherever players have one.</summary>
    [Theory]
    [InlineData("Alice", "AIice")]
    [InlineData("Alice", "alice")]
    [InlineData("Alice", "\u0410lice")]
    [InlineData("Alice", "Alice\uFE0F")]
    [InlineData("\u00C9lise", "E\u0301LISE")]
    [InlineData("Sun \U0001F31E", "SUN \U0001F31E")]
    public async Task No_two_players_have_names_that_look_the_same(string name, string copy)
    {
        await using var test = await TestServer.Start();
        var first = await Join(test, name);
        Assert.Equal(name, first.Name);
        Assert.StartsWith("User #", (await Join(test, copy)).Name);
        // Ranking and accounts share one set of names: the ranking swaps a taken name for another,
        // while signing up is refused, which SignUp reports by throwing.
        await Assert.ThrowsAsync<HttpRequestException>(() => test.SignUp(copy));

        // The first one signs up with that name, and is shown by another one. Both are hers.
        var form = new FormUrlEncodedContent([new("name", name), new("passphrase", TestServer.Passphrase)]);
        (await first.Device.PostAsync("social/register", form)).EnsureSuccessStatusCode();
        (await first.Device.PutAsJsonAsync(Users, new { firebaseId = first.Id, name = "Star" })).EnsureSuccessStatusCode();
        foreach (var taken in new[] { copy, "STAR" }) await Assert.ThrowsAsync<HttpRequestException>(() => test.SignUp(taken));
        // The battle server is a third place where names are shown. It lets the player in under
        // the copied name, but the room must list a substitute.
        using var table = new BattleTable([await ScriptedPlayer.LogIn(test.Server.EndPoint, copy)]);
        await table[0].CreateRoom();
        Assert.StartsWith("User #", (string)(await table[0].Ask(BattleRequest.FetchRoom))["list_player_view"]![0]!["user_name"]!);
    }

    /// <summary>
    /// These characters show as blank space or as nothing. A name made of them would look empty,
    /// and the third one would look like Alice.
    /// </summary>
    [Theory]
    [InlineData("\u3164\u3164")]
    [InlineData("\u2800\u2800")]
    [InlineData("Ali\u115Fce")]
    [InlineData("\uFE0F\uFE0F")]
    public async Task Names_show_what_they_are(string name)
    {
        await using var test = await TestServer.Start();
        Assert.StartsWith("User #", (await Join(test, name)).Name);
        await Assert.ThrowsAsync<HttpRequestException>(() => test.SignUp(name));
    }

    [Fact]
    public async Task Bloated_records_do_not_bloat_everybodys_answer()
    {
        await using var test = await TestServer.Start();
        var ann = await test.SignUp("Ann");
        var store = test.Server.Store;
        store.Execute($"INSERT INTO public_records VALUES ('friend', {"{\"level\":3}"})");
        for (var i = 0; i < 5; i++)
            store.Execute($"INSERT INTO public_records VALUES ({$"{i}"}, {$"{{\"x\":\"{new string('x', 400_000)}\"}}"})");
        var query = new { friends_id = new[] { "0", "1", "2", "3", "4", "friend" } };
        var friends = (await Call(ann.Device, "QueryLevelRankFriendsInParse", query))["data"]!.AsObject();
        // Two of the five big records, about 800,000 characters, come back beside the small one,
        // and the others are left out. The small one is last in the request and must still arrive.
        Assert.Equal(3, friends.Count);
        Assert.Equal(3, (int)friends["friend"]!["level"]!);

        // Written out as JSON, these songs alone take about 52,900 characters, more than the limit
        // checked below, so the public record cannot be a plain copy of the profile. The lower
        // limit of 1 shows that one was stored.
        var songs = Enumerable.Range(1, 3000).ToDictionary(id => $"{id}", _ => new { star = 3 });
        await Call(ann.Device, "Login",
            new { user_data_raw = JsonSerializer.Serialize(new { facebook_id = ann.Id, new_song_data = songs }) });
        Assert.InRange(store.Query($"SELECT LENGTH(record) FROM public_records WHERE account = {ann.Id}", row => row.GetInt32(0))[0], 1,
            50_000);
    }

    [Fact]
    public async Task Stored_profiles_are_ranked_without_own_songs_and_show_nothing_private()
    {
        await using var test = await TestServer.Start();
        var (ann, bob) = (await test.SignUp("Ann"), await test.SignUp("Bob"));
        foreach (var (player, crown) in new[] { (ann, 1), (bob, 2) })
        {
            // Song 100001 stands for a player's own song. Its three crowns must not count in the
            // totals, nor may it appear among a friend's songs.
            var songs =
                new Dictionary<string, object> { ["101"] = new { star = 3 + crown, crown, score = 700 }, ["100001"] = new { crown = 3 } };
            var profile = JsonSerializer.Serialize(new { facebook_id = player.Id, level = 4, email = "secret", new_song_data = songs });
            await Call(player.Device, "Login", new { user_data_raw = profile });
        }

        var world = await Call(ann.Device, "GetGlobalRanking", new { user_id = ann.Id, limit = 100, total_ranking = 999_999 });
        // Bob has one crown more than Ann and exactly 10,000 points more. The total_ranking of
        // 999,999 in Ann's request has no effect on hers.
        Assert.Equal(["Bob 20400", "Ann 10400"], world["data"]!.AsArray().Select(row => $"{row!["user_name"]} {row["total_ranking"]}"));
        Assert.Equal(2, world.Number("index_me"));

        var query = new { friends_id = new[] { bob.Id, "unknown" } };
        var friends = await Call(ann.Device, "QueryLevelRankFriendsInParse", query);
        // The unknown id gets no entry, not even an empty one, so Bob's is the only one left.
        Assert.Equal(["101"], Assert.Single(friends["data"]!.AsObject()).Value!["new_rank"]!.AsObject().Select(song => song.Key));
        Assert.DoesNotContain("secret", friends.ToJsonString());
        Assert.Equal(HttpStatusCode.Forbidden, (await Post(test.NewDevice(), "QueryLevelRankFriendsInParse", query)).StatusCode);
    }

    [Fact]
    public async Task A_songs_lists_take_only_the_signed_in_players_own_scores()
    {
        await using var test = await TestServer.Start();
        var (ann, bob, guest) = (await test.SignUp("Ann"), await test.SignUp("Bob"), test.NewDevice());
        var profile = JsonSerializer.Serialize(new { facebook_id = bob.Id, score = 900 });
        var update = new { song_id = 101, multiplier = 3, usingMult = true, profile };
        await Call(bob.Device, "SongScoreUpdate", update);
        // Asking for this list also hands in the asker's score: Ann has posted nothing before, and
        // her 400 is already in it.
        Assert.Equal("2: Bob 900, Ann 400", await Top(ann.Device, "GetSongLeadMult", ann.Id, 400));
        // Bob played with multiplier 3 and Ann asks with 1, so only she remains. Her best of 400
        // stays although she sends 100 this time.
        Assert.Equal("1: Ann 400", await Top(ann.Device, "GetSongLeadMult", ann.Id, 100, byCurMult: true));
        // The other list does not show the scores made with a multiplier, and a score of 0 adds no
        // row.
        Assert.Equal("-1: ", await Top(ann.Device, "GetEachSongTop100", ann.Id, 0));
        Assert.Equal("-1: ", await Top(ann.Device, "GetEachSongTop100", ann.Id, 500, song: 100_000));

        // The profile inside the update is Bob's, so it is refused from another account and from a
        // device without one.
        Assert.Equal(HttpStatusCode.Forbidden, (await Post(ann.Device, "SongScoreUpdate", update)).StatusCode);
        Assert.Equal(HttpStatusCode.Forbidden, (await Post(guest, "SongScoreUpdate", update)).StatusCode);
        Assert.Equal(HttpStatusCode.Forbidden,
            (await Post(bob.Device, "GetSongLeadMult", new { song_id = 101, user_id = ann.Id, score = 5000 })).StatusCode);
        // A guest may name Ann's id and still gets the list, but without a place in it, and the
        // 5000 is not taken. A signed-in player who does the same is refused outright, as above.
        Assert.Equal("-1: Bob 900, Ann 400", await Top(guest, "GetSongLeadMult", ann.Id, 5000));

        static async Task<string> Top(HttpClient device, string function, string id, int score, bool byCurMult = false, int song = 101)
        {
            // The forged name is sent with every request, and the expected rows show the account's
            // name instead.
            var list =
                await Call(device, function, new { song_id = song, user_id = id, user_name = "Forged", score, multiplier = 1, byCurMult });
            return $"{list["index_me"]}: "
                + string.Join(", ", list["data"]!.AsArray().Select(row => $"{row!["facebook_name"]} {row["score"]}"));
        }
    }

    private static async Task<(HttpClient Device, string Id, string Name)> Join(TestServer test, string name, HttpClient? device = null)
    {
        device ??= test.NewDevice();
        var id = Guid.NewGuid().ToString();
        var answer = await device.PostAsJsonAsync(Users, new { firebaseId = id, name, avatar = "avatar_2", region = "de" });
        // The name comes from the answer, since the server may have replaced the one asked for.
        return (device, id, (string)(await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonObject>())!["body"]!["name"]!);
    }

    private static Task<HttpResponseMessage> Submit(HttpClient device, string id, int star, string key = Stars) => device.PostAsJsonAsync(
        Boards,
        new { firebaseId = id, data = new[] { new { keys = new[] { key }, metrics = new { star, primaryScore = star * 10000f } } } });

    private static async Task<string[]> Rows(HttpClient device, string query) =>
        [.. (await device.GetFromJsonAsync<JsonObject>($"{Boards}?key={Stars}{query}"))!["body"]!.AsArray()
            .Select(row => $"{row!["rank"]} {row["name"]} {row["customInfo"]!["star"]}")];

    private static Task<HttpResponseMessage> Post(HttpClient device, string function, object body) =>
        device.PostAsJsonAsync("backend/functions/" + function, body);

    private static async Task<JsonObject> Call(HttpClient device, string function, object body) =>
        (await (await Post(device, function, body)).EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonObject>())!["result"]!.AsObject(
            );
}
