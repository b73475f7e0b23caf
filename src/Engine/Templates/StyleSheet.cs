using System.Globalization;
using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>
/// The named colours, gradients and styles of "Ui/Look.xml". A style is a set of values for one component class, which a
/// template applies with Style="Name".
/// </summary>
public static class StyleSheet
{
    public const string Path = "Ui/Look";

    private static Entries? _sheet;

    private static Entries Sheet => _sheet ??= new Entries(Template.TryFind(Path)?.Root);

    /// <summary>Reads "Pink", "Pink/30" (at 30 % of its opacity) or "#RRGGBBAA".</summary>
    public static Color ParseColor(string text) => Sheet.ParseColor(text);

    public static bool TryParseColor(string text, out Color color) => Sheet.TryParseColor(text, out color);

    /// <summary>Reads the name of a gradient, or colours separated by spaces. A named gradient is shared: do not change it.</summary>
    public static Color[] ParseGradient(string text) => Sheet.Gradients.GetValueOrDefault(text) ?? Sheet.ParseColors(text);

    /// <summary>Applies a style to a component that was made in code. Throws if there is no such style for its class.</summary>
    public static T Styled<T>(this T component, string style) where T : Component
    {
        var isNumber = component is UiNumber;
        var kind = component is UiLettering ? nameof(UiText) : component.GetType().Name;
        if (!Sheet.Styles.TryGetValue((kind, style), out var element))
            throw new FormatException($"{Path}.xml has no style '{style}' for {kind}.");
        foreach (var value in element.Attributes().Where(value => value.Name != "name"))
        {
            var member = Array.Find(AuthoredMember.Of(component.GetType()), member => member.Name == value.Name.LocalName);
            // Numbers share the text styles, but neither wrap nor have a smallest size.
            if (member != null) TemplateValue.Set(component, member, TemplateValue.Read(value.Value, member.Type));
            else if (!isNumber) throw new FormatException($"{kind} has no field '{value.Name}'.");
        }

        return component;
    }

    /// <summary>Applies every style once, to find mistakes.</summary>
    internal static void Check()
    {
        foreach (var ((kind, name), element) in Sheet.Styles)
        {
            var node = new Node(name, null, true, inactive: true);
            try
            {
                var type = ComponentTypes.Find(kind) is [var only] ? only : throw new FormatException($"There is no component '{kind}'.");
                node.Add((Component)Activator.CreateInstance(type)!).Styled(name);
            }
            catch (Exception exception) when (exception is FormatException or ArgumentException)
            {
                throw new TemplateException(Path + ".xml", element, exception.Message, exception);
            }
            finally
            {
                node.DestroyNow();
            }
        }
    }

    private sealed class Entries
    {
        private readonly Dictionary<string, Color> _colors = [];

        public Entries(XElement? root)
        {
            foreach (var element in root?.Elements() ?? [])
            {
                try
                {
                    Add(element);
                }
                catch (FormatException exception)
                {
                    throw new TemplateException(Path + ".xml", element, exception.Message, exception);
                }
            }
        }

        public Dictionary<string, Color[]> Gradients { get; } = [];
        public Dictionary<(string Component, string Name), XElement> Styles { get; } = [];

        public bool TryParseColor(string text, out Color color)
        {
            if (_colors.TryGetValue(text, out color)) return true;
            if (text.Split('/') is not [var name, var opacity]) return Color.TryParse(text, out color);
            if (!_colors.TryGetValue(name, out color) || !float.TryParse(opacity, CultureInfo.InvariantCulture, out var percent))
                return false;
            color = color.WithAlpha(color.A * percent / 100);
            return true;
        }

        public Color ParseColor(string text) =>
            TryParseColor(text, out var color) ? color
            : throw new FormatException($"'{text}' is neither a colour of {Path}.xml nor #RRGGBB.");

        public Color[] ParseColors(string text) => [.. text.Split([' ', ';'], StringSplitOptions.RemoveEmptyEntries).Select(ParseColor)];

        private void Add(XElement element)
        {
            var name = element.Attribute("name")?.Value ?? throw new FormatException("An entry needs a name.");
            var value = element.Attribute("value")?.Value ?? "";
            var isNew = element.Name.LocalName switch
            {
                "Color" => _colors.TryAdd(name, ParseColor(value)),
                "Gradient" => Gradients.TryAdd(name, ParseColors(value)),
                var component => Styles.TryAdd((component, name), element),
            };
            if (!isNew) throw new FormatException($"'{name}' is defined twice.");
        }
    }
}
