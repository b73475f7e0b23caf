using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>The friends' records on disk, for the time until the server has answered.</summary>
public sealed partial class LevelRankingService
{
    public const string DATE_USE_LOCAL = "use_local_friend_cache";
    public const string CacheFile = "LocalRankCache";

    private const int CacheDays = 2;

    /// <summary>The friends' data came from the cache.</summary>
    public bool usingLocalData;

    /// <summary>The cache holds no friend although the player has some.</summary>
    public bool dataNotMatch;
    public bool debugLocal = true;

    private static int Today => Clock.Now.Year * 1000 + Clock.Now.DayOfYear;

    /// <summary>The step of the start. For a guest, the sign-in initialises the service.</summary>
    public static void StartIfSignedIn()
    {
        if (PlayerDataService.Instance.IsLoginedFacebook()) Instance.Initial();
    }

    public void Initial()
    {
        isInitial = true;
        OnLoadLocal();
    }

    public void SaveToLocal()
    {
        var text = FileUtilities.EncodeData(JsonMapper.General.Write(infoAllSong));
        if (FileUtilities.SaveFile(Encoding.UTF8.GetBytes(text), CacheFile) == null) return;
        Prefs.SetInt(DATE_USE_LOCAL, Today);
        Prefs.SaveSoon();
    }

    private void OnLoadLocal()
    {
        if (playerMe != null) return;
        LoadPlayerMe();
        infoAllSong = new();
        if (Device.IsOnline && Prefs.GetInt(DATE_USE_LOCAL) + CacheDays < Today) return;
        if (FileUtilities.LoadFile(CacheFile) is { Length: > 0 } bytes
            && JsonMapper.General.TryRead<AllSongRanking>(FileUtilities.DecodeData(Encoding.UTF8.GetString(bytes)), out var cached, out _))
        {
            // The song lists are built anew: updating their rows would give every friend the player's multiplier.
            infoAllSong.dicFriend = cached.dicFriend;
            usingLocalData = true;
        }
        else if (debugLocal)
        {
            LogV2.LogWarning("Khong co du lieu local phan ranking level");
        }

        if (infoAllSong.dicFriend.Count == 0 && Device.IsOnline)
            AskFriends(ids => dataNotMatch = ids is { Count: > 0 } && infoAllSong.dicFriend.Count == 0);
        else
            StartRoutine(IEUpdateNewRankingData(infoAllSong.GetAllFriendByList(), FinishParseUpdate, null));
    }
}
