using Starlume.Engine;

namespace Music.QVN;

/// <summary>Lets an async method on the main thread wait on the world's clock, so that tests drive its time-outs.</summary>
internal static class FrameWait
{
    /// <summary>
    /// Checks once a frame. Returns true as soon as the condition holds, false when the seconds of real time are up first.
    /// </summary>
    public static async Task<bool> Until(Func<bool> condition, double seconds)
    {
        var due = Wait.RealSeconds(seconds);
        do
        {
            // The main queue resumes the method in the next frame.
            await Task.Yield();
            if (condition()) return true;
        }
        while (!due.IsDone);
        return false;
    }
}
