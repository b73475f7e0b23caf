using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Keeps the day's best challenge scores on this device, and exchanges them with the server. A day ends at midnight, UTC.
/// </summary>
public static class ChallengeScores
{
    private const string DayKey = "CHALLENGE_DAY";

    /// <summary>What the server has accepted in this run.</summary>
    private static readonly Dictionary<GAME_PLAY_MODE, int> Sent = [];

    public static readonly GAME_PLAY_MODE[] Modes =
        [GAME_PLAY_MODE.CHALLENGE_BEGINNER, GAME_PLAY_MODE.CHALLENGE_SKILLED, GAME_PLAY_MODE.CHALLENGE_MASTER];

    /// <summary>The name of a challenge on the server.</summary>
    public static string KeyOf(GAME_PLAY_MODE mode) => mode switch
    {
        GAME_PLAY_MODE.CHALLENGE_BEGINNER => "beginner",
        GAME_PLAY_MODE.CHALLENGE_SKILLED => "skilled",
        _ => "master",
    };

    /// <summary>Enters a finished game, if it was a challenge.</summary>
    public static void Report(int score)
    {
        if (!GlobalService.Instance.IsChallengeMode) return;
        ForgetYesterday();
        var mode = GlobalService.Instance.PlayMode;
        Raise(ChallengeBestScore.MineKey, ChallengeBestScore.Mine, mode, score);
        Submit(mode, null);
    }

    /// <summary>Forgets the scores of an earlier day.</summary>
    public static void ForgetYesterday()
    {
        var today = DateOnly.FromDateTime(Clock.UtcNow).DayNumber;
        if (Prefs.GetInt(DayKey) == today) return;
        Prefs.SetInt(DayKey, today);
        Forget();
    }

    /// <summary>The scores are another account's. What a guest has won goes to the next account.</summary>
    public static void Forget()
    {
        Sent.Clear();
        Prefs.Delete(ChallengeBestScore.MineKey);
        Prefs.Delete(ChallengeBestScore.WorldKey);
    }

    /// <summary>
    /// Fetches boards, and notes their best scores. The player's own scores are sent first, since they may have been made offline or
    /// before signing in. The callback gets null after a failure.
    /// </summary>
    public static void Fetch(List<string> keys, Action<Dictionary<string, object>?> onDone)
    {
        ForgetYesterday();
        var modes = Array.FindAll(Modes, mode => keys.Contains(KeyOf(mode)));
        SubmitFrom(0);

        void SubmitFrom(int index)
        {
            if (index < modes.Length) Submit(modes[index], () => SubmitFrom(index + 1));
            else CloudBackend.Call<Dictionary<string, object>>("GetChallengeLeader", new() { ["challengeTypes"] = keys }, Take);
        }

        void Take(CloudResultData<Dictionary<string, object>> answer)
        {
            if (answer.code == CloudBackend.NoAnswer) LogV2.LogWarning("AddScore error");
            var boards = answer is { code: 0, result.Count: > 0 } ? answer.result : null;
            foreach (var mode in modes)
            {
                if (RowsOf(boards?.GetValueOrDefault(KeyOf(mode))) is [var best, ..])
                    Raise(ChallengeBestScore.WorldKey, ChallengeBestScore.World, mode, best.score);
            }

            onDone(boards);
        }
    }

    /// <summary>The readable rows of a board in an answer.</summary>
    public static List<UserCollectChallengeModel> RowsOf(object? board)
    {
        var rows = new List<UserCollectChallengeModel>();
        foreach (var entry in (board as IEnumerable<object> ?? []).OfType<IReadOnlyDictionary<string, object?>>())
        {
            if (!int.TryParse(Text("score"), CultureInfo.InvariantCulture, out var score)) continue;
            var row = new UserCollectChallengeModel { fbId = Text("facebook_id") ?? "", score = score };
            row.userName = Text("fbUsername") ?? row.userName;
            // The address may be relative to the server. The downloader would also read a local file.
            if (Text("fbAvatar") is { Length: > 0 } picture && Uri.TryCreate(new Uri(Deployment.Shared), picture, out var address)
                && address.Scheme is "http" or "https")
                row.linlAvatar = address.AbsoluteUri;
            rows.Add(row);

            string? Text(string key) =>
                entry.GetValueOrDefault(key) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : null;
        }

        return rows;
    }

    private static void Submit(GAME_PLAY_MODE mode, Action? onDone)
    {
        var score = ChallengeBestScore.Mine.GetBestScoreByType(mode);
        if (score == 0 || Sent.GetValueOrDefault(mode) == score || !PlayerDataService.Instance.IsLoginedFacebook())
        {
            onDone?.Invoke();
            return;
        }

        CloudBackend.Call<object>("ChallengeScoreUpdate", new() { ["challengeType"] = KeyOf(mode), ["score"] = score }, answer =>
        {
            if (answer.code == 0) Sent[mode] = score;
            onDone?.Invoke();
        });
    }

    private static void Raise(string key, ChallengeBestScore scores, GAME_PLAY_MODE mode, int score)
    {
        if (score <= scores.GetBestScoreByType(mode)) return;
        if (mode == GAME_PLAY_MODE.CHALLENGE_BEGINNER) scores.beginner = score;
        else if (mode == GAME_PLAY_MODE.CHALLENGE_SKILLED) scores.skilled = score;
        else scores.master = score;
        Prefs.SetString(key, JsonMapper.Plain.Write(scores));
        Prefs.Save();
    }
}
