namespace Starlume.Services;

/// <summary>
/// Finds the file behind an address: the same path below "content/Server", or else what "content/Server/aliases.tsv" names, so
/// that nothing the game already ships has to be stored twice.
/// </summary>
internal sealed class FileMap
{
    private readonly string _content;
    private readonly (string Address, string Target)[] _aliases;

    public FileMap(string contentFolder)
    {
        _content = Path.GetFullPath(contentFolder);
        var table = Path.Combine(_content, "Server", "aliases.tsv");
        var lines = File.Exists(table) ? File.ReadAllLines(table) : [];
        _aliases = [.. from line in lines where line.Length > 0 && line[0] != '#' select ReadAlias(line)];
    }

    /// <summary>The full path, or null when there is no such file or the address tries to leave its folder.</summary>
    public string? Find(string address)
    {
        var parts = address.Split('/');
        if (parts.Any(part => part is "" or "." or ".." || part.AsSpan().ContainsAny('\\', ':', '\0'))) return null;
        return Candidates(address, parts[^1]).Select(path => Path.Combine(_content, path)).FirstOrDefault(File.Exists);
    }

    private IEnumerable<string> Candidates(string address, string fileName)
    {
        yield return "Server/" + address;
        foreach (var (pattern, target) in _aliases)
        {
            if (pattern == address) yield return target;
            else if (pattern.Split('*') is [var start, var end] && address.StartsWith(start, StringComparison.Ordinal)
                && fileName.EndsWith(end, StringComparison.Ordinal))
                yield return target.Replace("*", fileName[..^end.Length]);
        }
    }

    private static (string, string) ReadAlias(string line) => line.Split('\t') is [var address, var target]
        ? (address, target)
        : throw new InvalidDataException($"aliases.tsv: '{line}' is not an address and a file with a tab between them.");
}
