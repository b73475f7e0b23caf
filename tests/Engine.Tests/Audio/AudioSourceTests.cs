/*
 * Drives an AudioSource with no sound device, so that its time advances with the frames of a
 * Headless world at 100 frames per second. Each test starts from a fresh speaker node with a
 * five-second tone, gives orders to the source, runs the world and reads the time back.
 */
namespace Starlume.Engine.Tests;

public sealed class AudioSourceTests : IDisposable
{
    private readonly Headless _world = new(framesPerSecond: 100);
    private readonly AudioSource _source = new Node("speaker").Add<AudioSource>();

    public AudioSourceTests() => _source.Clip = Signals.Sine(440, 5);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Without_a_device_the_song_plays_in_the_time_of_the_frames()
    {
        _source.Play();
        _source.Pitch = 1.25f;
        _world.Run(2);
        Assert.Equal(2.5, _source.Time, 4);
        Assert.Equal(2.5, _source.SmoothTime, 4);
        // 4.1 s at pitch 1.25 make 5.125 s, just past the end of the clip.
        _world.Run(2.1);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void A_paused_song_is_moved_and_goes_on_from_there()
    {
        _source.Play();
        _source.Pause();
        _source.Time = 3;
        _world.Run(1);
        Assert.Equal(3, _source.Time, 6);
        _source.Resume();
        _world.Run(1);
        Assert.Equal(4, _source.Time, 4);
        _source.Stop();
        // Stop returns to 0 and forgets the pause, so Resume has nothing to continue.
        _source.Resume();
        Assert.Equal((false, 0), (_source.IsPlaying, _source.Time));
    }

    [Fact]
    public void A_minimised_game_is_silent_and_goes_on_where_it_was()
    {
        _source.Play();
        _world.Run(1);
        World.SetPaused(true);
        _world.Run(1);
        Assert.Equal((true, 1.0), (_source.IsPlaying, Math.Round(_source.Time, 4)));
        World.SetPaused(false);
        World.Frame(3600); // the first frame after an hour
        // One second was played before the pause, so the frame of an hour moved the song by only
        // one more. In full it would have run past the end.
        Assert.Equal(2, _source.Time, 4);
    }

    [Fact]
    public void Frames_keep_pace_with_the_named_song()
    {
        AudioOutput.Song = _source;
        _source.Play();
        // This step is not summed, which is why SmoothTime is expected 0.01 ahead of the sum.
        _world.Step();
        var sum = 0.0;
        for (var i = 0; i < 200; i++)
        {
            _world.Step();
            sum += Clock.SmoothDelta;
        }

        Assert.Equal(2, sum, 3);
        Assert.Equal(sum + 0.01, _source.SmoothTime, 3);
    }

    [Fact]
    public void It_falls_silent_with_its_node()
    {
        _source.Play();
        _world.Step();
        _source.Node.Destroy();
        // Destruction takes effect with the next step, so the source still plays here.
        Assert.True(_source.IsPlaying);
        _world.Step();
        Assert.False(_source.IsPlaying);
    }
}
