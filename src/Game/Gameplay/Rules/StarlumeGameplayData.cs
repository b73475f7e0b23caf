namespace Starlume;

/// <summary>What the charts of a song tell the screens about it.</summary>
public sealed class StarlumeGameplayData : Singleton<StarlumeGameplayData>
{
    public Difficulty difficult;
}
