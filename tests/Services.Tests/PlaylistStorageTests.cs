/*
 * Checks over HTTP who may read and who may replace a playlist record. Both tests start their own
 * server and send requests to fresh paths from NewPath, so their records do not collide. Put hands
 * back the status instead of throwing, so a refused write is compared like an accepted one, and
 * the reads that follow show which text survived.
 */
using System.Net;

namespace Starlume.Services.Tests;

public class PlaylistStorageTests
{
    [Fact]
    public async Task Anybody_reads_a_record_and_only_its_owner_replaces_it()
    {
        await using var test = await TestServer.Start();
        var (owner, friend) = (test.NewDevice(), test.NewDevice());
        var path = NewPath();
        Assert.Equal(HttpStatusCode.OK, await Put(owner, path, "first"));
        Assert.Equal(HttpStatusCode.OK, await Put(owner, path, "second"));
        Assert.Equal(HttpStatusCode.Forbidden, await Put(friend, path, "stolen"));
        Assert.Equal(HttpStatusCode.BadRequest, await Put(owner, "storage/playlists/mine.json", "no GUID"));
        // One character above 1,048,576 is refused. The text is ASCII, so characters and bytes are
        // the same number here.
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, await Put(owner, path, new string('a', 1_048_577)));
        Assert.Equal("second", await friend.GetStringAsync(path));

        // A device that fills its room loses its own oldest records, and nobody else's.
        var others = NewPath();
        await Put(friend, others, "kept");
        // These four have the greatest length a record may have. With them the owner goes over its
        // room, and the record at path, its oldest, has to make way.
        for (var i = 0; i < 4; i++) await Put(owner, NewPath(), new string('a', 1_048_576));
        Assert.Equal(HttpStatusCode.NotFound, (await friend.GetAsync(path)).StatusCode);
        Assert.Equal("kept", await owner.GetStringAsync(others));
    }

    [Fact]
    public async Task Another_device_of_the_same_account_replaces_a_record_and_another_account_does_not()
    {
        await using var test = await TestServer.Start();
        var (first, _, token) = await test.SignUp("Ada");
        var (second, _, _) = await test.SignUp("Ada", "login");
        var (stranger, _, _) = await test.SignUp("Bob");
        var path = NewPath();
        Assert.Equal(HttpStatusCode.OK, await Put(first, path, "first"));
        // The first device is signed out before anybody else writes, so the second one succeeds
        // only because the record belongs to the account.
        test.Server.Accounts.SignOut(Caller.FromToken(first.DefaultRequestHeaders.GetValues(Caller.TokenHeader).Single())!, token);
        Assert.Equal(HttpStatusCode.Forbidden, await Put(stranger, path, "stolen"));
        Assert.Equal(HttpStatusCode.OK, await Put(second, path, "second"));
        Assert.Equal("second", await stranger.GetStringAsync(path));
    }

    private static string NewPath() => $"storage/playlists/{Guid.NewGuid()}.json";

    private static async Task<HttpStatusCode> Put(HttpClient device, string path, string record) =>
        (await device.PutAsync(path, new StringContent(record))).StatusCode;
}
