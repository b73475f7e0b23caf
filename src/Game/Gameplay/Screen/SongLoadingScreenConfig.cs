using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Dresses the loading cover with the configuration's icons, once all their pictures are at hand: shipped with the game, or in the
/// cache.
/// </summary>
public sealed class SongLoadingScreenConfig : Component
{
    public List<LoadingIconView> iconviews = [];

    public bool hasInit { get; private set; }

    private static List<LoadingIconConfig> Icons => ConfigManager.Instance.configsFrb.loadingScreenConfig?.icons ?? [];

    public static bool IsImagesReady() =>
        Icons.Count > 0 && Icons.TrueForAll(icon => string.IsNullOrEmpty(icon.imageUrl) || IsAtHand(icon.imageUrl));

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
            if (!string.IsNullOrEmpty(url) && !IsAtHand(url)) PictureRequest.Start(url, static _ => { });
    }

    public void Init()
    {
        foreach (var (view, icon) in iconviews.Zip(Icons)) view.Init(icon);
        hasInit = true;
    }

    private static bool IsAtHand(string url) => BuiltIn.Has(url) || ImageFactory.Contains(url);
}

/// <summary>One such icon with its label. It is hidden until it has been filled.</summary>
public sealed class LoadingIconView : Component
{
    public UiImage icon = null!;
    public Node labelContainer = null!;
    public UiText label = null!;

    public void Init(LoadingIconConfig config)
    {
        if (config.imageUrl is { Length: > 0 } url)
        {
            if (BuiltIn.Has(url)) LoadImg(url);
            else if (ImageFactory.Contains(url)) icon.Sprite = ImageFactory.GetWithoutCheck(url);
            else return;
        }

        Node.Active = true;
        ChangeLabel(string.IsNullOrEmpty(config.label) ? "" : Localization.Get(config.label));
    }

    public void ChangeLabel(string text)
    {
        labelContainer.Active = text.Length > 0;
        label.Text = text;
    }

    /// <summary>Shows a built-in picture.</summary>
    public void LoadImg(string imgName) => icon.Sprite = BuiltIn.Need<Sprite>(imgName);
}
