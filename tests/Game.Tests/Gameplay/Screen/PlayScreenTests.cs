using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class PlayScreenTests
{
    [Fact]
    public void A_chosen_song_loads_starts_with_a_tap_and_ends_in_the_result()
    {
        using var game = new PlayScreen();
        game.Play(PlayScreen.Song(101));
        game.Host.Until(() => PlayScreen.IsOpen(Scenes.ResultUI), 400, "The result");
    }
}
