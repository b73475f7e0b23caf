using System.Buffers;

namespace Music.QVN;

/// <summary>Checks names from the service before they become files in the data folder, which the SDK shares with the game.</summary>
internal static class CacheNames
{
    private static readonly SearchValues<char> Forbidden = SearchValues.Create("/\\:*?\"<>|");

    // None of the game's own files, such as the profile or the preferences, ends like this.
    private static readonly string[] ContentExtensions =
        [".ogg", ".mp3", ".wav", ".m4a", ".mid", ".midi", ".bin", ".encrypted", ".zelbp4", ".blueprint", ".png", ".jpg", ".jpeg", ".webp"];

    /// <summary>The name stays inside its folder on every platform.</summary>
    public static bool IsPlain(string name) =>
        name.Trim('.', ' ').Length > 0 && !name.AsSpan().ContainsAny(Forbidden) && !name.Any(char.IsControl);

    /// <summary>The name is plain and that of a sound, a chart or a picture.</summary>
    public static bool IsContent(string name) =>
        IsPlain(name) && ContentExtensions.Contains(Path.GetExtension(name), StringComparer.OrdinalIgnoreCase);
}
