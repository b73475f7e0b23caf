/*
 * Opens lobbies from local records and checks a full room's countdown and which start button its
 * host gets.
 */
namespace Starlume.Game.Tests.Battle;

/// <summary>The lobby of a custom room, with records in place of a server.</summary>
public sealed class LobbyTests
{
    [Fact]
    public void The_countdown_is_exact_at_any_frame_rate()
    {
        using var game = new GameDriver(framesPerSecond: 17.3);
        RoomSamples.OpenRoom(game, "me", 4);
        // Waiting for 59 to appear fixes the start of a displayed second, so 49.5 seconds later
        // the display is half-way through 10, clear of both edges.
        game.Until(() => GameDriver.TextOf("AutoStart/Seconds") == "59");
        game.Run(49.5);
        Assert.Equal("10", GameDriver.TextOf("AutoStart/Seconds"));
    }

    [Theory]
    [InlineData(true, "StartOnline")]
    [InlineData(false, "Start")]
    public void A_host_has_one_start_button(bool choosesSong, string button)
    {
        using var game = new GameDriver();
        if (!choosesSong) AbtestController.Instance.listAllAbtestModel.RemoveAll(static test => test.abName == "AB_VIP_CHOOSE_SONG_ONLINE");
        RoomSamples.OpenRoom(game, "me", 2);
        // The start button is looked for only after 1.1 seconds in the lobby.
        game.Run(1.1);
        Assert.Equal([button], new[] { "Start", "StartOnline" }.Where(GameDriver.CanReach));
    }
}
