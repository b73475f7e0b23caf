using System.Diagnostics.Tracing;

namespace Starlume.Engine;

public sealed partial class Headless
{
    [KeptAcrossWorlds] private static readonly TestStarts Starts = new();
    [KeptAcrossWorlds] private static SynchronizationContext? _context;

    /// <summary>
    /// xUnit gives each test method a context of its own, and at the end waits for whatever was begun in it. Work of the game that
    /// still needs frames then would hang the run. So the method gets back the context that the world has installed, if there is one.
    /// </summary>
    private sealed class TestStarts : EventListener
    {
        protected override void OnEventSourceCreated(EventSource eventSource)
        {
            if (eventSource.Name == "xUnit.TestEventSource") EnableEvents(eventSource, EventLevel.Informational);
        }

        protected override void OnEventWritten(EventWrittenEventArgs eventData)
        {
            if (eventData.EventName == "TestStart") SynchronizationContext.SetSynchronizationContext(_context);
        }
    }
}
