namespace Starlume.Engine;

/// <summary>The system's clipboard. Without a window it is a string in memory.</summary>
public static class Clipboard
{
    private static string _text = "";

    /// <summary>Set by the window.</summary>
    public static Func<string> Reader { get; set; } = static () => _text;

    public static Action<string> Writer { get; set; } = static text => _text = text;

    public static string Text
    {
        get => Reader();
        set => Writer(value);
    }
}
