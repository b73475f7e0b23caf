/*
 * Checks playing, limits and opening of songs in the native player. SP and StarlumeNativeAudio act
 * on the same player: a file opened through one is played and measured through the other. Each
 * test runs in its own headless host and uses Open to write a silent wave file and wait until it
 * is ready.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Audio;

public class SongPlayerTests
{
    /// <summary>
    /// At speed 2, one second of game time moves the song by two: from 3 to about 5, and after the
    /// pause from the held position to 2 s later.
    /// </summary>
    [Fact]
    public void A_song_plays_from_any_place_at_its_speed_and_goes_on_after_a_pause()
    {
        using var host = new Headless();
        var player = StarlumeNativeAudio.Instance;
        Open(host, "song.wav", seconds: 10);
        player.SetPlayingSpeed(2);
        player.Seek(3);
        player.SetPlayOrPause(true);
        host.Run(1);

        Assert.Equal(10, player.GetClipLength(), 3);
        Assert.InRange(player.GetCurrentTimeInClip(), 4.9, 5.1);

        player.SetPlayOrPause(false);
        var paused = player.GetCurrentTimeInClip();
        host.Run(1);
        Assert.Equal((false, paused), (player.IsPlay(), player.GetCurrentTimeInClip()));
        player.SetPlayOrPause(true);
        host.Run(1);
        Assert.Equal(paused + 2, player.GetCurrentTimeInClip(), 0.1f);
    }

    /// <summary>
    /// Speed is held to 1 to 4, volume to 0 to 1, and position to 0 to the song's length, here 2.
    /// With no song open the length is a tiny positive number, not 0.
    /// </summary>
    [Fact]
    public void Values_stay_in_their_range()
    {
        using var host = new Headless();
        Assert.Equal(1e-15f, StarlumeNativeAudio.Instance.GetClipLength());
        Open(host, "song.wav", seconds: 2);

        (SP.playingSpeed, SP.volume, SP.playingPosition) = (0.5f, -0.2f, 500);
        Assert.Equal((1, 0, 2), (SP.playingSpeed, SP.volume, SP.playingPosition));
        (SP.playingSpeed, SP.volume, SP.playingPosition) = (6, 3, -3);
        Assert.Equal((4, 1, 0), (SP.playingSpeed, SP.volume, SP.playingPosition));
    }

    [Fact]
    public void An_open_song_goes_on_until_another_one_is_there()
    {
        using var host = new Headless();
        var path = Open(host, "one.wav", seconds: 2);
        // Moves off the start, so that a reopening of the same file would show as a return to 0.
        SP.playingPosition = 1;

        SP.OpenAudio(path);
        SP.OpenAudio(path + ".missing");
        SP.OpenAudio("");
        Assert.Equal((1, true), (SP.playingPosition, SP.isReadyToPlay));

        Open(host, "two.wav", seconds: 3);
        Assert.Equal((0, 3), (SP.playingPosition, SP.duration));
    }

    [Fact]
    public void A_broken_file_is_told_and_can_be_opened_once_it_is_mended()
    {
        using var host = new Headless();
        var path = Path.Combine(Files.DataFolder, "song.wav");
        File.WriteAllText(path, "no song");
        SP.OpenAudio(path);
        // Waits for the end of opening, since a broken file never becomes ready.
        host.Until(() => !SP.isOpeningAudio);
        Assert.Equal((true, false), (SP.isAudioError, SP.isReadyToPlay));

        Open(host, "song.wav", seconds: 1);
        Assert.False(SP.isAudioError);
    }

    /// <summary>
    /// Overwrites a file of the same name, which is how the broken song gets mended.
    /// </summary>
    private static string Open(Headless host, string name, int seconds)
    {
        var path = Path.Combine(Files.DataFolder, name);
        File.WriteAllBytes(path, Wave.Silence(seconds));
        SP.OpenAudio(path);
        host.Until(() => SP.isReadyToPlay);
        return path;
    }
}
