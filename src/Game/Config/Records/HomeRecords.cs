namespace Starlume;

/// <summary>The banner of the home screen.</summary>
public sealed class BannerHomeConfigModel
{
    public bool enable;
    public string phone_url = "";
    public string tablet_url = "";
    public string tabId = "";
    public int index;

    public string GetUrl => GlobalService.Instance.isPhone ? phone_url : tablet_url;
}

/// <summary>The banner between the songs of the home list.</summary>
public sealed class SongBannerConfig
{
    public bool enable = true;
    public int index = 2;
    public string phone_url = Deployment.ContentHost + "banner/song_phone.png";
    public string tablet_url = Deployment.ContentHost + "banner/song_tablet.png";
    public string tabId = "DISCOVERY";
}

/// <summary>A category tab of the home list.</summary>
public sealed class FilterTab
{
    public string? id;
    public string? title;
}

public sealed class LoadingScreenConfig
{
    public List<LoadingIconConfig> icons = [];
}

public sealed class LoadingIconConfig
{
    public string? label;
    public string? imageUrl;
}

public sealed class ThemeShopConfig
{
    public bool themeShopEnable = true;
    public bool useTapToStartTile;
}
