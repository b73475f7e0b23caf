using System.Collections;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.RealRound;

/// <summary>Presses on until a song begins, plays each tile, and quits once the result has been shown.</summary>
internal sealed class Player : Component
{
    private const double Patience = 240;

    /// <summary>The song brought its three stars, and its record is in the profile.</summary>
    public bool IsDone { get; private set; }

    private static bool IsOver => SceneManager.Instance is { CurrentScene: Scenes.ResultUI };

    public override void OnEnable()
    {
        StartRoutine(Play());
        StartRoutine(GiveUp());
    }

    private static IEnumerator GiveUp()
    {
        yield return Wait.RealSeconds((float)Patience);
        Console.WriteLine($"No result after {Patience} s.");
        World.Quit();
    }

    private IEnumerator Play()
    {
        StartRoutine(PressOn());
        ScriptedHands? hands = null;
        GamePlayCore? board = null;
        ConfigSongDataItem? song = null;
        while (!IsOver)
        {
            if (GamePlayCore.IsInstanceValid())
            {
                if (board != GamePlayCore.Instance) hands = new ScriptedHands(board = GamePlayCore.Instance);
                hands!.PlayFrame();
                song = GlobalService.Instance.CurrentSongPlay;
            }

            yield return null;
        }

        yield return Wait.Seconds(2);
        var record = PlayerDataService.Instance.GetPlayerData().SongData[$"{song!.id}"];
        IsDone = record is { star: 3, score: > 0 };
        Console.WriteLine($"Played {song.songName}: {record.star} stars, {record.score} points");
        World.Quit();
    }

    /// <summary>Enter presses the main button of any screen, and starts the song.</summary>
    private static IEnumerator PressOn()
    {
        while (true)
        {
            yield return Wait.Seconds(0.5f);
            if (IsOver) yield break;
            if (GamePlayCore.IsInstanceValid() && GamePlayCore.Instance.isPlaying) continue;
            Keys.Press("Return");
            yield return null;
            Keys.Release("Return");
        }
    }
}
