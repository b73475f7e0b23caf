namespace Starlume;

/// <summary>Why and how the current song is played.</summary>
public enum GAME_PLAY_MODE
{
    NORMAL = 0,
    CHALLENGE_BEGINNER = 1,
    CHALLENGE_SKILLED = 2,
    CHALLENGE_MASTER = 3,
    ONLINE = 4,
    TRIALTHEMES = 5,
    DAILY_QUEST = 6,
}
