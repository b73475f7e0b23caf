// What the chart loader asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

internal sealed class StarlumeGameplayData : Singleton<StarlumeGameplayData>
{
    public Difficulty difficult;
}
