/*
 * Stores the identities that the player boards show, one row for each id, together with the hash
 * of the device's token. Create and Update follow the same path inside a transaction: Claimed
 * checks the id and the caller's right to it, the name is then judged, and Keep writes the row and
 * hands the name to the server's shared register of names. They differ in the name: Create
 * replaces a bad one, Update refuses it.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Starlume.Services;

/// <summary>A player's public identity on the player boards; the members are named as on the wire.</summary>
internal sealed record BoardUser(string firebaseId, string name, string avatar, string region);

/// <summary>The users of the player boards. An id belongs to the device that registered it, and a name to one player.</summary>
internal sealed partial class BoardUsers
{
    private const int MostPerDevice = 20;
    private const int LongestName = 32;

    private readonly Server _server;

    public BoardUsers(Server server)
    {
        _server = server;
        // The last statement enters names already in the table into "names", which must exist by
        // then. Each goes in by its look, and again with every "l" read as "I", so "lily" is also
        // entered as "IiIy" would look.
        Store.AddSchema("board_users",
            """
            CREATE TABLE board_users (id TEXT PRIMARY KEY, name TEXT NOT NULL COLLATE NOCASE, avatar TEXT NOT NULL, region TEXT NOT NULL,
                device TEXT NOT NULL)
            """,
            "CREATE INDEX board_users_by_name ON board_users (name)",
            "CREATE INDEX board_users_by_device ON board_users (device)",
            """
            INSERT OR IGNORE INTO names SELECT name_look(name), id FROM board_users
                UNION SELECT name_look(REPLACE(name, 'l', 'I')), id FROM board_users
            """);
    }

    private Store Store => _server.Store;

    public BoardUser? Find(string id) => Store.Query($"SELECT name, avatar, region FROM board_users WHERE id = {id}",
        row => new BoardUser(id, row.GetString(0), row.GetString(1), row.GetString(2))).FirstOrDefault();

    /// <summary>Registers a player. A name that is taken or unfit is replaced, since nobody is there to choose another.</summary>
    public BoardUser Create(Caller caller, JsonObject request) => Store.Transaction(() =>
    {
        // Comes before the search for the id, so a caller who may not use an id is told that, and
        // not whether it is registered.
        var user = Claimed(caller, request);
        if (Find(user.firebaseId) != null) throw new Refusal(StatusCodes.Status409Conflict, "user exists");
        // An unfit name is passed on as empty. The returned user holds the name that was really
        // stored, which can differ from the one sent.
        return Keep(caller, user with { name = _server.Names.Allowed(caller, user.firebaseId, IsFit(user.name) ? user.name : "") });
    });

    /// <summary>Also registers a player whose registration never arrived. Friends see the same name.</summary>
    public BoardUser Update(Caller caller, JsonObject request) => Store.Transaction(() =>
    {
        var user = Claimed(caller, request);
        if (!IsFit(user.name)) throw new Refusal(StatusCodes.Status400BadRequest, "This name cannot be used");
        // Has to be asked before Keep enters the name. A taken name still passes if this id
        // already has exactly that name, so avatar and region can be changed without a new name;
        // the account is then not renamed.
        var isTaken = _server.Names.IsTaken(caller, user.name);
        if (isTaken && Find(user.firebaseId)?.name != user.name) throw new Refusal(StatusCodes.Status409Conflict, "duplicate key: name");
        if (!isTaken && _server.Accounts.IdOf(caller) is { } account
            && !user.name.StartsWith(PlayerNames.Unnamed, StringComparison.Ordinal))
            _server.Accounts.Rename(account, user.name);
        return Keep(caller, user);
    });

    /// <summary>
    /// Leaves the name unchecked, since Create and Update treat a bad one differently. A bad avatar
    /// or region becomes empty instead of failing the request.
    /// </summary>
    private BoardUser Claimed(Caller caller, JsonObject request)
    {
        var id = request.Text("firebaseId");
        if (!Guid.TryParseExact(id, "D", out _)) throw new Refusal(StatusCodes.Status400BadRequest, "bad user id");
        if (!_server.Owners.Claim(caller, id)) throw Refusal.NotYours();
        var avatar = request.Text("avatar");
        return new(id, request.Text("name"), FitAvatar().IsMatch(avatar) ? avatar : "", request.Country("region"));
    }

    private static bool IsFit(string name) => PlayerNames.IsFit(name, 1, LongestName);

    private BoardUser Keep(Caller caller, BoardUser user)
    {
        // Leaves out the id being written, so a device with 20 users can still update each of
        // them, while a 21st is refused.
        var others = Store.Query(
            $"SELECT COUNT(*) FROM board_users WHERE device = {caller.TokenHash} AND id <> {user.firebaseId}", row => row.GetInt32(0))[0];
        if (others >= MostPerDevice) throw new Refusal(StatusCodes.Status429TooManyRequests, "too many users");
        Store.Execute(
            $"INSERT OR REPLACE INTO board_users VALUES ({user.firebaseId}, {user.name}, {user.avatar}, {user.region}, {caller.TokenHash})");
        _server.Names.Keep(user.firebaseId, user.name);
        return user;
    }

    /// <summary>
    /// Ends in \z because $ would also accept a line break after the last character.
    /// </summary>
    [GeneratedRegex(@"^[A-Za-z0-9_]{1,32}\z")]
    private static partial Regex FitAvatar();
}
