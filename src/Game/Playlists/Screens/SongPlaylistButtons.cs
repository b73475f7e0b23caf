using Starlume.Engine;

namespace Starlume;

/// <summary>The heart and the add-to-playlist button of one song, on a card or on a result screen.</summary>
public sealed class SongPlaylistButtons : Component
{
    public UiToggle favorite = null!;
    public Node add = null!;

    /// <summary>Where the buttons are, for the analytics.</summary>
    public PlaylistEventTracking.Location location;

    private ConfigSongDataItem? _song;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>The events of favourites have a name of their own for a battle's result.</summary>
    private string Origin => location == PlaylistEventTracking.Location.result_online ? "battle_result" : location.ToString();

    /// <summary>The player's own music has favourites of its own, and no content id for a playlist.</summary>
    private bool IsOwnMusic => _song?.Types_S == SongTypes.AUTO_GENERATED;

    public void Fill(ConfigSongDataItem song)
    {
        _song = song;
        add.Active = ABTestManager.Instance.IsPlaylistEnabled && song.qvnID.Length > 0;
        ShowHeart();
    }

    public override void OnEnable()
    {
        Listen(favorite.Changed, OnFavorite);
        this.Listen(MessageBusType.FavoriteChanged, ShowHeart);
        ShowHeart();
    }

    public void OnFavorite(bool isOn)
    {
        if (_song == null) return;
        if (IsOwnMusic) LocalSong.SetFavorite(_song.id, isOn);
        else if (Profile.SetFavorite(_song, isOn, Origin)) QuestManager.CountQuest(QuestType.Wishlist, 1, true);
    }

    [Bindable]
    public void OnAdd()
    {
        if (_song == null) return;
        PlaylistEventTracking.LogAddSongPlaylistClick(location, _song.songName);
        AddToPlaylistViewController.Create(_song.qvnID, _song.songName);
    }

    private void ShowHeart()
    {
        if (_song != null)
            favorite.SetWithoutNotify(IsOwnMusic ? LocalSong.IsFavorite(_song.id) : Profile.IsFavorite(_song.GetCorrectSongId()));
    }
}
