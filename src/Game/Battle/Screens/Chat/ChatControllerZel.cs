using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A chat of icons: the player picks up to four, and they are sent as one line of their names. An older form of the room's chat,
/// which the testers' panel opens.
/// </summary>
public sealed class ChatControllerZel : ClientHandler
{
    private const int MostPicked = 4;

    /// <summary>The icons to pick, and those that were picked.</summary>
    public Node tableIcon = null!;
    public Node gridObj = null!;
    public ChatItem iconChat = null!;

    /// <summary>How many there are, named "e1" and so on.</summary>
    public int iconNumber = 12;

    private readonly List<ChatItem> _picked = [];
    private NodePool? _pool;

    public int iconLimit => _picked.Count;

    public override void OnStart()
    {
        _pool = new NodePool(iconChat.Node, gridObj);
        for (var i = 1; i <= iconNumber; i++)
        {
            var icon = iconChat.Node.Copy(tableIcon, static copy => copy.Active = true).Need<ChatItem>();
            icon.Show($"e{i}", ToChat);
        }
    }

    public void ToChat(ChatItem icon)
    {
        if (iconLimit >= MostPicked) return;
        var picked = _pool!.Take().Need<ChatItem>();
        picked.Node.MoveToFront();
        picked.Show(icon.name, RemoveChat);
        _picked.Add(picked);
    }

    public void RemoveChat(ChatItem picked)
    {
        if (_picked.Remove(picked)) _pool!.Return(picked.Node);
    }

    [Bindable]
    public void SubmitChat()
    {
        if (iconLimit == 0) return;
        Chat(string.Concat(_picked.Select(static icon => icon.name + ";")));
        foreach (var icon in _picked.ToArray()) RemoveChat(icon);
    }

    [Bindable] public void JoinChat() => Node.Active = true;
    [Bindable] public void OutChat() => Node.Active = false;
}

/// <summary>An icon of <see cref="ChatControllerZel"/>.</summary>
public sealed class ChatItem : Component
{
    public UiImage icon = null!;

    private Action<ChatItem>? _onPress;

    [NotAuthored] public string name = "";

    public void Show(string icon, Action<ChatItem> onPress)
    {
        Node.Name = name = icon;
        this.icon.Icon = icon;
        _onPress = onPress;
    }

    [Bindable]
    public void Press() => _onPress?.Invoke(this);
}
