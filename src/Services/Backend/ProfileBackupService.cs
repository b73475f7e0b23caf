using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// Keeps one copy of each player's profile. Its update index tells whether a device's profile descends from the stored copy;
/// if not, the device gets that copy and the player decides. An upload is committed before it is confirmed.
/// </summary>
internal sealed class ProfileBackupService(Server server)
{
    private const int Failed = 0;
    private const int Accepted = 1;
    private const int OtherCopy = 2;
    private const string IndexKey = "index_update";

    /// <summary>The device that wrote the copy may be this far behind: its uploads overlap, and answers get lost.</summary>
    private const int UnconfirmedUploads = 50;

    /// <summary>Copies without an account. Beyond these, a device's oldest ones make room.</summary>
    private const int MostGuestCopies = 5;

    /// <summary>Ids in the profile under which other services know the player. They are <see cref="Owners"/>' to keep.</summary>
    private static readonly string[] CarriedIds = ["device_id", "appsflyer_id"];

    private Store Store => server.Store;
    private long Now => server.Options.Time.GetUtcNow().ToUnixTimeMilliseconds();

    public static void Map(Server server)
    {
        server.Store.AddSchema("backup",
            "CREATE TABLE profiles (id TEXT PRIMARY KEY, update_index INTEGER NOT NULL, writer TEXT NOT NULL, profile TEXT NOT NULL)",
            "CREATE TABLE profile_ids (profile TEXT NOT NULL, kind TEXT NOT NULL, id TEXT NOT NULL, PRIMARY KEY (profile, kind))",
            "CREATE INDEX profiles_by_writer ON profiles (writer)",
            // Older databases name every device that has signed in to an account. Only the first owner of an id has a right to it.
            "DELETE FROM owners WHERE id IN (SELECT id FROM profile_ids) AND rowid NOT IN (SELECT MIN(rowid) FROM owners GROUP BY id)");
        var service = new ProfileBackupService(server);
        server.Functions.Add("Login", call => service.WithProfile(call, service.Login));
        server.Functions.Add("UpdateUserData", call => service.WithProfile(call, service.Upload));
        server.Functions.Add("GetTimeServer", _ => new { result_code = Accepted, server_time = service.Now });
    }

    private object WithProfile(CloudCall call, Func<Caller, string, JsonObject, Copy?, object> act)
    {
        var profile = call.Record("user_data_raw");
        var id = profile.Text("facebook_id");
        return Store.Transaction(() =>
        {
            if (server.Accounts.NameOf(id) != null)
            {
                call.RequireAccount(id);
            }
            else
            {
                // Nobody vouches for a guest or for another provider's account: such a copy belongs to the device that made it.
                id = id.Length > 0 ? "profile:" + id : "guest:" + profile.Text("device_id");
                if (!server.Owners.Claim(call.Caller, id)) throw Refusal.NotYours();
            }

            // A copy that was damaged on the disk counts as none.
            var stored = Store.Query($"SELECT update_index, writer, profile FROM profiles WHERE id = {id} AND json_valid(profile)",
                row => new Copy(row.GetInt64(0), row.GetString(1), row.GetString(2)));
            return act(call.Caller, id, profile, stored.FirstOrDefault());
        });
    }

    private object Login(Caller caller, string id, JsonObject profile, Copy? stored)
    {
        if (stored == null)
        {
            // A random start, so that the index of an unrelated profile does not match by chance.
            Keep(caller, id, profile, RandomNumberGenerator.GetInt32(1000, 1_000_000_000));
            Store.Execute($"""
                DELETE FROM profiles WHERE rowid IN (
                    SELECT rowid FROM profiles WHERE writer = {caller.TokenHash} AND (id LIKE 'guest:%' OR id LIKE 'profile:%')
                    ORDER BY rowid DESC LIMIT -1 OFFSET {MostGuestCopies})
                """);
            return Reply(Accepted, profile, isNew: true);
        }

        return Reply(profile.Number(IndexKey) == stored.Index ? Accepted : OtherCopy, JsonRequests.ParseObject(stored.Profile));
    }

    private object Upload(Caller caller, string id, JsonObject profile, Copy? stored)
    {
        if (stored == null) return Reply(Failed, null);
        var behind = stored.Index - profile.Number(IndexKey);
        if (behind < 0 || behind > (stored.Writer == caller.TokenHash ? UnconfirmedUploads : 0))
            return Reply(OtherCopy, JsonRequests.ParseObject(stored.Profile));
        Keep(caller, id, profile, stored.Index + 1);
        return Reply(Accepted, new JsonObject { [IndexKey] = stored.Index + 1 });
    }

    private void Keep(Caller caller, string id, JsonObject profile, long index)
    {
        profile[IndexKey] = index;
        Store.Execute($"INSERT OR REPLACE INTO profiles VALUES ({id}, {index}, {caller.TokenHash}, {profile.ToJsonString()})");
        Store.Execute($"UPDATE accounts SET avatar = SUBSTR({profile.Text("avatarId")}, 1, 32) WHERE id = {id}");
        AccountRankingService.Publish(server, id, profile);
        foreach (var kind in CarriedIds)
        {
            // An account's id is held only while signed in, so it must not be handed on.
            var carried = profile.Text(kind);
            if (server.Accounts.NameOf(carried) == null && server.Owners.Claim(caller, carried))
                Store.Execute($"INSERT OR REPLACE INTO profile_ids VALUES ({id}, {kind}, {carried})");
        }
    }

    private object Reply(int code, JsonObject? data, bool isNew = false) =>
        new { result_code = code, extra = "", is_new = isNew, server_time = Now, data };

    private sealed record Copy(long Index, string Writer, string Profile);
}
