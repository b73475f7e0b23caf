namespace Starlume.Services;

/// <summary>Texts of players that others will read.</summary>
internal static class BattleText
{
    /// <summary>On one line, however it was broken, and cut to the length without halving a character.</summary>
    public static string Clean(string text, int longest)
    {
        text = string.Concat(text.Select(c => char.IsControl(c) || char.IsSeparator(c) ? ' ' : c)).Trim();
        if (text.Length <= longest) return text;
        return text[..(char.IsHighSurrogate(text[longest - 1]) ? longest - 1 : longest)];
    }
}
