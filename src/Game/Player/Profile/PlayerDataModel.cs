using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The player's saved profile. <see cref="PlayerDataService"/> owns the one live instance, which taking over a server copy
/// replaces, so fetch it anew each time.
/// </summary>
public partial class PlayerDataModel
{
    /// <summary>For the file's reader: all defaults. A new player begins with <see cref="CreateNew"/>.</summary>
    public PlayerDataModel()
    {
    }

    public static PlayerDataModel CreateNew()
    {
        var profile = new PlayerDataModel
        {
            device_id = SystemHelper.deviceUniqueID,
            device_sync_name = SystemHelper.deviceUniqueID,
        };
        var config = ConfigManager.Instance;
        if (config.configSongData is { isEmpty: false } songs && config.configsFrb.TutorialFlow?.NeedRearrange != true)
        {
            var first = songs.records[0];
            profile.last_song_played_id = first.IdToString;
            profile.SongData[first.IdToString] = new PlayerSongModel(first.id, 0, 0, 0, 0, false, first.qvnID);
        }
        profile.SetupDeviceInfo();
        return profile;
    }

    /// <summary>Marks a change that belongs on the device and on the server.</summary>
    public void NeedSave()
    {
        is_need_save = true;
        is_need_sync = true;
    }

    /// <summary>Marks a change that alone is no reason for an upload.</summary>
    public void NeedSaveOnly() => is_need_save = true;

    public void SetupDeviceInfo()
    {
        device_model = Device.Model;
        device_os = Device.OperatingSystem;
        device_name = Device.Name;
    }

    public void UpdateWinLose(bool isWin)
    {
        if (isWin)
            online_win++;
        else
            online_lose++;
        NeedSave();
    }

    /// <summary>Dates are kept as "1/31/2026 5:04:09 PM", whatever the machine's culture and its spaces before AM and PM.</summary>
    private static string ToText(DateTime date) => date.ToString("M/d/yyyy h:mm:ss tt", CultureInfo.InvariantCulture);

    private static DateTime? ToDate(string? text) =>
        DateTime.TryParse(text?.Replace('\u202f', ' '), CultureInfo.GetCultureInfo("en-US"), out var date) ? date : null;
}
