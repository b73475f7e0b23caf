namespace Starlume.Engine;

public sealed class Template
{
    public static Template? TryFind(string path) => null;
    public Node Build() => throw new InvalidOperationException();
}
