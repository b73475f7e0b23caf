/*
 * Builds a template in three passes. MakeNode and Fill walk the XML, create nodes, components and
 * records, and set plain values at once. References and signal bindings wait in _later until the
 * ids are known, and at the end Build checks the required members of the owners in _sources and
 * runs the optional checks. An included template gets a builder of its own for the first two
 * passes; its ids, sources, parameters and replacements are then merged into the outer builder.
 * The fields hold the state of a single build, so each build takes a new builder.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>
/// Turns a template's elements into inactive nodes. References are resolved after all nodes exist, so that they may point anywhere.
/// </summary>
internal sealed partial class TemplateBuilder(Template template, TemplateChecks? checks = null)
{
    private static readonly char[] Blanks = [' ', ',', '\n', '\t'];
    /// <summary>
    /// Nodes by the ids that this template can use, including those from included templates, such
    /// as "dialog.title".
    /// </summary>
    private readonly Dictionary<string, Node> _ids = [];
    /// <summary>
    /// Ids written in this template itself. Only these may not repeat; an id that an include
    /// brought along can be taken over by an own one.
    /// </summary>
    private readonly HashSet<string> _ownIds = [];
    /// <summary>
    /// Runs in the order of adding: SetList relies on it, and of two writes to the same reference
    /// the later one wins.
    /// </summary>
    private readonly List<Action> _later = [];

    /// <summary>The element that last wrote each component or record, here or in an included template.</summary>
    private readonly Dictionary<object, (string File, XElement Element)> _sources = new(ReferenceEqualityComparer.Instance);

    private string File => template.Name + ".xml";

    public Node Build(Node? parent)
    {
        // Required members are checked only here, not for each include, because the outer template
        // may still fill what an included one left empty.
        var node = BuildWithoutCheck(parent);
        try
        {
            foreach (var (owner, (file, element)) in _sources) CheckFilled(owner, file, element);
            checks?.Run();
            return node;
        }
        catch
        {
            // Without this a failed check would leave the finished nodes hanging under the parent.
            node.DestroyNow();
            throw;
        }
    }

    private Node BuildWithoutCheck(Node? parent)
    {
        var root = template.Root;
        Node? node = null;
        try
        {
            node = MakeNode(root, parent);
            Fill(root, node);
            // Runs before the ids are merged outwards, so an included template resolves its
            // references against its own ids, without the prefix.
            foreach (var set in _later) set();
            return node;
        }
        catch
        {
            node?.DestroyNow();
            throw;
        }
    }

    /// <summary>A new node, or the root of another template that this element starts from.</summary>
    private Node MakeNode(XElement element, Node? parent)
    {
        if (element.Name.LocalName is not ("Node" or "Include"))
            throw Wrong(element, $"'{element.Name.LocalName}' cannot stand here; a node is written as Node or Include.");
        // Without a name, a node at any depth takes the last part of the template's path:
        // "StateView/Popups/MessagePopup" gives "MessagePopup". A path without a slash is used
        // whole, since LastIndexOf gives -1 and the range then starts at 0.
        if (element.Attribute("template") is not { } source)
            return new Node(element.Attribute("name")?.Value ?? template.Name[(template.Name.LastIndexOf('/') + 1)..], parent, true,
                inactive: true);
        var other = Template.TryFind(source.Value) ?? throw Wrong(source, $"There is no template '{source.Value}'.");
        // The checks object is shared, so reports from all levels gather in one list, where an
        // outer value replaces the report of the inner one. The outermost Build runs it.
        var builder = new TemplateBuilder(other, checks);
        var node = builder.BuildWithoutCheck(parent);
        InheritParameters(builder);
        _replacements.UnionWith(builder._replacements);
        // Names inside an included template are reached through its own id: "dialog.title"; an extended one's as they are.
        var prefix = element.Attribute("id") is { } id ? id.Value + "." : "";
        // With the id "dialog" on the include, the inner id "title" becomes "dialog.title" and
        // overwrites an equal name. Without an id it stays "title", and TryAdd keeps whichever
        // node had that name first.
        foreach (var (name, inner) in builder._ids)
        {
            // Like the id itself, the names below it go before those that an include without an id brought along.
            if (prefix.Length > 0) _ids[prefix + name] = inner;
            else _ids.TryAdd(name, inner);
        }

        // Keeps the included file and element as the origin, so that a missing member is reported
        // where it was last written.
        foreach (var (owner, origin) in builder._sources) _sources[owner] = origin;
        return node;
    }

    /// <summary>
    /// The order matters. Attributes come first because SetEdges keeps a rectangle that they made
    /// and creates a default one only if there is none. Parameters go before the child elements, so
    /// that a child element that writes the same member wins.
    /// </summary>
    private void Fill(XElement element, Node node)
    {
        foreach (var attribute in element.Attributes().Where(attribute => !IsShortForm(attribute))) SetNode(node, attribute);
        SetEdges(element, node);
        SetParameters(element, node);
        // Children are handled in document order, and Change and Param look up their ids at once,
        // so they must stand after the nodes that they name.
        foreach (var child in element.Elements())
        {
            switch (child.Name.LocalName)
            {
                case "Node" or "Include":
                    Fill(child, MakeNode(child, node));
                    break;
                case "Param":
                    DeclareParameter(child, node);
                    break;
                case "Change":
                    var id = child.Attribute("of") ?? throw Wrong(child, "Change needs the id of a node in 'of'.");
                    Fill(child, _ids.GetValueOrDefault(id.Value) ?? throw Wrong(id, $"There is no node '{id.Value}' to change."));
                    break;
                default:
                    FillComponent(child, node);
                    break;
            }
        }

        // Comes last because it looks for the graphic or arranger components that the loop above
        // has just added.
        EnsureRect(element, node);
    }

    /// <summary>
    /// Picks the component in this order: the one made by Replaces, one of exactly this type, a
    /// replacement that derives from it, and finally a new one. Exact types are compared first so
    /// that an ordinary derived component is not changed by mistake under its base's name.
    /// </summary>
    private void FillComponent(XElement element, Node node)
    {
        var type = ComponentTypes.Find(element.Name.LocalName) switch
        {
            [var only] => only,
            [] => throw Wrong(element, $"There is no component '{element.Name.LocalName}'."),
            var several => throw Wrong(element, $"Several components are named '{element.Name.LocalName}': {string.Join(", ", several)}."),
        };
        Component? component = null;
        foreach (var present in node.Components)
            if (present.GetType() == type) component = present;
        if (element.Attribute(ReplacesAttribute) is { } replaced) component = Replace(node, replaced, type);
        // The name of a base class reaches the component that replaced it.
        foreach (var present in node.Components)
            if (type.IsInstanceOfType(present) && _replacements.Contains(present)) component ??= present;
        // An element changes the component that an extended template brought, otherwise it adds one.
        component ??= node.Add((Component)Activator.CreateInstance(type)!);
        // The style goes before the members, so that values written on the element override it.
        ApplyStyle(element.Attribute(StyleAttribute), component);
        SetMembers(element, component);
    }

    /// <summary>
    /// Used for components and for records nested in them, calling itself through RecordOf and
    /// SetList. Attributes are set before child elements.
    /// </summary>
    private void SetMembers(XElement element, object owner)
    {
        // A later element for the same owner, as in a Change, takes over the entry, so errors of
        // CheckFilled point to the last place that wrote it.
        _sources[owner] = (File, element);
        foreach (var attribute in element.Attributes())
        {
            // Skipped for components only; in a record these two names are looked up like any
            // other member.
            if (owner is Component && (attribute.Name == StyleAttribute || attribute.Name == ReplacesAttribute)) continue;
            var member = Member(owner, attribute.Name.LocalName, attribute);
            Set(owner, member, attribute.Value, attribute);
        }

        foreach (var child in element.Elements())
        {
            var member = Member(owner, child.Name.LocalName, child);
            // Lists must be tested first, because their child elements are entries and not fields.
            // Of the rest, an element with content of its own is a record, and one with bare text
            // is a value.
            if (TemplateValue.ElementType(member.Type) is { } item) SetList(owner, member, item, child);
            else if (child.HasElements || child.HasAttributes) SetMembers(child, RecordOf(owner, member, child));
            else Set(owner, member, child.Value.Trim(), child);
        }
    }

    private AuthoredMember Member(object owner, string name, XObject where) =>
        AuthoredMember.Of(owner.GetType()).FirstOrDefault(member => member.Name == name)
        ?? throw Wrong(where, $"{owner.GetType().Name} has no field '{name}' that templates may set.");

    /// <summary>
    /// Signals, references and lists of references are put off, since their ids may belong to nodes
    /// further down. Everything else is read at once, so a bad value fails while the tree is still
    /// being built.
    /// </summary>
    private void Set(object owner, AuthoredMember member, string text, XObject where)
    {
        checks?.Add(owner, member.Name, File, where);
        if (typeof(Signal).IsAssignableFrom(member.Type))
        {
            _later.Add(() => Bind((Signal)member.Get(owner)!, text, where));
            return;
        }

        if (TemplateValue.IsReference(member.Type))
        {
            _later.Add(() => member.Set(owner, Resolve(text, member.Type, where)));
            return;
        }

        if (TemplateValue.ElementType(member.Type) is { } item && TemplateValue.IsReference(item))
        {
            // Commas count as blanks here, so "#a, #b" gives the two names "#a" and "#b".
            var names = text.Split(Blanks, StringSplitOptions.RemoveEmptyEntries);
            _later.Add(() => TemplateValue.Fill(owner, member, [.. names.Select(name => Resolve(name, item, where))]));
            return;
        }

        TemplateValue.Set(owner, member, Read(text, member.Type, where));
    }

    /// <summary>
    /// Replaces the whole list; entries from an extended template are not kept. Entries may be
    /// references, readable values or records with fields.
    /// </summary>
    private void SetList(object owner, AuthoredMember member, Type item, XElement element)
    {
        var entries = element.Elements().ToArray();
        // Without child elements the text itself is the list, as it would be in an attribute.
        if (entries.Length == 0)
        {
            Set(owner, member, element.Value.Trim(), element);
            return;
        }

        var values = new object?[entries.Length];
        for (var i = 0; i < entries.Length; i++)
        {
            if (TemplateValue.IsReference(item))
            {
                // Each action needs its own copy. The loop has a single i, which equals
                // entries.Length by the time the actions run.
                var index = i;
                _later.Add(() => values[index] = Resolve(entries[index].Value.Trim(), item, entries[index]));
            }
            else if (TemplateValue.CanRead(item))
            {
                values[i] = Read(entries[i].Value.Trim(), item, entries[i]);
            }
            else
            {
                // The instance is made now and its fields are filled now, but references inside it
                // are set later on this same object.
                values[i] = Activator.CreateInstance(item)!;
                SetMembers(entries[i], values[i]!);
            }
        }

        // Queued after the actions that resolve the entries, so the array is complete when it is
        // copied into the member.
        if (TemplateValue.IsReference(item)) _later.Add(() => TemplateValue.Fill(owner, member, values));
        else TemplateValue.Fill(owner, member, values);
    }

    /// <summary>
    /// Returns the record that is already there, so an extending template changes just the fields
    /// it names. Value types are refused because Get would hand out a boxed copy, and fields set on
    /// it would never reach the owner.
    /// </summary>
    private object RecordOf(object owner, AuthoredMember member, XObject where)
    {
        if (member.Type.IsValueType || TemplateValue.IsReference(member.Type))
            throw Wrong(where, $"'{member.Name}' is written as a value, not as an element with fields.");
        if (member.Get(owner) is { } record) return record;
        record = Activator.CreateInstance(member.Type)!;
        member.Set(owner, record);
        return record;
    }

    private object? Read(string text, Type type, XObject where)
    {
        try
        {
            return TemplateValue.Read(text, type);
        }
        catch (Exception exception) when (exception is not TemplateException)
        {
            // Adds file and line to the error. A TemplateException passes unchanged, because it
            // already names its own place, such as a syntax error in another template that the
            // value refers to.
            throw Wrong(where, $"'{text}' is no {TemplateValue.NameOf(type)}: {exception.Message}", exception);
        }
    }

    /// <summary>"#id" is a node or the component of the needed class on it.</summary>
    private object Resolve(string text, Type type, XObject where)
    {
        // The "#" is optional, as "#title" and "title" find the same node.
        var node = _ids.GetValueOrDefault(text.TrimStart('#')) ?? throw Wrong(where, $"There is no node with the id '{text}'.");
        if (type == typeof(Node)) return node;
        // Derived classes and implemented interfaces match too, and the first matching component
        // on the node is taken.
        foreach (var component in node.Components)
            if (type.IsInstanceOfType(component)) return component;
        throw Wrong(where, $"The node '{text}' has no {type.Name}.");
    }

    /// <summary>"#id.Method" binds a marked method of whichever component has it.</summary>
    private void Bind(Signal signal, string text, XObject where)
    {
        // The last dot parts node and method, since ids may contain dots: "#dialog.title.Show" is
        // the method Show on the node "dialog.title".
        var dot = text.LastIndexOf('.');
        if (dot < 0) throw Wrong(where, $"'{text}' must name a node and a method: #id.Method.");
        var node = (Node)Resolve(text[..dot], typeof(Node), where);
        foreach (var component in node.Components)
        {
            // The first component with such a method decides; if binding to it fails, the others
            // are not tried.
            if (component.GetType().GetMethod(text[(dot + 1)..], []) == null) continue;
            try
            {
                signal.Bind(component, text[(dot + 1)..]);
                return;
            }
            catch (FormatException exception)
            {
                throw Wrong(where, exception.Message, exception);
            }
        }

        throw Wrong(where, $"No component of '{text[..dot]}' has a public method '{text[(dot + 1)..]}' without arguments.");
    }

    /// <summary>
    /// Attributes apply in the order written, so a pivot after "at" replaces the pivot that "at"
    /// set.
    /// </summary>
    private void SetNode(Node node, XAttribute attribute)
    {
        var text = attribute.Value;
        switch (attribute.Name.LocalName)
        {
            // Already used by MakeNode and Fill.
            case "template" or "of": break;
            case "id":
                // An include without an id brings its names along; the template's own ones go before those.
                if (!_ownIds.Add(text)) throw Wrong(attribute, $"The id '{text}' is used twice.");
                _ids[text] = node;
                node.TemplateId = text;
                break;
            case "name": node.Name = text; break;
            case "active": node.Active = Get<bool>(); break;
            case "layer": node.Layer = Get<int>(); break;
            case "position": node.Position = Get<Vector2>(); break;
            // "2" scales both axes by 2, while "2 1" gives each its own factor.
            case "scale": node.Scale = text.Contains(' ') ? Get<Vector2>() : new Vector2(Get<float>()); break;
            case "angle": node.Angle = Get<float>(); break;
            // Rectangles: a stretched one with margins "left bottom right top", or a size hung at a point of the parent.
            case "stretch":
                // "" gives no margins, "8" gives 8 on all sides, and "1 2 3 4" gives left 1,
                // bottom 2, right 3, top 4. Numbers are parted by exactly one blank; a second one
                // makes an empty part that cannot be read.
                var m = text.Length == 0 ? [] : text.Split(' ').Select(part => (float)Read(part, typeof(float), attribute)!).ToArray();
                if (m.Length is not (0 or 1 or 4)) throw Wrong(attribute, "Margins are none, one for all, or four: left bottom right top.");
                node.MakeRect().Stretch(m.ElementAtOrDefault(0), m.ElementAtOrDefault(m.Length == 1 ? 0 : 1),
                    m.ElementAtOrDefault(m.Length == 1 ? 0 : 2), m.ElementAtOrDefault(m.Length == 1 ? 0 : 3));
                break;
            case "at": node.MakeRect().AnchorMin = node.MakeRect().AnchorMax = node.MakeRect().Pivot = Get<Vector2>(); break;
            case "anchorMin": node.MakeRect().AnchorMin = Get<Vector2>(); break;
            case "anchorMax": node.MakeRect().AnchorMax = Get<Vector2>(); break;
            case "pivot": node.MakeRect().Pivot = Get<Vector2>(); break;
            case "offset": node.MakeRect().AnchoredPosition = Get<Vector2>(); break;
            case "size": node.MakeRect().SizeDelta = Get<Vector2>(); break;
            default: throw Wrong(attribute, $"A node has no '{attribute.Name.LocalName}'.");
        }

        T Get<T>() => (T)Read(text, typeof(T), attribute)!;
    }

    /// <summary>
    /// Covers records as well as components, since both are in _sources. Only null counts as
    /// missing.
    /// </summary>
    private static void CheckFilled(object owner, string file, XElement element)
    {
        foreach (var member in AuthoredMember.Of(owner.GetType()))
            if (member.IsRequired && member.Get(owner) == null)
                throw new TemplateException(file, element,
                    $"'{member.Name}' of {(owner as Component)?.ToString() ?? owner.GetType().Name} must be filled.");
    }

    private TemplateException Wrong(XObject where, string reason, Exception? inner = null) => new(File, where, reason, inner);
}
