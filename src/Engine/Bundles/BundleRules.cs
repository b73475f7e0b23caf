using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>
/// What a template from a bundle may do, checked before anything is built from it. It may use only the components in the
/// built-in list "bundle-classes", also by way of other templates, and it may not grow without bounds.
/// </summary>
/// <param name="find">The templates within its reach: the built-in ones and those of its own bundle.</param>
internal sealed class BundleRules(Func<string, Template?> find)
{
    private const string ListName = "bundle-classes";
    private const int MaxDepth = 64;
    private const int MaxElements = 50_000;
    private static readonly char[] Separators = [' ', ';', ':', ',', '=', '\n', '\t'];

    private readonly HashSet<string> _allowed =
        [.. (BuiltIn.Load<string>(ListName) ?? "").Split('\n').SelectMany(line => line.Split('#')[0].Split(Separators))];

    private readonly HashSet<Template> _seen = [];
    private readonly Queue<Template> _waiting = [];
    private int _elements;

    /// <summary>Throws a <see cref="TemplateException"/> at the first offence.</summary>
    public void Check(Template template)
    {
        Add(template);
        while (_waiting.TryDequeue(out var next))
        {
            _elements = 0;
            Visit(next, next.Root, 0, isInComponent: false);
        }
    }

    private void Add(Template template)
    {
        if (_seen.Add(template)) _waiting.Enqueue(template);
    }

    private void Visit(Template template, XElement element, int depth, bool isInComponent)
    {
        if (depth > MaxDepth || ++_elements > MaxElements) throw Wrong(template, element, "The template includes itself or is too large.");
        var name = element.Name.LocalName;
        AddNamedTemplates(element);
        if (isInComponent || name is not ("Node" or "Include" or "Change" or "Param"))
        {
            if (!isInComponent && !(ComponentTypes.Find(name) is [var type] && IsAllowed(type)))
                throw Wrong(template, element, $"A bundle may not use the class '{name}'.");
            isInComponent = true;
        }
        else if (element.Attribute("template") is { } source)
        {
            var other = find(source.Value) ?? throw Wrong(template, source, $"There is no template '{source.Value}'.");
            Visit(other, other.Root, depth + 1, isInComponent: false);
        }

        foreach (var child in element.Elements()) Visit(template, child, depth + 1, isInComponent);
    }

    /// <summary>A field, a parameter, a state or a clip can hand a component a template, which it then builds.</summary>
    private void AddNamedTemplates(XElement element)
    {
        foreach (var text in element.Attributes().Select(attribute => attribute.Value).Append(element.Value))
        {
            foreach (var word in text.Split(Separators).Concat(text.Split(';')))
                if (find(word.Trim()) is { } named) Add(named);
        }
    }

    private bool IsAllowed(Type? type) => type != null && (_allowed.Contains(type.Name) || IsAllowed(type.BaseType));

    private static TemplateException Wrong(Template template, XObject where, string reason) => new(template.Name + ".xml", where, reason);
}
