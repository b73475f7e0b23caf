using Starlume.Engine;

namespace Starlume;

/// <summary>What was reached in a song: stars one by one, and from the fourth on crowns in their places.</summary>
public sealed class StarRow : Component
{
    public List<UiImage> slots = [];
    public Sprite star = null!;
    public Sprite missing = null!;
    public Sprite crown = null!;

    /// <param name="reached">0 to 6.</param>
    public void Show(int reached)
    {
        for (var i = 0; i < slots.Count; i++) slots[i].Sprite = SpriteAt(i, reached);
    }

    /// <summary>The picture of a place when so much is reached.</summary>
    public Sprite SpriteAt(int slot, int reached) => reached > slot + slots.Count ? crown : reached > slot ? star : missing;
}
