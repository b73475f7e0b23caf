using Starlume.Engine;

namespace Starlume;

/// <summary>The data of the main menu's tutorial popup: what it points at, its texts, and what follows each answer.</summary>
public sealed class MsgTransformPos
{
    public Node? transform;
    public bool ValueYN;
    public Action? CallbackYes;
    public Action? CallbackNo;

    /// <summary>"tab count|position|tab width|position offset".</summary>
    public string ValueString = "";

    public string Title = "";
    public string Content = "";
    public string YesTxt = "";
    public string NoTxt = "";
}
