using Starlume.Engine;

namespace Starlume;

/// <summary>Shows which song is being loaded: title, artist and cover.</summary>
public sealed class GameLoadingSongInfo : Component
{
    private const float FadeSeconds = 0.15f;

    public UiText lbSongTitle = null!;
    public UiText lbAuthor = null!;
    public UiImage cover = null!;

    /// <summary>Frame of the cover, shown with it.</summary>
    public Node coverBanner = null!;

    private string shownCover = "";

    public void UpdateSongData(ConfigSongDataItem song)
    {
        (lbSongTitle.Text, lbAuthor.Text) = (song.songName, song.singerName);
        var path = SongCovers.PathOf(song);
        if (shownCover == path || BuiltIn.FileOf(path) is not { } file) return;
        shownCover = path;
        coverBanner.Active = false;
        Background.Run(() => Texture.Decode(File.ReadAllBytes(file), path)).ContinueWith(task => MainQueue.Post(() => ShowCover(path, task.Result)));
    }

    public override void OnDestroy() => cover.Sprite?.Texture.Destroy();

    private void ShowCover(string path, Texture? texture)
    {
        if (IsDestroyed || shownCover != path || !texture.Alive())
        {
            texture?.Destroy();
            return;
        }

        cover.Sprite?.Texture.Destroy();
        (cover.Sprite, cover.Alpha, coverBanner.Active) = (new Sprite(texture), 0, true);
        cover.FadeTo(1, FadeSeconds).RealTime();
    }
}
