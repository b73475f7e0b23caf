using Starlume.Engine;

namespace Starlume;

/// <summary>Gives a button one of the styles of <see cref="Button_BGStyle"/>.</summary>
public sealed class BtnStyleLoader : Component
{
    private string _id = "";
    private bool _isCreated;

    /// <summary>When unset: the image on this node, and the first label below it.</summary>
    public BtnReference? btnReference;

    [Authored]
    public string id
    {
        get => _id;
        set
        {
            _id = value;
            if (_isCreated) Refresh();
        }
    }

    private BtnReference Reference => btnReference ??= new() { img = Node.Need<UiImage>(), uIGradient = Node.GetOrAdd<CornerGradient>() };

    public override void OnCreate()
    {
        _isCreated = true;
        Refresh();
    }

    public void Refresh()
    {
        if (string.IsNullOrEmpty(_id)) return;
        FindText(Node);
        Button_BGStyle.Api?.ApplyStyle(Reference, _id);
    }

    [Bindable]
    public void OnRefresh() => Refresh();

    /// <summary>Takes the first label below the parent, unless the button has one.</summary>
    public void FindText(Node parent)
    {
        foreach (var child in parent.Children) Reference.txt ??= child.GetInChildren<UiText>(includeInactive: true);
    }
}
