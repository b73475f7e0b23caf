namespace Starlume.Engine;

/// <summary>
/// The main thread's command for a voice. Each seek has its own number, so that a later command can
/// replace one that the mixer has not seen yet without losing the seek.
/// </summary>
/// <param name="Move">Number of the last seek.</param>
/// <param name="Position">The seek's target, in the clip's samples.</param>
/// <param name="Delay">Silence before it sounds, in the mixer's frames.</param>
internal sealed record Cue(AudioClip? Clip, bool IsPlaying, int Move, double Position, double Delay)
{
    public static readonly Cue None = new(null, false, 0, 0, 0);

    public Cue MoveTo(double position, double delay = 0) => this with { Move = Move + 1, Position = position, Delay = delay };
}

/// <summary>
/// The mixer's last report on a voice. Positions are in the clip's samples and keep growing through the repeats of a loop.
/// </summary>
/// <param name="Move">The seek that this report follows.</param>
/// <param name="Frame">The mixer's frame at which the position holds.</param>
/// <param name="Start">Where it began to sound.</param>
/// <param name="Step">The clip's samples that pass with each frame.</param>
/// <param name="Played">Frames that it has sounded in all, its delays among them.</param>
/// <param name="IsQuiet">Nothing of it is still to be heard.</param>
internal readonly record struct VoiceReport(
    int Move, long Frame, double Position, double Start, double Step, long Played, bool IsMoving, bool HasEnded, bool IsQuiet);
