using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

/// <summary>The claims of a token request's assertion (RFC 7519). Times are Unix seconds.</summary>
public sealed record Payload_Main(string iss, string scope, string aud, int iat, int exp);

/// <summary>The token endpoint's reply. No record, so that it never prints its tokens.</summary>
public sealed class Response_Main
{
    public string? id_token;
    public string? access_token;
}

/// <summary>
/// A release tool that gathers the ids of the ad networks which may attribute installs, from a spreadsheet or from the mediation
/// service's page. Whoever runs it supplies the addresses and the key; none is stored.
/// </summary>
public sealed class Read_SKAdNetwork_Data : Component
{
    private const string SheetRange = "info.plist file!B2:B4096";
    private const double TimeLimit = 30;

    /// <summary>The service account's private key and address.</summary>
    [NotAuthored] public byte[] cert = [];
    public string serviceAccMail = "";

    public string tokenUrl = "";

    /// <summary>See <see cref="SheetAddress"/>.</summary>
    public string sheetUrl = "";

    /// <summary>Used when there is no <see cref="sheetUrl"/>.</summary>
    public string sheetURLForEditor = "";

    public string listPageUrl = "";

    public static Read_SKAdNetwork_Data? instance { get; private set; }

    /// <summary>The rows read: a tab after each cell, a line break after each row.</summary>
    public string raw_Data { get; private set; } = "";

    /// <summary>Every cell read, with its tab.</summary>
    public List<string> listSkADNetwork { get; } = [];

    public static string SheetAddress(string service, string spreadsheetId) =>
        $"{service.TrimEnd('/')}/v4/spreadsheets/{Uri.EscapeDataString(spreadsheetId)}/values/{SheetRange}";

    public static int GetTimeStamp() => (int)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>The signed assertion. Empty until signing is supplied.</summary>
    public static string GetJWTForGoogleCloud() => "";

    /// <summary>The assertion's signature. Empty until signing is supplied.</summary>
    public static string SignData() => "";

    /// <summary>The ids of the page's last "PLIST_NETWORK_IDS" object, in the order first seen.</summary>
    public static List<string> GetSKAdNetworkFromString(string page)
    {
        var name = page.LastIndexOf("PLIST_NETWORK_IDS", StringComparison.Ordinal);
        if (name <= 0) return [];
        var start = page.IndexOf('{', name);
        var end = page.IndexOf(";\n", name, StringComparison.Ordinal);
        if (start < 0 || end < start) return [];
        return [.. Children(Parse(page[start..end])).SelectMany(Children).SelectMany(Children)
            .Where(id => id?.GetValueKind() == JsonValueKind.String).Select(id => $"{id}").Distinct()];
    }

    public override void OnCreate()
    {
        if (instance.Alive())
        {
            Destroy();
            return;
        }

        instance = this;
        Node.Keep();
    }

    /// <summary>Reads the spreadsheet. After an error the callback does not run.</summary>
    public void Init(Action? callback) => StartRoutine(RequestForAccessToken(callback));

    public IEnumerator RequestForAccessToken(Action? callback)
    {
        using var call = WebCall.PostForm(tokenUrl,
            [new("grant_type", "urn:ietf:params:oauth:grant-type:jwt-bearer"), new("assertion", GetJWTForGoogleCloud())]);
        yield return Send(call);
        if (Failed(call)) yield break;
        if (JsonMapper.Plain.TryRead<Response_Main>(call.Text, out var reply, out _) && reply?.access_token is { } token)
            yield return RequestSheetValues(token, callback);
        else LogV2.LogError("The token endpoint sent no access token.");
    }

    public IEnumerator RequestSheetValues(string access_token, Action? callback)
    {
        using var call = WebCall.Get(sheetUrl.Length > 0 ? sheetUrl : sheetURLForEditor);
        call.Headers["Authorization"] = "Bearer " + access_token;
        yield return Send(call);
        if (Failed(call)) yield break;
        var rows = Children((Parse(call.Text) as JsonObject)?["values"]).ToList();
        if (rows.Count == 0) LogV2.Log("No data found.");
        foreach (var row in rows)
        {
            var cells = Children(row).Select(cell => $"{cell}".Trim() + "\t").ToList();
            listSkADNetwork.AddRange(cells);
            raw_Data += string.Concat(cells) + "\n";
        }

        callback?.Invoke();
    }

    public IEnumerator RequestListPage(Action<List<string>> callback)
    {
        using var call = WebCall.Get(listPageUrl);
        yield return Send(call);
        if (!Failed(call)) callback(GetSKAdNetworkFromString(call.Text));
    }

    private static bool Failed(WebCall call)
    {
        if (call.Error is { } error) LogV2.LogError($"Could not read {FileUtilities.WithoutQuery(call.Url)}: {error}");
        return call.Error != null;
    }

    private static JsonNode? Parse(string json)
    {
        try
        {
            return JsonNode.Parse(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static IEnumerable<JsonNode?> Children(JsonNode? node) => node switch
    {
        JsonObject members => members.Select(member => member.Value),
        JsonArray items => items,
        _ => [],
    };

    private WebCall Send(WebCall call)
    {
        call.TimeLimit = TimeLimit;
        return call.Start(Lifetime);
    }
}

/// <summary>The testers' rows that run the tool.</summary>
internal sealed class AttributionIdRows : IGMRows
{
    private static List<string> _pageIds = [];

    public IEnumerable<GMRow> Rows =>
    [
        new GMField(GMGroup.Services, "Network ids: token endpoint", () => Tool.tokenUrl, text => Tool.tokenUrl = text),
        new GMField(GMGroup.Services, "Network ids: sheet address", () => Tool.sheetUrl, text => Tool.sheetUrl = text),
        new GMField(GMGroup.Services, "Network ids: list page", () => Tool.listPageUrl, text => Tool.listPageUrl = text),
        new GMCall(GMGroup.Services, "Network ids: read the sheet", () => Tool.Init(null)),
        new GMCall(GMGroup.Services, "Network ids: read the page", () => Tool.StartRoutine(Tool.RequestListPage(ids => _pageIds = ids))),
        new GMText(GMGroup.Services, "Network ids: result", () => Tool.raw_Data + string.Join('\n', _pageIds)),
    ];

    private static Read_SKAdNetwork_Data Tool =>
        Read_SKAdNetwork_Data.instance.IfAlive() ?? new Node(nameof(Read_SKAdNetwork_Data)).Add<Read_SKAdNetwork_Data>();
}
