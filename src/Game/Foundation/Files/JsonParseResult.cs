namespace Starlume;

/// <summary>Whether a JSON text could be turned into an object.</summary>
public sealed class JsonParseResult
{
    public bool Succeeded { get; set; }
    public bool Failed => !Succeeded;
}
