using Starlume.Engine;

namespace Starlume;

/// <summary>One entry of the configuration's <c>crossPromotionStore</c>. A field that it lacks is empty.</summary>
public sealed class PromotionEntry(string text)
{
    private readonly string[] _fields = text.Split('#');

    public int FieldCount => _fields.Length;
    public string Banner => Field(0);
    public string Icon => Field(1);

    /// <summary>Also identifies the entry among those that were clicked.</summary>
    public string Link => Field(2);

    public string ClickEvent => Field(4);

    /// <summary>A text key, or the text itself.</summary>
    public string Title => Field(5);

    public string PopupImpression => Field(6);
    public string ListImpression => Field(7);

    private string Field(int index) => _fields.ElementAtOrDefault(index) ?? "";
}

/// <summary>Knows which promotions of the makers' other products the player has not clicked yet. The session holds one.</summary>
public sealed class CrossPromotionsManager
{
    private const string ClicksKey = "CACHE_CROSS_ITEM_CLICK";

    private List<string> _newData = [];

    public bool IsInit { get; private set; }

    public static List<string> GetAllData() => ConfigManager.Instance.configsFrb.crossPromotionStore;

    public static void RecordClick(string link)
    {
        var clicks = Prefs.GetString(ClicksKey);
        Prefs.SetString(ClicksKey, clicks.Length > 0 ? $"{clicks},{link}" : link);
        Prefs.Save();
    }

    /// <summary>Fills the cache; a shipped picture needs none.</summary>
    public static void DownloadIMG(string url)
    {
        if (Resources2.IsAbsoluteURL(url)) PictureRequest.Start(url, static _ => { });
    }

    /// <summary>Only the first call has an effect.</summary>
    public void Init(List<string> entries)
    {
        if (IsInit) return;
        IsInit = true;
        RefeshData(entries);
        if (ConfigManager.Instance.configs.cacheimgcross) CacheImgCross();
    }

    /// <summary>Keeps the entries that were not clicked; when all were, the first. An entry without a link is ignored.</summary>
    public void RefeshData(List<string> entries)
    {
        var clicks = Prefs.GetString(ClicksKey);
        var linked = entries.FindAll(entry => new PromotionEntry(entry).Link.Length > 0);
        _newData = linked.FindAll(entry => !clicks.Contains(new PromotionEntry(entry).Link, StringComparison.Ordinal));
        if (_newData.Count == 0) _newData.AddRange(linked.Take(1));
    }

    public List<string> GetNewDataCross()
    {
        if (ConfigManager.Instance.configsFrb.crossPromotionStore is { } entries) RefeshData(entries);
        return _newData;
    }

    public bool CheckHaveCross() => _newData.Count > 0;

    public void CacheImgCross()
    {
        foreach (var entry in GetNewDataCross().Select(text => new PromotionEntry(text)))
        {
            DownloadIMG(entry.Banner);
            DownloadIMG(entry.Icon);
        }
    }
}
