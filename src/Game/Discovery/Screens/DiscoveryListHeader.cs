using Starlume.Engine;

namespace Starlume;

/// <summary>The first row of a song list: the picture and the texts of its album, genre or artist, and the stars won in it.</summary>
public sealed class DiscoveryListHeader : Component
{
    private const int StarsPerSong = 3;
    private const float Height = 196;

    public UiImage frame = null!;
    public PictureView picture = null!;
    public UiText title = null!;
    public UiText description = null!;
    public UiText count = null!;
    public Node progress = null!;
    public UiText stars = null!;

    /// <summary>The trial and the price of an album that the player lacks.</summary>
    public PromoteAlbumItem offer = null!;

    public void Fill(DiscoveryEntry entry, List<ConfigSongDataItem> songs)
    {
        DiscoveryTile.ShowPicture(entry, frame, picture, frame.Node.Rect!.Width);
        title.Text = entry.ShownName;
        description.Text = entry.Description;
        description.Node.Active = entry.Description.Length > 0;
        count.SetKey("discovery.song_count", songs.Count);
        var profile = PlayerDataService.Instance.GetPlayerData();
        var won = songs.Sum(
            song => profile.GetPlayerSongData(song.GetCorrectSongId(), out var record) ? Math.Min(record.star, StarsPerSong) : 0);
        progress.Active = songs.Count > 0;
        stars.Text = $"{won} / {songs.Count * StarsPerSong}";
        ShowOffer(entry.Kind == DiscoveryKind.ALBUM ? ConfigManager.Instance.configSongPack?.GetPackById(entry.Id) : null);
    }

    private void ShowOffer(ConfigSongPackItem? pack)
    {
        // An offer that was just taken keeps its room, so that no song's button moves under the pointer.
        offer.Node.Active = pack != null && (PackPrice.KindOf(pack) != TypesPack.FREE || pack == offer.Pack);
        if (offer.Node.Active) offer.Init(pack!);
        Node.Rect!.Height = Height + (offer.Node.Active ? offer._size : 0);
    }
}
