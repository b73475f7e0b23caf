/*
 * Moves the won songs of the old file into the profile: both id lists are merged, each song is
 * bought, and the old record replaces the profile's.
 */
using System.Globalization;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>Earlier versions kept the songs won by ads in a file of their own. It is moved into the profile once.</summary>
public static class JsonSaveSystemForAdRewardSong
{
    public const string FileName = "data_reward.zel";

    public static void Migrate()
    {
        if (!FileUtilities.IsFileExist(FileName) || FileUtilities.LoadFile(FileName) is not { } bytes) return;
        if (!JsonMapper.General.TryRead(Encoding.UTF8.GetString(bytes), out RewardSongData? old, out _))
        {
            LogV2.LogWarning($"{FileName} cannot be read and is left alone.");
            return;
        }

        var player = PlayerDataService.Instance;
        var numbered = old.SongRewarded?.Select(id => id.ToString(CultureInfo.InvariantCulture)) ?? [];
        // Union drops repeats, so 7 in the numeric list and "7" in the text list give one key.
        old.SongRewardedNew = [.. numbered.Union(old.SongRewardedNew ?? []).Where(key => !string.IsNullOrEmpty(key))];
        foreach (var key in old.SongRewardedNew) player.BuySong(key);
        player.GetPlayerData().SyncLocalData.RewardSongData = old;
        player.ForceSave(true);
        // Comes after the save, so an interruption before it repeats the move instead of losing
        // songs.
        FileUtilities.DeleteFile(FileName);
    }
}
