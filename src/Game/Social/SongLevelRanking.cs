using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of a song's ranking page.</summary>
public sealed class SongLevelRanking : Component
{
    public void OnSet(object? data) { }
}
