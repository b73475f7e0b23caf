using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>What themes and backgrounds do with the pieces of their scenes. Missing pieces are skipped.</summary>
public static class ScenePieces
{
    public static void Show(params ReadOnlySpan<Node?> pieces)
    {
        foreach (var piece in pieces)
            if (piece.Alive()) piece.Active = true;
    }

    public static void ShowOnly(this Node[] pieces, int index)
    {
        for (var i = 0; i < pieces.Length; i++) pieces[i].Active = i == index;
    }

    /// <summary>Shows an entry of a table of pictures, if the table has it.</summary>
    public static void ShowEntry(this SpriteRenderer? renderer, Sprite[] pictures, int index)
    {
        if (renderer.Alive() && index < pictures.Length) renderer.Sprite = pictures[index];
    }

    /// <summary>Plays the player's first clip from its start.</summary>
    public static void Replay(this ClipPlayer player) => player.Play(player.Clips[0].Name);

    /// <summary>A routine that plays an animation again and again, after random pauses in real seconds.</summary>
    public static IEnumerator ReplayAtRandom(this ClipPlayer player, float shortestPause, float longestPause) =>
        RepeatAtRandom(shortestPause, longestPause, () => player.IfAlive()?.Replay());

    /// <summary>A routine that calls back after each pause.</summary>
    public static IEnumerator RepeatAtRandom(float shortestPause, float longestPause, Action action)
    {
        var wait = new ReusableWait();
        while (true)
        {
            yield return wait.RealSeconds(Rand.Range(shortestPause, longestPause));
            action();
        }
    }
}
