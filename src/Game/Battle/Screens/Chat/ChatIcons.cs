using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a line that came from <see cref="ChatControllerZel"/>, such as "e3;e1;", as the icons that it names.</summary>
public sealed partial class ChatIcons : Component
{
    public UiImage[] icons = [];
    public Color color;

    /// <summary>Returns false, and hides itself, for any other line.</summary>
    public bool Show(string content)
    {
        var names = IconLine().IsMatch(content) ? content.Split(';', StringSplitOptions.RemoveEmptyEntries) : [];
        Node.Active = names.Length > 0;
        for (var i = 0; i < icons.Length; i++)
        {
            icons[i].Node.Active = i < names.Length;
            icons[i].Color = color;
            icons[i].Icon = names.ElementAtOrDefault(i);
        }

        return names.Length > 0;
    }

    /// <summary>As many as can be picked, of those that there are.</summary>
    [GeneratedRegex(@"\A(e([1-9]|1[0-2]);){1,4}\z")]
    private static partial Regex IconLine();
}
