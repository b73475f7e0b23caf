using System.Collections;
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

    /// <summary>Shows what was reached one after the other, each with a sound of its own.</summary>
    public IEnumerator Reveal(int reached)
    {
        for (var i = 1; i <= reached; i++)
        {
            Show(i);
            var slot = (i - 1) % slots.Count;
            slots[slot].Node.PopIn();
            AudioEffectManager.Instance.PlayReactStar(slot);
            yield return Wait.RealSeconds(0.28);
        }
    }

    private Sprite SpriteAt(int slot, int reached) => reached > slot + slots.Count ? crown : reached > slot ? star : missing;
}
