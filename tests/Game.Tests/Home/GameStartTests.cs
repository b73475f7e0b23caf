/*
 * Starts the game with default arguments and waits until more than five song covers are loaded and
 * opaque before checking which song comes first.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

public sealed class GameStartTests
{
    [Fact]
    public void The_program_starts_with_the_song_list()
    {
        using var game = new GameDriver();
        game.Until(() => SceneTree.FindAll<SongCover>() is { Count: > 5 } covers
            && covers.TrueForAll(cover => cover.Picture.Alive() && cover.img!.Alpha == 1));
        var first = SceneTree.Find<SongCardUGUI>()!;
        Assert.Equal("Ode to Joy", first.Model.songName);
    }
}
