namespace Starlume;

/// <summary>A step of a progression: the songs that are won when its count is reached.</summary>
public readonly record struct RewardStep(int Target, int Songs)
{
    /// <summary>Pairs the two lists of the configuration; steps that lack either value are dropped.</summary>
    public static List<RewardStep> Pair(List<int>? targets, List<int>? songs) =>
        [.. (targets ?? []).Zip(songs ?? [], (target, count) => new RewardStep(target, count)).Where(
            step => step is { Target: > 0, Songs: > 0 })];
}
