namespace Starlume.Services;

/// <summary>
/// Which device may speak for which id. The game's messages only claim an id, so a service asks here before it reads or
/// changes anything in that id's name.
/// </summary>
public sealed class Owners
{
    private const int MaxIdLength = 128;
    private readonly Store _store;
    private readonly TimeProvider _time;

    public Owners(Store store, TimeProvider time)
    {
        _store = store;
        _time = time;
        store.AddSchema("owners", "CREATE TABLE owners (id TEXT NOT NULL, token_hash TEXT NOT NULL, PRIMARY KEY (id, token_hash))");
    }

    /// <summary>
    /// The devices that have claimed the id. A device that is signed in also has the ids of the account's profile, until it
    /// signs out.
    /// </summary>
    public bool Owns(Caller caller, string id) => _store.Query($"""
        SELECT 1 FROM owners WHERE id = {id} AND token_hash = {caller.TokenHash}
        UNION ALL SELECT 1 FROM sessions JOIN profile_ids ON profile = account
        WHERE device = {caller.TokenHash} AND expires > {_time.GetUtcNow().ToUnixTimeSeconds()} AND id = {id}
        """, static _ => true).Count > 0;

    /// <summary>Whether the caller may use the id. An id that nobody has used yet becomes the caller's.</summary>
    public bool Claim(Caller caller, string? id)
    {
        if (id is not { Length: > 0 and <= MaxIdLength }) return false;
        if (Owns(caller, id)) return true;
        return _store.Execute(
            $"INSERT INTO owners SELECT {id}, {caller.TokenHash} WHERE NOT EXISTS (SELECT 1 FROM owners WHERE id = {id})") > 0;
    }

    /// <summary>Lets one more device use the id. Only for a caller who has proved it, by signing in.</summary>
    public void Grant(Caller caller, string id) => _store.Execute($"INSERT OR IGNORE INTO owners VALUES ({id}, {caller.TokenHash})");

    public void Revoke(Caller caller, string id) =>
        _store.Execute($"DELETE FROM owners WHERE id = {id} AND token_hash = {caller.TokenHash}");
}
