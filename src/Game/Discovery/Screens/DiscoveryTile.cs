/*
 * Lays out one discovery entry as a square picture with its name and, for some kinds, a detail
 * line below. Fill sets the whole look and keeps the song, position and click action that OnFrame
 * and OnClick use later. HeightOf and ShowPicture are static, so that DiscoveryStrip can size rows
 * before they exist and SearchArtistRow can draw an artist without a tile.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A picture with its name, for any <see cref="DiscoveryEntry"/>. Artists are round.</summary>
public sealed class DiscoveryTile : Component
{
    private const float NameHeight = 38;
    private const float DetailHeight = 22;

    public UiImage frame = null!;
    public PictureView picture = null!;
    public UiImage shade = null!;
    public Node plus = null!;
    public Node locked = null!;
    public UiText label = null!;
    public UiText detail = null!;

    private readonly ImpressionTimer _impression = new();
    private Action? _onClick;
    private ConfigSongDataItem? _song;
    private int _position;

    /// <summary>
    /// An album 216 wide gives 216 + 38 + 22 = 276; a genre 112 wide has no detail line and gives
    /// 112 + 38 = 150.
    /// </summary>
    public static float HeightOf(DiscoveryKind kind, float width) =>
        width + NameHeight + (kind == DiscoveryKind.GENRE ? 0 : DetailHeight);

    /// <summary>Shows the picture of an entry, sharp enough for its size.</summary>
    public static void ShowPicture(DiscoveryEntry entry, UiImage frame, PictureView picture, float width)
    {
        frame.Radius = entry.Kind == DiscoveryKind.ARTIST ? width / 2 : 24;
        picture.GetImage()!.Radius = frame.Radius;
        var address = ShardSongs.Find(entry) is { } song ? SongCover.AddressOf(song) : entry.Picture;
        var pixels = width > 180 ? 0 : 256;
        // Skips a picture that is already set in this size; an empty address goes on to Show each
        // time.
        if (address == picture.Address && pixels == picture.pixels && address.Length > 0) return;
        picture.pixels = pixels;
        picture.Show(address);
    }

    /// <param name="position">Among the tiles of its kind, from 1.</param>
    public void Fill(DiscoveryEntry entry, int position, float width, Action onClick)
    {
        var song = ShardSongs.Find(entry);
        // Refilling with the same song keeps its impression, while a tile reused for another song
        // starts a new one.
        if (song != _song) _impression.Reset();
        _song = song;
        _position = position;
        _onClick = onClick;
        Node.Rect!.Size = new(width, HeightOf(entry.Kind, width));
        frame.Node.Rect!.Height = width;
        label.Node.Rect!.AnchoredPosition = new(0, -width - 6);
        detail.Node.Rect!.AnchoredPosition = new(0, -width - 32);
        ShowPicture(entry, frame, picture, width);
        plus.Active = entry is { Kind: DiscoveryKind.PLAYLIST, Id: DiscoveryCatalogue.Create };
        locked.Active = entry.IsLocked;
        shade.Node.Active = entry.IsLocked && !plus.Active;

        // A name without a line below it may take both lines.
        var wraps = entry.Kind != DiscoveryKind.GENRE && entry.SongCount == null && song == null;
        label.Wraps = wraps;
        label.Node.Rect.Height = wraps ? 54 : 32;
        label.Align = entry.Kind == DiscoveryKind.ARTIST ? TextAlign.Center : TextAlign.Left;
        label.Text = entry.ShownName;
        // A count wins over the singer, even a count of 0; only shard entries have a song here.
        detail.Text = entry.SongCount is { } count ? Localization.Get("discovery.song_count", count) : song?.singerName ?? "";
    }

    public override void OnFrame()
    {
        if (_song != null && _impression.Advance(Node)) AnalyticsHelper.LogSongImpression(_song, ShardSongs.LocationOf(_position));
    }

    [Bindable]
    public void OnClick() => _onClick?.Invoke();
}
