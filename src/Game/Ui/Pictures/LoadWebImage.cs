using Starlume.Engine;

namespace Starlume;

/// <summary>A <see cref="PictureView"/> for a URL, which it keeps in <see cref="link"/> and loads whenever it is enabled.</summary>
public sealed class LoadWebImage : PictureView
{
    public string link = "";
    public bool autoLoad = true;

    /// <summary>Downloads a picture into the web cache without showing it.</summary>
    public static void PreloadImage(string? link, Action<bool>? callback)
    {
        if (string.IsNullOrWhiteSpace(link)) callback?.Invoke(false);
        else Resources2.Load_WebCache<Texture>(link, _ => callback?.Invoke(true), _ => callback?.Invoke(false))?.globalId = link;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        if (autoLoad) Load();
    }

    public void Load(Action? onLoadComplete = null)
    {
        if (link.Length == 0) onLoadComplete?.Invoke();
        else Show(link, onLoadComplete);
    }

    /// <summary>Loads the URL unless it is the current one.</summary>
    public void UpdateImageURL(string? newLink, Action? onUpdateComplete = null)
    {
        if (!string.IsNullOrEmpty(newLink) && newLink == link) onUpdateComplete?.Invoke();
        else ForceUpdateImgUrl(newLink, onUpdateComplete);
    }

    /// <summary>Loads the URL even if it is the current one. An empty one shows the default sprite.</summary>
    public void ForceUpdateImgUrl(string? newLink, Action? onUpdateComplete = null)
    {
        if (string.IsNullOrEmpty(newLink)) LoadDefaultImg();
        else link = newLink;
        Load(onUpdateComplete);
    }

    /// <summary>Also forgets the link, so that its answer cannot replace the default sprite and the same link can be set again.</summary>
    public void LoadDefaultImg()
    {
        link = "";
        Cancel();
        if (defaultSprite.Alive()) ShowDefault();
    }

    public void Refresh()
    {
        LogV2.LogError(ImageFactory.Contains(link) ? "xxx co link" : "xxx force update");
        ForceUpdateImgUrl(link);
    }
}
