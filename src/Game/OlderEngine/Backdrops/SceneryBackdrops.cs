using System.Numerics;
using Starlume.Engine;

namespace Starlume;

// Each scene comes in two forms. The second one, a "reskin", brings its own notes and touch effects.

/// <summary>Birds at the first star; waves and foam at the third.</summary>
public class KeysActionPhaseThemes : IndipendentEffectActionThemes
{
    public Node? chim;
    public Node? song;
    public Node? botbien;

    protected override void OnPhase(int phase)
    {
        if (phase == 1) ScenePieces.Show(chim);
        if (phase == 3) ScenePieces.Show(song, botbien);
    }
}

/// <summary>The sea, with notes of its own.</summary>
public sealed class BlueSkyReskinThemesActionThemes : KeysActionPhaseThemes
{
    protected override (float Speed, float Height)[] Heights { get; } = [(2500, 315), (2600, 415), (2800, 515), (float.MaxValue, 615)];
}

/// <summary>Leaves at the first star, birds at the third.</summary>
public class BlueSkyActionPhaseThemes : IndipendentEffectActionThemes
{
    public Node? effectLacay;
    public Node? effectChim;

    protected override void OnPhase(int phase)
    {
        if (phase == 1) ScenePieces.Show(effectLacay);
        if (phase == 3) ScenePieces.Show(effectChim);
    }
}

/// <summary>The valley, with notes of its own.</summary>
public sealed class ValleyReskinThemesActionThemes : BlueSkyActionPhaseThemes
{
    protected override (float Speed, float Height)[] Heights { get; } = [(2650, 340), (3300, 550), (3500, 640), (float.MaxValue, 740)];
}

/// <summary>A ball and quicker clouds at the first star, birds at the second, coloured clouds at the third.</summary>
public class SummerActionPhaseThemes : IndipendentEffectActionThemes
{
    public Node? chim;
    public CloudsMove[] clouds = [];
    public ClipPlayer? ballAnm;

    /// <summary>Seconds for one crossing of a cloud from the first star on.</summary>
    public float speed_1_star_clouds = 15;
    public Color colorClouds = Color.White;

    protected override void OnPhase(int phase) =>
        StarReactions.Summer(this, phase, chim, clouds, ballAnm, speed_1_star_clouds, colorClouds);
}

/// <summary>The beach, with notes of its own.</summary>
public sealed class SummerReskinThemesActionThemes : SummerActionPhaseThemes;

/// <summary>A concert: a moving audience, bars that rise while notes are played, fire at the first star and notes at the third.</summary>
public class RockThemesActionThemes : IndipendentEffectActionThemes
{
    public Node? fireUp;
    public Node? musicNote1;
    public Node? musicNote2;
    public SpectrumController? spectrum;

    /// <summary>Pictures of the audience, which fade into each other in turn.</summary>
    public SpriteRenderer[] effects = [];

    private Tween? tween;

    public override void OnEnable()
    {
        base.OnEnable();
        tween?.Kill();
        tween = StarReactions.TakeTurns(this, effects);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        tween?.Kill();
    }

    public override void NoteTouched(bool touchOn, bool endRoundMidi) => spectrum.IfAlive()?.NoteTouch(touchOn, endRoundMidi);

    protected override void OnPhase(int phase)
    {
        if (phase == 1) ScenePieces.Show(fireUp);
        if (phase == 3) ScenePieces.Show(musicNote1, musicNote2);
    }
}

/// <summary>The concert, with notes of its own.</summary>
public sealed class RockReskinThemesActionThemes : RockThemesActionThemes;

/// <summary>A stadium: every star plays the goal animation; the first brings clouds, the second smoke.</summary>
public class WorldCupThemesActionThemes : IndipendentEffectActionThemes
{
    public Node? smoke1;
    public Node? smoke2;
    public Node? cloud1;
    public Node? cloud2;
    public ClipPlayer goal = null!;
    public SpriteRenderer goalRend = null!;

    public override void OnEnable()
    {
        base.OnEnable();
        StarReactions.Dim(goalRend);
    }

    protected override void OnPhase(int phase) => StarReactions.Stadium(this, phase, goal, goalRend, [cloud1, cloud2], [smoke1, smoke2]);
}

/// <summary>The stadium, with notes of its own. The sparks of long notes lie lower on a slow board.</summary>
public sealed class WorldCupReskinThemesActionThemes : WorldCupThemesActionThemes
{
    public float curPivot { get; private set; } = -0.31f;

    public override void OnChangeCameraSpeed(float speed)
    {
        var pivot = speed < 4500 ? -0.19f : speed < 5000 ? -0.15f : -0.13f;
        if (pivot == curPivot) return;
        curPivot = pivot;
        foreach (var light in effectTouch.IfAlive()?.getListMulti() ?? [])
            if (light.Get<Particles>() is { } sparks) sparks.Shift = new Vector2(0, pivot);
    }
}

/// <summary>Planes from the first star on, fireworks from the second.</summary>
public sealed class IndependenceDayAPThemes : ActionPhaseBGMainGameController
{
    public FireworkShow[] fireworks = [];
    public ClipPlayer? planes;

    /// <summary>Seconds between two bursts of one firework.</summary>
    public float minRandomFirework;
    public float maxRandomFirework;

    protected override void OnPhase(int phase) =>
        StarReactions.AirShow(this, phase, planes, fireworks, minRandomFirework, maxRandomFirework);
}
