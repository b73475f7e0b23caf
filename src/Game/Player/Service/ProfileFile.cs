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
    private const string Name = "ProfileService";
    private const string PreviousName = Name + ".previous";

    /// <summary>Where the unreadable file went when no good one was left; the player must hear of it.</summary>
    public static string? Lost { get; private set; }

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
                profile.is_need_save = name != Name;
                return profile;
            }
            var aside = SetAside(path);
            unreadable ??= aside;
        }
        Lost = unreadable;
        return null;
    }

    /// <summary>Writes the profile; false when the disk refused. Killed on the way, it leaves the file that was there.</summary>
    public static bool Save(PlayerDataModel profile)
    {
        var json = JsonMapper.General.ToNode(profile)!.AsObject();
        // The older form of the last played song goes to the server only.
        json.Remove(nameof(PlayerDataModel.last_song_played_id));
        var content = Encoding.UTF8.GetBytes(FileUtilities.EncodeData(json.ToJsonString()));
        return Try(() => Files.Write(FileUtilities.GetWritablePath(Name), content, FileUtilities.GetWritablePath(PreviousName)));
    }

    private static PlayerDataModel? Read(string path)
    {
        try
        {
            return JsonMapper.General.Read<PlayerDataModel>(FileUtilities.DecodeData(File.ReadAllText(path)));
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            LogV2.LogError($"The profile '{path}' cannot be read: {e.Message}");
            return null;
        }
    }

    private static string SetAside(string path)
    {
        var aside = $"{path}.unreadable-{Clock.UtcNow:yyyyMMdd-HHmmss}";
        return Try(() => File.Move(path, aside, overwrite: true)) ? aside : path;
    }

    private static bool Try(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogV2.LogError("The profile's folder refuses a change: " + e.Message);
            return false;
        }
    }
}
