using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The touch effects of one board: each held note has one, and it is used again afterwards.</summary>
public sealed class NoteTouchEffectManagement
{
    /// <summary>Units from the left edge of the template at which unused effects wait.</summary>
    private const float OutOfView = 100;

    private readonly Camera noteCamera;
    private readonly NoteTouchEffect baseEffectScript;

    public NoteTouchEffectManagement(Camera noteCamera, NoteTouchEffect noteMultiTouchEffectScript)
    {
        this.noteCamera = noteCamera;
        baseEffectScript = noteMultiTouchEffectScript;
        queEffect.Enqueue(baseEffectScript);
    }

    /// <summary>Free effects.</summary>
    public Queue<NoteTouchEffect> queEffect { get; } = new();

    /// <summary>The running effect of each held note.</summary>
    public Dictionary<Node, NoteTouchEffect> dicEffect { get; } = [];

    public void OnTouchDown(Component note, TouchCover touch)
    {
        // A second press of a held note moves its light.
        if (!dicEffect.TryGetValue(note.Node, out var effect))
            dicEffect[note.Node] = effect = queEffect.TryDequeue(out var free) ? free : baseEffectScript.Instantiate();
        var place = noteCamera.ScreenToWorld(touch.position);
        effect.OnTouchDown(place.X, place.Y);
    }

    public void OnTouchUp(Component note)
    {
        if (!dicEffect.Remove(note.Node, out var effect)) return;
        effect.OnTouchUp();
        queEffect.Enqueue(effect);
    }

    public void OnGameReset()
    {
        var place = noteCamera.Node.WorldPosition - new Vector2(baseEffectScript.Node.WorldScale.X + OutOfView, 0);
        foreach (var effect in queEffect) effect.Node.WorldPosition = place;
    }
}
