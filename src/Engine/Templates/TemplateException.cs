using System.Xml;
using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>An invalid template, with file, line and reason.</summary>
public sealed class TemplateException(string file, XObject? where, string reason, Exception? inner = null)
    : Exception($"{file}({Line(where)}): {reason}", inner)
{
    private static int Line(XObject? where) => where is IXmlLineInfo info && info.HasLineInfo() ? info.LineNumber : 0;
}
