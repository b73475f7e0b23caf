using Starlume.Engine;

namespace Starlume;

/// <summary>A view that the level loader tells which song it is loading.</summary>
public abstract class SongInfoView : Component
{
    public abstract void UpdateSongData(ConfigSongDataItem song);
}
