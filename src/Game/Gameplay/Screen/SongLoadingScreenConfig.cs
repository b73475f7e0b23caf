using Starlume.Engine;

namespace Starlume;

/// <summary>Dresses the loading cover with the configuration's icons, once all their pictures are in the cache.</summary>
public sealed class SongLoadingScreenConfig : Component
{
    public List<LoadingIconView> iconviews = [];

    public bool hasInit { get; private set; }

    private static List<LoadingIconConfig> Icons => ConfigManager.Instance.configsFrb?.loadingScreenConfig?.icons ?? [];

    public static bool IsImagesReady() =>
        Icons.Count > 0 && Icons.TrueForAll(icon => string.IsNullOrEmpty(icon.imageUrl) || ImageFactory.Contains(icon.imageUrl));

    public override void OnEnable()
    {
        if (hasInit) return;
        if (IsImagesReady()) Init();
        else CheckDownloadImages();
    }

    /// <summary>Fetches the pictures that are missing, for the next song.</summary>
    public static void CheckDownloadImages()
    {
        foreach (var url in Icons.Select(static icon => icon.imageUrl))
            if (!string.IsNullOrEmpty(url) && !ImageFactory.Contains(url)) PictureRequest.Start(url, static _ => { });
    }

    public void Init()
    {
        foreach (var (view, icon) in iconviews.Zip(Icons)) view.Init(icon);
        hasInit = true;
    }
}

/// <summary>One such icon with its label. It is hidden until it has been filled.</summary>
public sealed class LoadingIconView : Component
{
    public UiImage icon = null!;
    public Node labelContainer = null!;
    public UiText label = null!;

    public void Init(LoadingIconConfig config)
    {
        if (!string.IsNullOrEmpty(config.imageUrl))
        {
            if (!ImageFactory.Contains(config.imageUrl)) return;
            icon.Sprite = ImageFactory.GetWithoutCheck(config.imageUrl);
        }

        Node.Active = true;
        ChangeLabel(config.label ?? "");
    }

    public void ChangeLabel(string text)
    {
        labelContainer.Active = text.Length > 0;
        label.Text = text;
    }

    /// <summary>Shows a built-in picture.</summary>
    public void LoadImg(string imgName) => icon.Sprite = BuiltIn.Need<Sprite>(imgName);
}
