using Starlume.Engine;

namespace Starlume;

/// <summary>A theme whose stars switch on pieces of its scene, which then stay.</summary>
public abstract class ScenicTheme : ThemeController
{
    protected sealed override void OnChangeActionPhase(Message message)
    {
        if (message.data is int stars) OnStars(stars);
    }

    /// <param name="stars">Stars and crowns reached, 0 to 6.</param>
    protected abstract void OnStars(int stars);
}

/// <summary>Birds at the first star; waves and foam at the third.</summary>
public sealed class ThemeBlueSky : ScenicTheme
{
    public Node? chim;
    public Node? song;
    public Node? botbien;

    protected override void OnStars(int stars)
    {
        if (stars == 1) ScenePieces.Show(chim);
        if (stars == 3) ScenePieces.Show(song, botbien);
    }
}

/// <summary>Leaves at the first star, birds at the third.</summary>
public sealed class ThemeValley : ScenicTheme
{
    public Node? effectLacay;
    public Node? effectChim;

    protected override void OnStars(int stars)
    {
        if (stars == 1) ScenePieces.Show(effectLacay);
        if (stars == 3) ScenePieces.Show(effectChim);
    }
}

/// <summary>A ball and quicker clouds at the first star, birds at the second, coloured clouds at the third.</summary>
public sealed class ThemeSummer : ScenicTheme
{
    public Node? chim;
    public CloudsMove[] clouds = [];
    public ClipPlayer? ballAnm;

    /// <summary>Seconds for one crossing.</summary>
    public float speed_1_star_clouds = 15;
    public Color colorClouds = Color.White;

    protected override void OnStars(int stars) =>
        StarReactions.Summer(this, stars, chim, clouds, ballAnm, speed_1_star_clouds, colorClouds);
}

/// <summary>A stadium: every star plays the goal animation; the first brings clouds, the second smoke.</summary>
public sealed class ThemeWorldCup : ScenicTheme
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

    protected override void OnStars(int stars) => StarReactions.Stadium(this, stars, goal, goalRend, [cloud1, cloud2], [smoke1, smoke2]);
}

/// <summary>Planes from the first star on, fireworks from the second.</summary>
public sealed class ThemeIndependenceDay : ScenicTheme
{
    public FireworkShow[] fireworks = [];
    public ClipPlayer? planes;

    /// <summary>Seconds between two bursts of one firework.</summary>
    public float minRandomFirework;
    public float maxRandomFirework;

    protected override void OnStars(int stars) =>
        StarReactions.AirShow(this, stars, planes, fireworks, minRandomFirework, maxRandomFirework);
}

/// <summary>A theme that only has pictures of its own.</summary>
public sealed class GlintmouseTheme : ThemeController;

/// <summary>A theme that only has pictures of its own.</summary>
public sealed class ThemeQuorra : ThemeController;
