using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A backdrop's fixed pool of touch effects: a burst for each tap, and a light that stays while a long note is held.</summary>
public sealed class EffectTouchPopularController : Component
{
    private const int Free = -1;
    private const float BurstSeconds = 0.4f;
    private const float BoardUnit = 0.01f;

    /// <summary>The view that shows the board.</summary>
    public Camera? myCam;
    public List<Node> effectSimpleNotes = [];
    public List<Node> effectMultiNotes = [];

    /// <summary>The note that each light serves, or -1.</summary>
    public OrderedDictionary<Node, int> dicLong { get; } = [];

    /// <summary>Raises the lights, in their own units.</summary>
    public float AddYNoMulti { get; set; }

    /// <summary>Its units are the board's, whatever the size of the backdrop.</summary>
    public override void OnStart()
    {
        Node.Scale = new Vector2(BoardUnit) / (Node.Parent?.WorldScale ?? Vector2.One);
        foreach (var light in effectMultiNotes) dicLong.Add(light, Free);
    }

    public List<Node> getListMulti() => effectMultiNotes;

    /// <param name="vPos">On the screen for a tap, in the view (0 to 1) for a long note.</param>
    public void ShowEffectTouch(Vector2 vPos, int tileIndex, bool isLongNote)
    {
        if (!myCam.Alive()) return;
        if (isLongNote) LongEffect(myCam.ViewportToWorld(vPos), tileIndex);
        else SimpleEffect(myCam.ScreenToWorld(vPos));
    }

    public void EndedEffectLong(int index)
    {
        var place = PlaceOf(index);
        if (place < 0) return;
        dicLong.GetAt(place).Key.Active = false;
        dicLong.SetAt(place, Free);
    }

    private void LongEffect(Vector2 world, int index)
    {
        var place = PlaceOf(Free);
        if (place < 0) return;
        var light = dicLong.GetAt(place).Key;
        light.WorldPosition = world;
        light.Y += AddYNoMulti;
        light.Active = true;
        dicLong.SetAt(place, index);
    }

    private int PlaceOf(int index)
    {
        for (var i = 0; i < dicLong.Count; i++)
            if (dicLong.GetAt(i).Value == index) return i;
        return -1;
    }

    private void SimpleEffect(Vector2 world)
    {
        if (effectSimpleNotes.Count == 0) return;
        var burst = effectSimpleNotes.Find(effect => !effect.ActiveInHierarchy) ?? effectSimpleNotes[0];
        // Switching it off first starts it anew.
        burst.Active = false;
        burst.WorldPosition = world;
        burst.Active = true;
        Tween.Call(burst, BurstSeconds, () => burst.Active = false).RealTime();
    }
}
