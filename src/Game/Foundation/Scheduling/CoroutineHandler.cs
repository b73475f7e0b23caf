using Starlume.Engine;

namespace Zelltone;

/// <summary>Hosts step routines of plain classes.</summary>
public sealed class CoroutineRunner : Component;

/// <summary>Gives plain classes a component on which their step routines run through scene loads.</summary>
public static class CoroutineHandler
{
    private static CoroutineRunner? runner;

    public static CoroutineRunner GetStaticCoroutineRunner()
    {
        if (runner.Alive()) return runner;
        var node = new Node("CoroutineRunner");
        node.Keep();
        return runner = node.Add<CoroutineRunner>();
    }
}
