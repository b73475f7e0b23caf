using Starlume.Engine;

namespace Starlume;

/// <summary>What the game sends to the cloud backend after the login: the profile, best scores, and the question for the time.</summary>
internal static class CloudUpload
{
    private const string Nothing = "{}";

    /// <summary>The start of the year 9000; beyond it, date arithmetic would throw.</summary>
    private const long LatestTime = 221_845_392_000_000;

    private static bool _isUploading;
    private static bool _isDue;

    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>The body of a login or an upload.</summary>
    public static Dictionary<string, object?> BodyOf(PlayerDataModel profile)
    {
        LogActionService.Instance.LogAllActionForZel();
        return new()
        {
            ["user_data_raw"] = JsonMapper.General.Write(profile),
            ["log_action_2_raw"] = JsonMapper.Members.Write(LogActionService.Instance.GetLogAction()),
            ["quest"] = Nothing,
            ["achivement"] = Nothing,
            ["inbox"] = Nothing,
        };
    }

    public static void Send(Action<CloudLoginResult?>? callback)
    {
        // Each device makes its own gift playlist.
        var copy = JsonMapper.General.Read<PlayerDataModel>(JsonMapper.General.Write(Player.GetPlayerData()));
        copy.playlists?.RemoveAll(playlist => playlist.Id == Prefs.GetString(PlaylistManager.GiftIdKey));
        CloudBackend.Call<CloudLoginResult>("UpdateUserData", BodyOf(copy), answer =>
        {
            if (answer.code != 0) LogV2.LogWarning("UpdateUserData failed: " + answer.error);
            callback?.Invoke(answer.code == 0 ? answer.result : null);
        });
    }

    /// <summary>One at a time, since a later one could overtake an earlier one and be replaced by it.</summary>
    public static void Upload()
    {
        _isDue = _isUploading;
        if (_isUploading) return;
        _isUploading = true;
        var sent = Player.GetPlayerData();
        Send(reply =>
        {
            _isUploading = false;
            TakeReply(reply, sent);
            if (_isDue) Upload();
        });
    }

    private static void TakeReply(CloudLoginResult? reply, PlayerDataModel sent)
    {
        if (reply == null)
        {
            LogV2.LogWarning("UploadDataToParse: Sync data to Parse fail");
            return;
        }

        if (TakeTime(reply.server_time)) GlobalService.Instance.MarkTimeSynced();
        // The profile may have been replaced meanwhile, and the reply is not about the new one.
        if (reply is not { result_code: > 0, data: { } server } || sent != Player.GetPlayerData()) return;
        if (reply.result_code == CloudLoginResult.Accepted)
        {
            sent.index_update = server.index_update;
            sent.is_need_sync = false;
            // The next song may have begun.
            Player.SaveSoon();
        }
        else if (reply.result_code == CloudLoginResult.Reset)
        {
            ProfileCopies.Reset(server, ResetScope.Balances);
        }

        LogActionService.Instance.ResetLogModel();
    }

    public static void AskTime(Action<bool>? callback) => CloudBackend.Call<SyncTimeResult>("GetTimeServer", [], answer =>
    {
        var isGood = answer is { code: 0, result.result_code: 1 } && TakeTime(answer.result.server_time);
        if (isGood) GlobalService.Instance.MarkTimeSynced();
        else LogV2.LogWarning("Sync Time Error");
        callback?.Invoke(isGood);
    });

    /// <summary>Sets the server clock; returns false for a value that is not a time.</summary>
    public static bool TakeTime(long milliseconds)
    {
        if (milliseconds is <= 0 or > LatestTime) return false;
        GlobalService.Instance.SaveCurrentTimeServer(milliseconds);
        return true;
    }

    /// <summary>A child's score is not the account's.</summary>
    public static void SendBestScore(int songId, string contentId, int score)
    {
        if (score < 1 || songId >= LocalSong.START_ID || !Player.IsLoginedFacebook() || ABTestManager.Instance.IsInKidMode) return;
        CloudFunctionCache.Forget(PlayerSongModel.KeyOf(songId, contentId));
        var profile = Player.GetPlayerData();
        var row = new UserGlobalBySong
        {
            facebook_id = profile.facebook_id,
            facebook_name = profile.facebook_name,
            level = profile.Level,
            score = score,
            isVip = Player.VipMark,
            country = GeoLocationManager.Instance.CountryCode?.countryCode,
        };
        CloudBackend.Call<object>("SongScoreUpdate", new()
        {
            ["song_id"] = songId,
            ["qvn_id"] = contentId,
            ["multiplier"] = MultiplierSystem.Instance.CurrentMultiplier,
            ["usingMult"] = MultiplierSystem.Instance.IsUsingMultiplier,
            ["profile"] = JsonMapper.General.Write(row),
        }, null);
    }
}
