namespace Starlume.Engine;

/// <summary>
/// What the main thread wants of a voice. Each change of place has its own number, so that later orders may
/// replace one that the mixer has not seen yet without losing it.
/// </summary>
/// <param name="Move">Number of the last change of place.</param>
/// <param name="Position">Where it went, in the clip's samples.</param>
/// <param name="Delay">Silence before it sounds, in the mixer's frames.</param>
internal sealed record Cue(AudioClip? Clip, bool IsPlaying, int Move, double Position, double Delay)
{
    public static readonly Cue None = new(null, false, 0, 0, 0);

    public Cue MoveTo(double position, double delay = 0) => this with { Move = Move + 1, Position = position, Delay = delay };
}

/// <summary>What the mixer last did with a voice. Positions count the clip's samples and run on through the laps of a loop.</summary>
/// <param name="Move">The change of place that this follows.</param>
/// <param name="Frame">The mixer's frame at which the position holds.</param>
/// <param name="Start">Where it began to sound.</param>
/// <param name="Step">The clip's samples that pass with each frame.</param>
/// <param name="Played">Frames that it has sounded in all, its delays among them.</param>
/// <param name="IsQuiet">Nothing of it is still to be heard.</param>
internal readonly record struct VoiceReport(
    int Move, long Frame, double Position, double Start, double Step, long Played, bool IsMoving, bool HasEnded, bool IsQuiet);
