using Starlume.Engine;

namespace Starlume.RealRound;

/// <summary>Runs the desktop program with its own options, in real time, and plays the first song to its end.</summary>
internal static class Program
{
    private static int Main(string[] arguments)
    {
        var node = new Node("Player");
        node.Keep();
        var player = node.Add<Player>();
        var exit = Desktop.Program.Main(arguments);
        return exit == 0 && !player.IsDone ? 1 : exit;
    }
}
