using Starlume.Engine;

namespace Starlume;

/// <summary>The player's best score in each challenge level.</summary>
public class ChallengeBestScore
{
    public const string MineKey = "CHALLENGE_MYSCORE";
    public const string WorldKey = "CHALLENGE_WORLDSCORE";

    public int beginner;
    public int skilled;
    public int master;

    /// <summary>The stored records; all zero when there is none or it cannot be read.</summary>
    public static ChallengeBestScore Mine => Stored<ChallengeBestScore>(MineKey);
    public static ChallengeWorldBestScore World => Stored<ChallengeWorldBestScore>(WorldKey);

    public int GetBestScoreByType(GAME_PLAY_MODE mode) => mode switch
    {
        GAME_PLAY_MODE.CHALLENGE_BEGINNER => beginner,
        GAME_PLAY_MODE.CHALLENGE_SKILLED => skilled,
        _ => master,
    };

    private static T Stored<T>(string key) where T : class, new() =>
        Prefs.GetString(key) is { Length: > 0 } text && JsonMapper.Plain.TryRead<T>(text, out var scores, out _) ? scores : new T();
}

/// <summary>The same for all players.</summary>
public sealed class ChallengeWorldBestScore : ChallengeBestScore;
