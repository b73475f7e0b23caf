using Starlume.Engine;

namespace Starlume;

/// <summary>The free continues that the player has won. Without any it is not seen.</summary>
public sealed class HeartGroup : Component
{
    public UiNumber countHeart = null!;

    public void SetValue(int value)
    {
        countHeart.Value = value;
        Node.Active = value > 0;
    }
}
