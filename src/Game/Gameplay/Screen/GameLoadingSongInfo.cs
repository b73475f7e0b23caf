using Starlume.Engine;

namespace Starlume;

/// <summary>Shows which song is being loaded: title, artist and cover.</summary>
public sealed class GameLoadingSongInfo : SongInfoView
{
    private const float FadeSeconds = 0.15f;

    /// <summary>Sharp enough for the cover's place, in pixels a side.</summary>
    private const int Pixels = 560;

    public UiText lbSongTitle = null!;
    public UiText lbAuthor = null!;
    public UiImage cover = null!;

    /// <summary>Frame of the cover, shown with it.</summary>
    public Node coverBanner = null!;

    private string shownCover = "";

    /// <summary>The shipped cover, which goes with this screen. Others stay for the next visit.</summary>
    private Texture? own;

    public override void UpdateSongData(ConfigSongDataItem song)
    {
        (lbSongTitle.Text, lbAuthor.Text) = (song.songName, song.singerName);
        var path = song.coverUrl.StartsWith("http", StringComparison.Ordinal) ? song.coverUrl : SongCovers.PathOf(song);
        if (shownCover == path) return;
        shownCover = path;
        coverBanner.Active = false;
        if (path == song.coverUrl) LoadFromWeb(path);
        else if (BuiltIn.FileOf(path) is { } file) Decode(() => File.ReadAllBytes(file), path, texture => ShowOwn(path, texture));
    }

    public override void OnDestroy() => own?.Destroy();

    private void LoadFromWeb(string url)
    {
        if (ImageFactory.Contains(url))
        {
            Show(ImageFactory.GetWithoutCheck(url));
            return;
        }

        DownloadFileUtil.Instance.OnDownloadFile2(url, (transfer, _) =>
        {
            if (transfer?.Bytes is { } bytes) Decode(() => bytes, url, texture => Keep(url, texture));
        }, null, 10);
    }

    /// <summary>The picture is read beside the frames.</summary>
    private static void Decode(Func<byte[]> read, string name, Action<Texture> done) =>
        Background.Run(() => Texture.Decode(read(), name, Pixels)).ContinueWith(task => MainQueue.Post(() =>
        {
            if (task is { IsCompletedSuccessfully: true, Result: { } texture }) done(texture);
        }));

    private void Keep(string url, Texture texture)
    {
        var sprite = ImageFactory.TryGetSprite(url, texture);
        if (sprite.Texture != texture) texture.Destroy();
        if (!IsDestroyed && shownCover == url) Show(sprite);
    }

    private void ShowOwn(string path, Texture texture)
    {
        if (IsDestroyed || shownCover != path)
        {
            texture.Destroy();
            return;
        }

        own?.Destroy();
        own = texture;
        Show(new Sprite(texture));
    }

    private void Show(Sprite sprite)
    {
        (cover.Sprite, cover.Alpha, coverBanner.Active) = (sprite, 0, true);
        cover.FadeTo(1, FadeSeconds).RealTime();
    }
}
