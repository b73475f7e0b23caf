using System.Xml;
using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>A template that is refused: the file, the line and what is wrong there.</summary>
public sealed class TemplateException(string file, XObject? where, string reason, Exception? inner = null)
    : Exception($"{file}({Line(where)}): {reason}", inner)
{
    public string Reason => reason;

    private static int Line(XObject? where) => where is IXmlLineInfo info && info.HasLineInfo() ? info.LineNumber : 0;
}
