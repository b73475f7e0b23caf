/*
 * Adds two cloud functions over one table: one looks up links, the other replaces the caller's
 * link. Both first require that the caller is signed in to the account named. The table's two keys
 * allow an account one link, and another provider's account one owner.
 */
namespace Starlume.Services;

/// <summary>Records which account of another provider a player has linked. A link gives no access to either account.</summary>
internal static class AccountLinkService
{
    private const int LongestText = 128;

    public static void Map(Server server)
    {
        server.Store.AddSchema("links", """
            CREATE TABLE account_links (account TEXT PRIMARY KEY, type TEXT NOT NULL, other_id TEXT NOT NULL, name TEXT NOT NULL,
                UNIQUE (type, other_id))
            """);
        server.Functions.Add("CheckLinkedAccount2", call =>
        {
            var id = call.Text("facebook_id");
            call.RequireAccount(id);
            // This can return two rows: the player's own link, and the link of whoever holds the
            // account asked about.
            var data = server.Store.Query($"""
                SELECT type, account, other_id, name FROM account_links
                WHERE type = {call.Text("account_type")} AND (account = {id} OR other_id = {call.Text("account_id")})
                """,
                row => new
                {
                    type = row.GetString(0),
                    facebook_id = row.GetString(1),
                    account_id = row.GetString(2),
                    name = row.GetString(3),
                });
            return new { result_code = 1, extra = "", data };
        });
        server.Functions.Add("LinkAccount", call =>
        {
            var id = call.Text("facebook_id");
            call.RequireAccount(id);
            var info = call.Record("account_info");
            var (type, other, name) = (info.Text("type"), info.Text("account_id"), info.Text("name"));
            if (other.Length == 0 || new[] { type, other, name }.Any(text => text.Length > LongestText)) throw new InvalidDataException();
            return server.Store.Transaction(() =>
            {
                // The old link must go first, or its primary key would make the insert below be
                // ignored even for the player's own change.
                server.Store.Execute($"DELETE FROM account_links WHERE account = {id}");
                // Zero rows now means that another player holds this type and id. Throwing inside
                // the transaction keeps the deletion above from being committed.
                if (server.Store.Execute($"INSERT OR IGNORE INTO account_links VALUES ({id}, {type}, {other}, {name})") == 0)
                    throw Refusal.NotYours();
                return new { result_code = 1 };
            });
        });
    }
}
