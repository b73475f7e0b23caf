using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>The short forms of templates: styles, parameters, and places given by their distances from the parent's edges.</summary>
internal sealed partial class TemplateBuilder
{
    private const string StyleAttribute = "Style";
    private static readonly (string Low, string High, string Length)[] Axes = [("left", "right", "width"), ("bottom", "top", "height")];

    /// <summary>The parameters of this template and of those it includes, by the root node that they belong to.</summary>
    private readonly Dictionary<(Node Root, string Name), Parameter> _parameters = [];

    /// <summary>True for the attributes of a node that are handled here.</summary>
    private static bool IsShortForm(XAttribute attribute) =>
        attribute.Name.LocalName is "left" or "right" or "top" or "bottom" or "width" or "height"
        || char.IsUpper(attribute.Name.LocalName[0]);

    private void ApplyStyle(XAttribute? style, Component component)
    {
        try
        {
            if (style != null) component.Styled(style.Value);
        }
        catch (FormatException exception)
        {
            throw Wrong(style!, exception.Message, exception);
        }
    }

    /// <summary>&lt;Param name="Key" of="label" sets="UiText.Key" shows="label" /&gt;, after the nodes that it names.</summary>
    private void DeclareParameter(XElement element, Node root)
    {
        var name = element.Attribute("name")?.Value;
        if (name is not [>= 'A' and <= 'Z', ..] || element.Attribute("sets")?.Value.Split('.') is not [var kind, var member])
            throw Wrong(element, "Param needs a name that starts with a capital, and sets=\"Component.Member\".");
        var node = NodeOf("of") ?? root;
        var component = ComponentTypes.Find(kind) is [var type]
            ? ComponentOf(node, type)
            : throw Wrong(element, $"There is no component '{kind}'.");
        _parameters[(root, name)] = new Parameter(component, Member(component, member, element), NodeOf("shows"));

        Node? NodeOf(string attribute) => element.Attribute(attribute) is { } id ? (Node)Resolve(id.Value, typeof(Node), id) : null;

        Component ComponentOf(Node owner, Type type)
        {
            foreach (var present in owner.Components)
                if (type.IsInstanceOfType(present)) return present;
            throw Wrong(element, $"The node of the parameter '{name}' has no {type.Name}.");
        }
    }

    private void InheritParameters(TemplateBuilder included)
    {
        foreach (var (key, parameter) in included._parameters) _parameters[key] = parameter;
    }

    private void SetParameters(XElement element, Node node)
    {
        foreach (var attribute in element.Attributes().Where(attribute => char.IsUpper(attribute.Name.LocalName[0])))
        {
            if (!_parameters.TryGetValue((node, attribute.Name.LocalName), out var parameter))
                throw Wrong(attribute, $"The node's template has no parameter '{attribute.Name.LocalName}'.");
            Set(parameter.Owner, parameter.Member, attribute.Value, attribute);
            if (parameter.Shown.Alive()) parameter.Shown.Active = true;
        }
    }

    private void SetEdges(XElement element, Node node)
    {
        for (var axis = 0; axis < Axes.Length; axis++)
        {
            var low = Number(Axes[axis].Low);
            var high = Number(Axes[axis].High);
            var length = Number(Axes[axis].Length);
            if (low == null && high == null && length == null) continue;
            if (low != null && high != null && length != null)
                throw Wrong(element, $"Give at most two of {Axes[axis].Low}, {Axes[axis].High} and {Axes[axis].Length}.");
            (node.Rect ?? DefaultRect(node)).SetEdges(axis, low, high, length);
        }

        float? Number(string name) => element.Attribute(name) is { } value ? (float)Read(value.Value, typeof(float), value)! : null;
    }

    /// <summary>A node that draws or arranges on a canvas needs a rectangle, also when the template gives it no place.</summary>
    private static void EnsureRect(XElement element, Node node)
    {
        if (node.Rect != null || element.Attribute("position") != null || node.Get<UiCanvas>().Alive()) return;
        if (node.Get<UiGraphic>().Alive() || node.Get<UiArranger>().Alive()) DefaultRect(node);
    }

    /// <summary>Fills the parent, unless the parent places its children itself.</summary>
    private static UiRect DefaultRect(Node node) =>
        (node.Parent?.Get<UiLayoutGroup>()).Alive() ? node.MakeRect() : node.MakeRect().Stretch();

    private sealed record Parameter(Component Owner, AuthoredMember Member, Node? Shown);
}
