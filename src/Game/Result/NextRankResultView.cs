using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the card that tells the place which a game has reached.</summary>
public sealed class NextRankResultView : Component
{
    /// <summary>Null until the rank is decided, then whether there is one to show.</summary>
    public static bool? FinishRankProcess { get; set; }
}
