using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Starlume.Services;

/// <summary>
/// The names of all players, whether they sign in with them or are only shown by them. No two players have names that look the
/// same. A name belongs to an id, and so to the devices that own it.
/// </summary>
public sealed class PlayerNames
{
    /// <summary>Begins the names that nobody has chosen.</summary>
    public const string Unnamed = "User #";

    /// <summary>Letters and digits that look like a Latin one, above it.</summary>
    private const string Doubles = "АВЕКМНОРСТУХІЈЅΑΒΕΖΗΙΚΜΝΟΡΤΥΧ0";
    private const string Latin = "ABEKMHOPCTYXIJSABEZHIKMNOPTYXO";

    /// <summary>Characters of other categories that show nothing, a blank, or that a text was damaged.</summary>
    private static readonly (int First, int Last)[] Blanks =
    [
        (0x034F, 0x034F), (0x115F, 0x1160), (0x17B4, 0x17B5), (0x180B, 0x180F), (0x2800, 0x2800), (0x3164, 0x3164), (0xFE00, 0xFE0F),
        (0xFFA0, 0xFFA0), (0xFFFD, 0xFFFD), (0xE0100, 0xE01EF),
    ];

    private static readonly Rune EmojiStyle = new(0xFE0F);

    private readonly Store _store;
    private readonly Owners _owners;

    internal PlayerNames(Store store, Owners owners)
    {
        _store = store;
        _owners = owners;
        store.AddSchema("names", "CREATE TABLE names (look TEXT NOT NULL, holder TEXT NOT NULL, PRIMARY KEY (look, holder))",
            "CREATE INDEX names_by_holder ON names (holder)");
    }

    /// <summary>Invisible characters and outer blanks would let one name pass for another.</summary>
    public static bool IsFit(string name, int shortest, int longest) =>
        name.Length >= shortest && name.Length <= longest && name.Trim() == name && LookOf(name).Length > 0
        && name.EnumerateRunes().All(static rune =>
            rune.Value == ' ' || rune == EmojiStyle || !(Rune.IsWhiteSpace(rune) || IsInvisible(rune)));

    /// <summary>The same for all names that look the same, in capital or small letters.</summary>
    public static string LookOf(string name)
    {
        var look = new StringBuilder();
        foreach (var rune in name.Normalize(NormalizationForm.FormKC).EnumerateRunes())
            if (!IsInvisible(rune) && !(Rune.IsWhiteSpace(rune) && (look.Length == 0 || look[^1] == ' ')))
                look.Append(Rune.IsWhiteSpace(rune) ? " " : Rune.ToUpperInvariant(rune).ToString());
        for (var i = 0; i < look.Length; i++)
            if (Doubles.IndexOf(look[i]) is >= 0 and var index) look[i] = Latin[index];
        return look.ToString().TrimEnd();
    }

    /// <summary>
    /// Whether another player has a name that looks like this one. An account has its name on all its devices, also when one that
    /// has signed out still uses it. The name of an account that was lost with a part of the file is free.
    /// </summary>
    public bool IsTaken(Caller caller, string name) => _store.Query($"""
        SELECT holder FROM names WHERE look IN ({LookOf(name)}, {LookOf(WithSmallL(name))}) AND NOT EXISTS (
            SELECT 1 FROM sessions JOIN accounts ON id = account WHERE device = {caller.TokenHash} AND name_look(name) = {LookOf(name)})
        AND NOT EXISTS (
            SELECT 1 FROM owners WHERE id = holder AND token_hash = {Accounts.Keeper.TokenHash} AND id NOT IN (SELECT id FROM accounts))
        """, row => row.GetString(0)).Exists(holder => !_owners.Owns(caller, holder));

    /// <summary>The id gives up the name that it had.</summary>
    public void Keep(string holder, string name)
    {
        _store.Execute($"DELETE FROM names WHERE holder = {holder}");
        _store.Execute($"INSERT OR IGNORE INTO names VALUES ({LookOf(name)}, {holder}), ({LookOf(WithSmallL(name))}, {holder})");
    }

    /// <summary>The name, or one made of the id in place of a name that the caller may not have.</summary>
    public string Allowed(Caller caller, string holder, string name)
    {
        if (name.Length > 0 && !IsTaken(caller, name)) return name;
        var number = BitConverter.ToUInt32(SHA256.HashData(Encoding.UTF8.GetBytes(holder)));
        return Unnamed + number.ToString("D10", CultureInfo.InvariantCulture);
    }

    /// <summary>A capital I looks like a small L, but not like a capital one.</summary>
    private static string WithSmallL(string name) => name.Replace('l', 'I').Replace('1', 'I').Replace('|', 'I');

    private static bool IsInvisible(Rune rune) =>
        Rune.GetUnicodeCategory(rune)
            is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.OtherNotAssigned or UnicodeCategory.PrivateUse
        || Array.Exists(Blanks, blank => rune.Value >= blank.First && rune.Value <= blank.Last);
}
