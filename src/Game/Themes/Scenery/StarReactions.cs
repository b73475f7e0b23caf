using Starlume.Engine;

namespace Starlume;

/// <summary>What stars do to the scenes that both play engines have.</summary>
internal static class StarReactions
{
    private const float AudienceSeconds = 2;
    private const float BlurSeconds = 2;
    private const float GoalSeconds = 5;

    /// <summary>A ball and quicker clouds, then birds, then coloured clouds.</summary>
    /// <param name="cloudSeconds">For one crossing.</param>
    public static void Summer(Component scene, int stars, Node? birds, CloudsMove[] clouds, ClipPlayer? ball, float cloudSeconds,
        Color cloudColor)
    {
        switch (stars)
        {
            case 1:
                if (ball.Alive()) scene.StartRoutine(ball.ReplayAtRandom(8, 20));
                foreach (var cloud in clouds)
                {
                    cloud.speed = cloudSeconds;
                    cloud.randomDelay = cloudSeconds - 5;
                }

                break;
            case 2:
                ScenePieces.Show(birds);
                break;
            case 3:
                foreach (var cloud in clouds) cloud.rend.Color = cloudColor;
                break;
        }
    }

    /// <summary>Every star plays the goal; the first brings clouds, the second smoke.</summary>
    public static void Stadium(Component scene, int stars, ClipPlayer goal, SpriteRenderer goalPicture, Node?[] clouds, Node?[] smoke)
    {
        if (stars == 1) ScenePieces.Show(clouds);
        if (stars == 2) ScenePieces.Show(smoke);
        goal.Replay();
        Tween.Call(scene, GoalSeconds, () =>
        {
            goal.Stop();
            Dim(goalPicture);
        }).RealTime();
    }

    public static void Dim(SpriteRenderer picture) => picture.FadeTo(0.1f, 0.1f);

    /// <summary>Planes from the first star on, fireworks from the second.</summary>
    /// <param name="shortestPause">Seconds between two bursts of one firework.</param>
    public static void AirShow(Component scene, int stars, ClipPlayer? planes, FireworkShow[] fireworks, float shortestPause,
        float longestPause)
    {
        if (stars == 1 && planes.Alive()) scene.StartRoutine(planes.ReplayAtRandom(5, 14));
        if (stars != 2) return;
        foreach (var firework in fireworks) firework.ActiveEffect(shortestPause, longestPause);
    }

    /// <summary>Pictures that fade into each other in turn, without end.</summary>
    public static Tween? TakeTurns(Component scene, SpriteRenderer[] pictures)
    {
        if (pictures.Length == 0) return null;
        var round = new TweenSequence(scene);
        for (var i = 0; i < pictures.Length; i++)
            round.Append(pictures[i].FadeTo(1, AudienceSeconds)).Append(
                pictures[(i + pictures.Length - 1) % pictures.Length].FadeTo(0, AudienceSeconds));
        return round.Loop(-1);
    }

    /// <summary>Switches the backdrop's state behind blurred layers, which then fade away and uncover the effects of the phase.</summary>
    public static void ChangeBehindBlur(UiStates backdrop, int phase, SpriteRenderer[] blur, Node[] effects)
    {
        backdrop.Set(phase);
        Tween? last = null;
        foreach (var layer in blur)
        {
            layer.Enabled = true;
            layer.Alpha = 1;
            last = layer.FadeTo(0, BlurSeconds);
        }

        last?.OnDone(() => effects.ShowOnly(phase));
    }
}
