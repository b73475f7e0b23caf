namespace Starlume;

/// <summary>How well a press met the perfect line. <see cref="NONE"/> means that no hit was judged yet.</summary>
public enum HitPrecision
{
    PERFECT = 0,
    GREAT = 1,
    GOOD = 2,
    COOL = 3,
    NONE = 4,
    BAD = 5,
}
