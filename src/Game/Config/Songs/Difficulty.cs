namespace Starlume;

/// <summary>Difficulty class of a song's chart.</summary>
public enum Difficulty
{
    SuperEasy = 0,
    Easy = 1,
    Normal = 2,
    Advanced = 3,
    SuperHard = 4,

    /// <summary>How many there are.</summary>
    NUM_TYPE = 5,
}
