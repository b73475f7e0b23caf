/*
 * Times the decoding of the largest shipped song and the mixing of one block of sound. The song is
 * chosen by file size and read before any timing, so the disk does not count. Mix then builds a
 * mixer for each case, whose clock stands still until a block has been read.
 */
using Starlume.Engine;

namespace Starlume.Benchmarks;

public sealed class AudioBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            var file =
                BuiltIn.PathsBelow("local_song").Select(path => BuiltIn.FileOf(path)!).Where(
                    static path => path.EndsWith(".mp3") || path.EndsWith(".ogg"))
                .MaxBy(static path => new FileInfo(path).Length)!;
            var bytes = File.ReadAllBytes(file);
            yield return new Benchmark("The longest shipped song is decoded, beside the frames", 1000, () => AudioClip.Decode(bytes));

            // The device asks for 256 frames every 5.3 ms.
            var song = AudioClip.Decode(bytes);
            yield return Mix("256 frames of a song", song, 1, effects: 0);
            yield return Mix("256 frames of a song at speed 1.25 and its own pitch", song, 1.25f, effects: 0);
            yield return Mix("256 frames of that song with 8 effects at once", song, 1.25f, effects: 8);
        }
    }

    private static Benchmark Mix(string name, AudioClip song, float speed, int effects)
    {
        var now = 0.0;
        var mixer = new Mixer(() => now);
        // Voice 0 plays the song at the asked speed, and the others play the same clip at speed 1,
        // so 8 effects make nine voices.
        for (var i = 0; i <= effects; i++)
        {
            var voice = new Voice(mixer) { Clip = song, Loop = true, KeepPitch = true, Speed = i == 0 ? speed : 1 };
            voice.Time = i * 3;
            voice.Play();
        }

        // Room for 256 frames of two channels. The clock moves on by the same 256 frames after
        // each read.
        var stereo = new float[512];
        return new Benchmark(name, 1, () =>
        {
            mixer.Read(stereo);
            now += 256.0 / Mixer.Frequency;
        });
    }
}
