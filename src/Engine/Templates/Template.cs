using System.Xml;
using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>
/// A tree of nodes written as XML in the built-in resources; `src/Engine/Templates/README.md` shows the format.
/// Building it gives a new copy each time.
/// </summary>
public sealed class Template
{
    private readonly XElement _root;

    private Template(string name, string text)
    {
        Name = name;
        try
        {
            _root = XDocument.Parse(text, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException exception)
        {
            throw new TemplateException($"{name}.xml", null, exception.Message, exception);
        }
    }

    public string Name { get; }
    internal XElement Root => _root;

    /// <summary>The template of a path such as "StateView/Popups/MessagePopup".</summary>
    public static Template Find(string path) =>
        TryFind(path) ?? throw new FileNotFoundException($"There is no template '{path}'.");

    /// <summary>A built-in template, or else one of an open bundle.</summary>
    public static Template? TryFind(string path) => TryFindBuiltIn(path) ?? AssetBundle.Find(path, typeof(Template)) as Template;

    internal static Template? TryFindBuiltIn(string path)
    {
        if (Loaded.TryGetValue(path, out var known)) return known;
        var file = BuiltIn.FileOf(path + ".xml");
        return file == null ? null : Loaded[path] = new Template(path, File.ReadAllText(file));
    }

    /// <summary>A template that came from elsewhere, such as a downloaded bundle.</summary>
    public static Template Parse(string name, string text) => new(name, text);

    /// <summary>Makes a text the built-in template of a path until the world ends. For tests and samples.</summary>
    public static void Provide(string path, string text) => Loaded[path] = new Template(path, text);

    /// <summary>Builds the nodes; their callbacks run before the call returns, after <paramref name="prepare"/>.</summary>
    public Node Build(Node? parent = null, Action<Node>? prepare = null)
    {
        var node = BuildInactive(parent);
        prepare?.Invoke(node);
        node.Wake();
        return node;
    }

    /// <summary>Builds the nodes and returns one of their components.</summary>
    public T Build<T>(Node? parent = null) where T : class =>
        Build(parent).GetInChildren<T>(includeInactive: true)
        ?? throw new InvalidOperationException($"The template '{Name}' has no {typeof(T).Name}.");

    /// <summary>
    /// Throws at the first mistake, including unknown texts, icons and members of states and clips. The texts must be loaded.
    /// </summary>
    public void Check()
    {
        if (Name == StyleSheet.Path) StyleSheet.Check();
        else new TemplateBuilder(this, new TemplateChecks()).Build(null).DestroyNow();
    }

    /// <summary>For a <see cref="SceneTree.Source"/>: builds the nodes without activating them, which the scene does.</summary>
    public Node BuildInactive() => BuildInactive(null);

    internal Node BuildInactive(Node? parent) => new TemplateBuilder(this).Build(parent);

    private static Dictionary<string, Template> Loaded { get; } = [];
}
