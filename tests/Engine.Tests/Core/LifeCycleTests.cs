/*
 * Checks when components are called, and what becomes of nodes, statics, requests and queued work
 * when a world is discarded. Recorders write their callbacks to the shared list Calls; a test
 * steps the world, then reads and empties the list through Heard. The later tests restart the
 * world while tasks or threads of the old one are still running, so there the order of starting,
 * restarting and releasing is the point of the test.
 */
namespace Starlume.Engine.Tests;

public sealed class LifeCycleTests : IDisposable
{
    /// <summary>
    /// Static, so that all recorders write to one list in the order of their calls. Restart must
    /// empty it as well, which the test of a fresh world asserts.
    /// </summary>
    private static readonly List<string> Calls = [];
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    private class Recorder : Component
    {
        public string Label = "";
        public Action<string>? Then;

        public override void OnCreate() => Say("create");
        public override void OnEnable() => Say("enable");
        public override void OnStart() => Say("start");
        public override void OnFrame() => Say("frame");
        public override void OnLateFrame() => Say("late");
        public override void OnDisable() => Say("disable");
        public override void OnDestroy() => Say("destroy");

        private void Say(string what)
        {
            Calls.Add(Label + what);
            // Runs after the call is noted, so a callback that throws here still appears in the
            // list.
            Then?.Invoke(what);
        }
    }

    /// <summary>
    /// Wakes after a plain Recorder, even when it sits higher in the tree.
    /// </summary>
    [WakeOrder(10)]
    private sealed class LateRecorder : Recorder;

    /// <summary>
    /// Empties the list too, so each assertion sees only the calls since the last one.
    /// </summary>
    private static string Heard()
    {
        var heard = string.Join(" ", Calls);
        Calls.Clear();
        return heard;
    }

    [Fact]
    public void Callbacks_come_in_their_order()
    {
        var node = new Node("a");
        node.Add<Recorder>();
        Assert.Equal("create enable", Heard());
        _world.Step();
        Assert.Equal("start frame late", Heard());
        // Off and on again between two steps gives disable and enable at once, but no second
        // start.
        node.Active = false;
        node.Active = true;
        _world.Step();
        Assert.Equal("disable enable frame late", Heard());
        // Destroy only marks the node: it lives through one more frame, and disable and destroy
        // come at the end of that step.
        node.Destroy();
        Assert.True(node.Alive());
        _world.Step();
        Assert.Equal("frame late disable destroy", Heard());
        Assert.False(node.Alive());
    }

    [Fact]
    public void An_inactive_branch_wakes_only_when_it_first_becomes_active_and_by_order_number()
    {
        var root = new Node("root") { Active = false };
        // The late recorder is added first and to the parent, so only its order number can put it
        // behind the child's. Each component gets create and enable together before the next one
        // wakes.
        root.Add(new LateRecorder { Label = "L." });
        new Node("child", root).Add(new Recorder { Label = "C." });
        _world.Step();
        Assert.Equal("", Heard());
        root.Active = true;
        Assert.Equal("C.create C.enable L.create L.enable", Heard());
    }

    [Fact]
    public void A_failing_callback_ends_only_itself()
    {
        _world.Expect("broken");
        var node = new Node("a");
        node.Add(new Recorder { Then = what => { if (what == "frame") throw new InvalidOperationException("broken"); } });
        // Two steps show that the late call still follows the failed frame and that the component
        // is called again in the next frame.
        _world.Step(2);
        Assert.Equal("create enable start frame late frame late", Heard());
    }

    [Fact]
    public void A_fresh_world_knows_nothing_of_the_old_one()
    {
        Calls.Add("old");
        new Node("kept").Keep();
        Prefs.SetInt("value", 5);
        Clock.Scale = 0.5f;
        _world.Step(3);
        // The kill comes only three steps after the preference was set, before it is written, so
        // it is gone as well.
        _world.Restart(kill: true);
        Assert.Null(SceneTree.FindNode("kept"));
        Assert.Equal(0, Prefs.GetInt("value"));
        Assert.Equal((1f, 0), (Clock.Scale, Clock.Frame));
        Assert.Empty(Calls);
        Assert.Empty(Statics.Unrenewed());
    }

    [Fact]
    public void A_request_without_an_answer_ends_with_its_world()
    {
        Device.IsForcedOffline = false;
        // This transport answers only by being cancelled. Background can therefore become idle
        // after the restart only if the end of the world cancels the request.
        WebCall.Transport = static async (_, cancel) =>
        {
            await Task.Delay(Timeout.Infinite, cancel);
            return new HttpResponseMessage();
        };
        WebCall.Get("https://silent.example/").Start();
        _world.Step();
        Assert.True(Background.IsBusy);
        _world.Restart(kill: true);
        _world.Until(() => !Background.IsBusy);
    }

    [Fact]
    public void What_an_old_world_began_never_arrives_in_the_next()
    {
        var arrived = new List<string>();
        // Holds back the work of both worlds until the second one runs, so the old results would
        // arrive there if nothing stopped them.
        var gate = new TaskCompletionSource();
        _world.Step();
        var old = Task.Run(() => Deliver("old"));
        _ = Await("old");
        _world.Restart(kill: true);
        var own = Task.Run(() => Deliver("new"));
        _ = Await("new");
        gate.SetResult();
        // Both posts must be in before the steps that deliver them. The awaited parts need no
        // wait, as they resume through the main queue.
        Task.WaitAll(old, own);
        _world.Step(2);
        Assert.Equal(["new", "new awaited"], arrived.Order());

        async Task Deliver(string name)
        {
            // Goes on off the main thread, so the hand-over is an explicit Post. Await below keeps
            // its context instead and resumes through the queue of the world it began in.
            await gate.Task.ConfigureAwait(false);
            MainQueue.Post(() => arrived.Add(name));
        }

        async Task Await(string name)
        {
            await gate.Task;
            arrived.Add($"{name} awaited");
        }
    }

    [Fact]
    public void Work_that_is_unfinished_when_a_test_ends_does_not_hang_the_run()
    {
        // xUnit would wait for it, and no frame comes any more.
        Assert.IsType<MainQueue>(SynchronizationContext.Current);
        Work();

        // An async void method reports its start to the current synchronization context, and the
        // delay outlasts the test. The assertion above makes sure that this context is the
        // MainQueue.
        static async void Work() => await Task.Delay(100);
    }

    [Fact]
    public void Threads_that_hand_over_work_while_a_world_is_discarded_do_not_block_it()
    {
        var isOver = false;
        var threads = Enumerable.Range(0, 4).Select(_ => Task.Run(Deliver)).ToArray();
        // Restarts on a task of its own, so that a deadlock ends in a failed wait after five
        // minutes instead of a hung run.
        var restarts = Task.Run(() =>
        {
            for (var i = 0; i < 300; i++)
            {
                _world.Restart(kill: true);
                _world.Step();
            }
        });
        var isDone = restarts.Wait(TimeSpan.FromMinutes(5));
        // Set even when the restarts did not finish, as the posting threads would otherwise run on
        // for ever.
        Volatile.Write(ref isOver, true);
        Assert.True(isDone && Task.WaitAll(threads, TimeSpan.FromMinutes(5)));

        void Deliver()
        {
            while (!Volatile.Read(ref isOver)) MainQueue.Post(static () => { });
        }
    }
}
