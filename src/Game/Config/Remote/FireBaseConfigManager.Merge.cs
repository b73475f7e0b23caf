using System.Text.Json;
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

public sealed partial class FireBaseConfigManager
{
    /// <summary>
    /// Lays the active remote values over the shipped configuration and publishes the result. A value that does not fit its
    /// key is left out and named in the log; when nothing can be published, the configuration stays as it was.
    /// </summary>
    public void OnFetchCompleteOK()
    {
        LogV2.Log("OnFetchComplete ");
        if (Source.Keys is not { } keys)
        {
            LogV2.Log("keys==null ");
            return;
        }

        try
        {
            if (keys.Count == 0) throw new JsonException("There are no values.");
            var merged = JsonTree.ParseObject(LoadOldLocalConfig());
            foreach (var key in keys)
            {
                if (TryMerge(merged, key, Source.GetValue(key)))
                    continue;
                // Falling back to the shipped list would take the players out of their running tests.
                if (key == nameof(GameConfigFirebase.listAllAbtest_2019Jan2))
                    throw new JsonException("The list of tests is not valid.");
                LogV2.LogError("Remote Config Error " + key, verbose: true);
            }

            var config = JsonMapper.General.Read<GameConfigFirebase>(merged) ?? throw new JsonException("The configuration is empty.");
            if (!TryAddFocusTests(config)) throw new JsonException("The list of tests has no data.");
            Remember(JsonMapper.General.Write(merged));
            ConfigManager.Instance.configsFrb = config;
            LogV2.Log(LogTag, "CONFIG FIREBASE: Fetch file config is susscess: " + config.checkversion_config);
            UpdateLogV2TagHash();
        }
        catch (Exception exception)
        {
            GlobalService.Instance.IsFetchDataFbSuccess = false;
            var message = "FirebaseConfigManager->OnFetchComplete->DecodeJsonfailed:" + exception.Message;
            ReportLogService.LogException(message);
            LogV2.Log(LogTag, "CONFIG FIREBASE: Fetch file config is error: " + message);
        }

        ConfigManager.Instance.configsFrb.setDirty();
        Prefs.Save();
    }

    /// <summary>The shipped configuration, whatever was fetched since.</summary>
    public static string LoadOldLocalConfig() => BuiltIn.Need<string>(BuiltInName);

    /// <summary>The text is a JSON object or list.</summary>
    public static bool IsValidJson(string? text) => ParseTree(text) != null;

    private static JsonNode? ParseTree(string? text)
    {
        text = text?.Trim() ?? "";
        if (!(text.StartsWith('{') && text.EndsWith('}')) && !(text.StartsWith('[') && text.EndsWith(']')))
            return null;
        try
        {
            return JsonTree.Parse(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Merges one value, unless the field of its key could not take the result.</summary>
    private static bool TryMerge(JsonObject merged, string key, string text)
    {
        var trial = new JsonObject { [key] = merged[key]?.DeepClone() };
        try
        {
            // Bare text may hold escapes such as \n, and so cannot hold a quotation mark.
            var value = ParseTree(text) ?? JsonTree.Parse($"\"{text}\"");
            if (HasNullEntry(value))
                return false;
            trial.Merge(new JsonObject { [key] = value });
            if (typeof(GameConfigFirebase).GetField(key) is { } field)
                JsonMapper.General.Read(trial[key], field.FieldType);
        }
        catch (JsonException)
        {
            return false;
        }

        merged[key] = trial[key]?.DeepClone();
        return true;
    }

    private static bool HasNullEntry(JsonNode? node) => node switch
    {
        JsonArray list => list.Any(entry => entry == null || HasNullEntry(entry)),
        JsonObject members => members.Any(member => HasNullEntry(member.Value)),
        _ => false,
    };

    /// <summary>Adds the shipped focus tests that a remote list forgot. They are not stored.</summary>
    private static bool TryAddFocusTests(GameConfigFirebase config)
    {
        // A service may have lists for other versions only.
        var lists = config.listAllAbtest_2019Jan2;
        if (lists.Count > 0 && lists.TrueForAll(static list => list.dataVersion != GameConsts.AB_TEST_DATA_MODEL_VERSION))
            lists.Add(new() { dataVersion = GameConsts.AB_TEST_DATA_MODEL_VERSION, data = [] });
        if (config.RunningList is not { } running) return false;
        var known = running.Select(test => test.abName).ToHashSet();
        running.AddRange(JsonMapper.General.Read<List<AbTestModel>>(BuiltIn.Need<string>("focusabtest"))
            .Where(test => test.state == nameof(AbTestState.FOCUS) && !known.Contains(test.abName)));
        return true;
    }
}
