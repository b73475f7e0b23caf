using Starlume.Engine;

namespace Starlume.Benchmarks;

/// <summary>The message bus under a load far beyond any real frame.</summary>
public sealed class MessageBenchmarks : IBenchmarks
{
    private const int Messages = 10_000;

    public IEnumerable<Benchmark> All
    {
        get
        {
            using var world = new Headless();
            var heard = 0;
            MessageBus.Instance.Initialize();
            MessageBus.Instance.Subscribe(MessageBusType.CoinChanged, _ => heard++);
            var message = new Message(MessageBusType.CoinChanged);
            yield return new Benchmark("10,000 messages of one frame are announced and delivered", 5, () =>
            {
                heard = 0;
                for (var i = 0; i < Messages; i++) MessageBus.Annouce(message);
                // More than one frame only where the machine is held up.
                while (heard < Messages) world.Step();
            });
        }
    }
}
