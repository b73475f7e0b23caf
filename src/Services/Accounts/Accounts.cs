using System.Security.Cryptography;
using System.Text;

namespace Starlume.Services;

/// <summary>A device's sign-in. The token names this one sign-in; it is of no use without the device's own token.</summary>
public sealed record AccountSession(string AccountId, string Token, DateTimeOffset Expires);

/// <summary>The players' accounts, and which device is signed in to which. An account's id is a number of 15 digits.</summary>
public sealed class Accounts
{
    private static readonly TimeSpan SessionLife = TimeSpan.FromDays(180);

    /// <summary>Owns every account's id, so that nobody can claim one while all its devices are signed out.</summary>
    internal static readonly Caller Keeper = new("accounts");

    private readonly Store _store;
    private readonly Owners _owners;
    private readonly PlayerNames _names;
    private readonly ServerOptions _options;

    internal Accounts(Store store, Owners owners, PlayerNames names, ServerOptions options)
    {
        _store = store;
        _owners = owners;
        _names = names;
        _options = options;
        store.AddSchema("accounts",
            """
            CREATE TABLE accounts (id TEXT PRIMARY KEY, name TEXT NOT NULL, name_key TEXT NOT NULL UNIQUE, passphrase TEXT NOT NULL,
                avatar TEXT, score INTEGER, seen INTEGER NOT NULL, attempts INTEGER NOT NULL DEFAULT 0, attempted INTEGER NOT NULL DEFAULT 0)
            """,
            "CREATE INDEX accounts_by_seen ON accounts (seen)",
            "CREATE TABLE sessions (device TEXT PRIMARY KEY, account TEXT NOT NULL, token_hash TEXT NOT NULL, expires INTEGER NOT NULL)",
            """
            INSERT OR IGNORE INTO names SELECT name_look(name_key), id FROM accounts
                UNION SELECT name_look(REPLACE(name, 'l', 'I')), id FROM accounts WHERE UPPER(name) = name_key
            """);
    }

    private long Now => _options.Time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The account to which the device is signed in, or null. A damaged database may have lost the account alone.</summary>
    public string? IdOf(Caller caller) => _store.Query(
        $"SELECT id FROM sessions JOIN accounts ON id = account WHERE device = {caller.TokenHash} AND expires > {Now}",
        row => row.GetString(0)).FirstOrDefault();

    /// <summary>Null when there is no such account.</summary>
    public string? NameOf(string id) =>
        _store.Query($"SELECT name FROM accounts WHERE id = {id}", row => row.GetString(0)).FirstOrDefault();

    /// <summary>The name under which friends see the account; that for signing in stays. The caller has checked that it is free.</summary>
    public void Rename(string id, string name) => _store.Execute($"UPDATE accounts SET name = {name} WHERE id = {id}");

    /// <exception cref="Refusal">The name or the passphrase is unfit, or the name is taken.</exception>
    public AccountSession Create(Caller caller, string name, string passphrase)
    {
        name = name.Trim();
        if (!PlayerNames.IsFit(name, 2, 20)) throw new Refusal(StatusCodes.Status400BadRequest, "bad_name");
        if (passphrase.Length is < 8 or > 128) throw new Refusal(StatusCodes.Status400BadRequest, "bad_passphrase");
        // The answer to the same request may have been lost.
        if (IdOf(caller) is { } own && Find(name).Exists(same => same.Id == own && Passphrases.Matches(passphrase, same.Hash)))
            return _store.Transaction(() => Open(caller, own));
        if (_names.IsTaken(caller, name)) throw NameTaken();
        var hash = Passphrases.Hash(passphrase, _options.PassphraseRounds);
        var id = RandomNumberGenerator.GetString("123456789", 15);
        return _store.Transaction(() =>
        {
            var added = _names.IsTaken(caller, name) ? 0 : _store.Execute(
                $"INSERT OR IGNORE INTO accounts (id, name, name_key, passphrase, seen) VALUES ({id}, {name}, {KeyOf(name)}, {hash}, {Now})");
            if (added == 0) throw NameTaken();
            _names.Keep(id, name);
            _owners.Grant(Keeper, id);
            return Open(caller, id);
        });
    }

    /// <exception cref="Refusal">The name or the passphrase is wrong.</exception>
    public AccountSession SignIn(Caller caller, string name, string passphrase)
    {
        if (Find(name).Find(account => Passphrases.Matches(passphrase, account.Hash)).Id is not { } id)
            throw new Refusal(StatusCodes.Status403Forbidden, "wrong_passphrase");
        return _store.Transaction(() => Open(caller, id));
    }

    /// <summary>Extends the device's sign-in.</summary>
    /// <exception cref="Refusal">The sign-in has ended.</exception>
    public AccountSession Refresh(Caller caller, string token) => _store.Transaction(() =>
        Open(caller, IdOf(caller, token) ?? throw Refusal.SignedOut(), token));

    /// <summary>Ends the sign-in of this token only: a request that comes late must not end a newer one.</summary>
    public void SignOut(Caller caller, string token) => _store.Transaction(() =>
    {
        var ended = _store.Query(
            $"DELETE FROM sessions WHERE device = {caller.TokenHash} AND token_hash = {HashOf(token)} RETURNING account",
            row => row.GetString(0));
        foreach (var id in ended) _owners.Revoke(caller, id);
        return ended;
    });

    /// <summary>
    /// Gives an account a new passphrase and signs out all its devices, for players who forgot theirs or lost a device. Returns the
    /// passphrase, or null when there is no such account.
    /// </summary>
    public string? Reset(string name)
    {
        var passphrase = RandomNumberGenerator.GetString("abcdefghijkmnpqrstuvwxyz23456789", 12);
        var hash = Passphrases.Hash(passphrase, _options.PassphraseRounds);
        return _store.Transaction(() =>
        {
            var changed = _store.Query(
                $"UPDATE accounts SET passphrase = {hash} WHERE id = {(Find(name) is [var only] ? only.Id : null)} RETURNING id",
                row => row.GetString(0));
            foreach (var id in changed)
            {
                _store.Execute($"DELETE FROM sessions WHERE account = {id}");
                _store.Execute($"DELETE FROM owners WHERE id = {id} AND token_hash <> {Keeper.TokenHash}");
            }

            return changed.Count > 0 ? passphrase : null;
        });
    }

    /// <summary>
    /// By the name of the sign-up or by the one that friends see, which some accounts may have come to share. Only a few, since each
    /// costs a slow check of its passphrase.
    /// </summary>
    private List<(string Id, string Hash)> Find(string name) => _store.Query($"""
        SELECT id, passphrase FROM accounts WHERE name_key = {KeyOf(name.Trim())} OR name_look(name) = {PlayerNames.LookOf(name)}
        ORDER BY name_key = {KeyOf(name.Trim())} DESC, seen DESC LIMIT 4
        """, row => (Id: row.GetString(0), Hash: row.GetString(1)));

    internal string? IdOf(Caller caller, string token) =>
        _store.Query($"SELECT 1 FROM sessions WHERE device = {caller.TokenHash} AND token_hash = {HashOf(token)}", _ => true).Count > 0
            ? IdOf(caller) : null;

    private AccountSession Open(Caller caller, string id, string? token = null)
    {
        token ??= RandomNumberGenerator.GetHexString(32, lowercase: true);
        var expires = _options.Time.GetUtcNow() + SessionLife;
        foreach (var earlier in _store.Query($"SELECT account FROM sessions WHERE device = {caller.TokenHash}", row => row.GetString(0)))
            _owners.Revoke(caller, earlier);
        _store.Execute(
            $"INSERT OR REPLACE INTO sessions VALUES ({caller.TokenHash}, {id}, {HashOf(token)}, {expires.ToUnixTimeSeconds()})");
        _store.Execute($"UPDATE accounts SET seen = {Now} WHERE id = {id}");
        _owners.Grant(caller, id);
        return new(id, token, expires);
    }

    private static Refusal NameTaken() => new(StatusCodes.Status409Conflict, "name_taken");

    private static string KeyOf(string name) => name.Normalize(NormalizationForm.FormKC).ToUpperInvariant();

    internal static string HashOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
