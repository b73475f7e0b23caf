using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The profile on the disk, with the one saved before beside it. A file that cannot be read is set aside, never written over,
/// and the one before takes its place.
/// </summary>
internal static class ProfileFile
{
    private const string Name = GameConsts.USER_DATA_PROFILE;
    private const string PreviousName = Name + ".previous";

    /// <summary>Opens the last member of the JSON, a checksum of all the text before it.</summary>
    private const string ChecksumStart = ",\"profile_checksum\":";

    /// <summary>The write in progress; its result says why the disk refused, or is null.</summary>
    private static Task<string?>? _writing;

    /// <summary>Where the unreadable file went when no good one was left; the player must hear of it.</summary>
    public static string? Lost { get; private set; }

    /// <summary>The newest profile was unreadable or missing, and the one before it was loaded.</summary>
    public static bool IsRestored { get; private set; }

    /// <summary>Why the last save failed; null when it succeeded.</summary>
    public static string? SaveError { get; private set; }

    /// <summary>A write is on its way to the disk.</summary>
    public static bool IsWriting => _writing is { IsCompleted: false };

    /// <summary>The newest readable profile, or nothing when the player has none.</summary>
    public static PlayerDataModel? Load()
    {
        string? unreadable = null;
        foreach (var name in (string[])[Name, PreviousName])
        {
            var path = FileUtilities.GetWritablePath(name);
            if (!File.Exists(path))
                continue;
            if (Read(path) is { } profile)
            {
                // The file itself is gone or bad: it is written anew.
                IsRestored = name != Name;
                profile.is_need_save = IsRestored;
                return profile;
            }
            var aside = SetAside(path);
            unreadable ??= aside;
        }
        Lost = unreadable;
        return null;
    }

    /// <summary>
    /// Writes the profile as it is now; <see cref="Finish"/> tells the outcome. Unless the caller waits, a worker thread does it, for the
    /// disk can take longer than a frame. Killed on the way, it leaves the file that was there.
    /// </summary>
    public static void Save(PlayerDataModel profile, bool waits)
    {
        // An older profile must not arrive after a newer one.
        Finish();
        var json = JsonMapper.General.ToNode(profile)!.AsObject();
        // The older form of the last played song goes to the server only.
        json.Remove(nameof(PlayerDataModel.last_song_played_id));
        var (text, path, previous) = (json.ToJsonString(), FileUtilities.GetWritablePath(Name),
            FileUtilities.GetWritablePath(PreviousName));
        _writing = waits ? Task.FromResult(Write()) : Background.Write(Write);

        string? Write()
        {
            var content = Encoding.UTF8.GetBytes(FileUtilities.EncodeData(WithChecksum(text[..^1])));
            return Try(() => Files.Write(path, content, previous));
        }
    }

    /// <summary>Waits for the write in progress; false when the disk refused it.</summary>
    public static bool Finish()
    {
        if (_writing is not { } writing)
            return true;
        _writing = null;
        var error = writing.Result;
        // A failed save is repeated every few seconds.
        if (error != null && SaveError == null)
            LogV2.LogError("The profile cannot be saved: " + error, verbose: true);
        SaveError = error;
        return error == null;
    }

    /// <summary>Completes a JSON object that lacks its closing brace.</summary>
    private static string WithChecksum(string members) =>
        $"{members}{ChecksumStart}\"{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(members)), 0, 8)}\"}}";

    private static PlayerDataModel? Read(string path)
    {
        try
        {
            var text = FileUtilities.DecodeData(File.ReadAllText(path));
            // Older profiles have no checksum.
            var end = text.LastIndexOf(ChecksumStart, StringComparison.Ordinal);
            if (end >= 0 && text != WithChecksum(text[..end]))
                throw new JsonException("The checksum does not match.");
            return JsonMapper.General.Read<PlayerDataModel>(text);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            LogV2.LogError($"The profile '{path}' cannot be read: {e.Message}");
            return null;
        }
    }

    private static string SetAside(string path)
    {
        var aside = $"{path}.unreadable-{Clock.UtcNow:yyyyMMdd-HHmmss}";
        return Try(() => File.Move(path, aside, overwrite: true)) == null ? aside : path;
    }

    /// <summary>Returns why the disk refused the change, or null.</summary>
    private static string? Try(Action change)
    {
        try
        {
            change();
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }
}
