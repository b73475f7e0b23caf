using Starlume.Engine;

namespace Starlume;

/// <summary>Draws the banner of our own network, a strip for one of the game's songs, while its screen has made room for it.</summary>
public sealed class HouseBanner : Component
{
    public BannerLayout layout = null!;
    public Node face = null!;
    public SongCover cover = null!;
    public UiText title = null!;
    public UiText artist = null!;

    private ConfigSongDataItem? _song;

    public override void OnLateFrame()
    {
        var isShown = layout.HasRoom && HouseAdSdk.Instance.IsBannerShown;
        if (isShown && (_song ??= ChooseSong()) != null) face.Rect!.Height = layout.bannerSizeY;
        face.Active = isShown && _song != null;
    }

    /// <summary>Plays the song's preview, unless a game is on.</summary>
    [Bindable]
    public void OnNetworkBannerClick()
    {
        HouseAdSdk.Instance.Banner.Click();
        if (_song != null && !AnalyticsHelper.IsInGameplay()) PlaySongPreviewManager.Instance.PlayPreview(_song);
    }

    /// <summary>Null until the songs are loaded.</summary>
    private ConfigSongDataItem? ChooseSong()
    {
        if (AdCard.Songs() is not { Count: > 0 } songs) return null;
        var song = Rand.Pick(songs);
        face.Active = true;
        cover.Fill(song);
        title.Text = song.songName;
        artist.Text = song.singerName;
        return song;
    }
}
