using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A backdrop that shows an effect where a note is touched. Those of long notes lie higher the faster the board moves.</summary>
public class IndipendentEffectActionThemes : ActionPhaseBGMainGameController
{
    /// <summary>Scenes without touch effects have none.</summary>
    public EffectTouchPopularController? effectTouch;

    /// <summary>How much higher the effects of long notes lie at present.</summary>
    public float curY { get; private set; }

    /// <summary>Speeds up to which a height holds; the last one holds for all beyond.</summary>
    protected virtual (float Speed, float Height)[] Heights => [];

    public override void Fit(Camera view)
    {
        base.Fit(view);
        if (effectTouch.Alive()) effectTouch.myCam = view;
    }

    public override void NoteTouched(Vector2 wPos, int tileIndex, bool isLongNote) =>
        effectTouch.IfAlive()?.ShowEffectTouch(wPos, tileIndex, isLongNote);

    public override void NoteEnded(int tileIndex) => effectTouch.IfAlive()?.EndedEffectLong(tileIndex);

    public override void OnChangeCameraSpeed(float speed)
    {
        foreach (var (limit, height) in Heights)
        {
            if (speed > limit) continue;
            if (height == curY) return;
            curY = height;
            if (effectTouch.Alive()) effectTouch.AddYNoMulti = height;
            return;
        }
    }
}
