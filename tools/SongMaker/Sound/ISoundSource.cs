namespace Starlume.SongMaker.Sound;

/// <summary>A note as it sounds: seconds, MIDI pitch, and a level around 1.</summary>
public readonly record struct Tone(double Start, double Length, int Pitch, double Level);

/// <summary>Something that turns notes into sound, written into an empty target.</summary>
public interface ISoundSource
{
    void Render(IReadOnlyList<Tone> tones, Stereo target);
}
