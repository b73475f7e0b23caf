using System.Net.Http.Headers;

namespace Music.QVN;

/// <summary>The default headers: each goes out with every request until its owner replaces or removes it.</summary>
public sealed partial class RestAPIHandlerAsync
{
    private readonly HttpRequestHeaders _headers = new HttpRequestMessage().Headers;

    /// <summary>Adds the headers that are absent and logs the others.</summary>
    public RestAPIHandlerAsync AddHeader(IDictionary<string, string> headers) =>
        AddHeader(headers.ToDictionary(header => header.Key, header => new List<string> { header.Value }));

    /// <summary>Adds the headers that are absent and logs the others.</summary>
    public RestAPIHandlerAsync AddHeader(IDictionary<string, List<string>> headers)
    {
        foreach (var (name, values) in headers)
        {
            QVNDebug.LogIf(_headers.NonValidated.Contains(name), $"header : {name} is already existed in HttpClient request");
            AddHeader(name, values);
        }

        return this;
    }

    /// <summary>Adds the header when it is absent.</summary>
    public RestAPIHandlerAsync AddHeader(string name, string value) => AddHeader(name, [value]);

    /// <summary>Adds the header when it is absent.</summary>
    public RestAPIHandlerAsync AddHeader(string name, List<string> values)
    {
        if (!_headers.NonValidated.Contains(name)) TryAdd(name, values);
        return this;
    }

    public RestAPIHandlerAsync SetHeader(string name, string value)
    {
        RemoveHeader(name);
        if (!TryAdd(name, [value])) QVNDebug.Error($"Cannot add header, key: {name}, value: {ForLog(name, value)}");
        return this;
    }

    public void RemoveHeader(string name)
    {
        if (_headers.NonValidated.Contains(name)) _headers.Remove(name);
    }

    public void ClearHeader() => _headers.Clear();

    /// <summary>Lists the headers for the log, without the access token.</summary>
    public string DumpHeader() => $"Header({_headers.NonValidated.Count})\n" + string.Concat(
        _headers.NonValidated.Select(header => $"    {header.Key} = {{ {ForLog(header.Key, string.Join(", ", header.Value))} }}\n"));

    private static string ForLog(string name, string value) =>
        name.Equals(APIConstant.Header.AUTHORIZATION, StringComparison.OrdinalIgnoreCase) ? "****" : value;

    // Values are not validated, but a line break would smuggle in a header of its own.
    private bool TryAdd(string name, List<string> values) =>
        !values.Exists(value => value.AsSpan().ContainsAny('\r', '\n')) && _headers.TryAddWithoutValidation(name, values);
}
