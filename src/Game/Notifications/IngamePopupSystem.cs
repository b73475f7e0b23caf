using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

/// <summary>One page of the in-game messages. Its texts are keys, or else shown as they stand.</summary>
public sealed class IngamePopupEntry
{
    public string id = "";

    /// <summary>A URL or the path of a shipped picture.</summary>
    public string picture = "";
    public string text = "";
    public string button = "";

    /// <summary>What the button runs; see <see cref="ActionSystem"/>.</summary>
    public JsonNode? action;
}

/// <summary>Shows the configuration's messages as the pages of one popup, each once per install. The home chooses the moment.</summary>
public sealed class IngamePopupSystem : Singleton<IngamePopupSystem>, IGMRows
{
    private const string SeenPrefix = "INGAME_POPUP_SEEN_";

    /// <summary>There are messages that the player has not seen.</summary>
    public static bool IsReserved { get; set; }

    public static bool IsShowing { get; internal set; }

    public IEnumerable<GMRow> Rows =>
        [new GMCall(GMGroup.Screens, "In-game test messages", () => Open(Read(ConfigManager.Instance.configsFrb.INGAME_POPUP_Test)))];

    /// <summary>A start step, after the remote configuration.</summary>
    public static void Reserve() => IsReserved = Unseen().Count > 0;

    public void Show()
    {
        if (IsShowing) return;
        var entries = Unseen();
        foreach (var entry in entries) Prefs.SetInt(SeenPrefix + entry.id, 1);
        Open(entries);
    }

    private static void Open(List<IngamePopupEntry> entries)
    {
        if (entries.Count > 0) ViewFramework.OpenPopup("IngamePopup", entries);
    }

    private static List<IngamePopupEntry> Unseen() =>
        Read(ConfigManager.Instance.configsFrb.INGAME_POPUP).FindAll(entry => !Prefs.Has(SeenPrefix + entry.id));

    private static List<IngamePopupEntry> Read(List<string>? definitions)
    {
        List<IngamePopupEntry> entries = [];
        foreach (var json in definitions ?? [])
        {
            if (JsonMapper.Plain.TryRead<IngamePopupEntry>(json, out var entry, out _) && entry is { id.Length: > 0, text.Length: > 0 })
                entries.Add(entry);
            else LogV2.LogWarning("An in-game message needs an id and a text: " + ActionSystem.Quote(json));
        }

        return entries;
    }
}
