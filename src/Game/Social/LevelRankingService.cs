namespace Starlume;

/// <summary>Stub of the ranking by level: it never answers.</summary>
public static class LevelRankingService
{
    public static void GetGlobalRankingData(int start, int count, int type, Action onDone) { }
}
