namespace Starlume;

/// <summary>Difficulty of a generated level.</summary>
public enum GameDifficulty
{
    Easy = 0,
    Normal = 1,
    Hard = 2,
}
