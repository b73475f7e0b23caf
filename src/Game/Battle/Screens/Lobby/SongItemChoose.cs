using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The song of a custom room. Everybody can listen to it; the host changes it. What is shown comes from the server, which tells
/// all players of a new song, the host too.
/// </summary>
public sealed class SongItemChoose : ClientHandler
{
    private const string NoSongKey = "1072";
    private const string HostOnlyKey = "506";

    public MoveTextBox titleText = null!;
    public MoveTextBox authorText = null!;
    public SongCover cover = null!;

    /// <summary>What stands in the cover's place while there is no song.</summary>
    public Node noCover = null!;

    /// <summary>Its first state offers to play, its second to stop.</summary>
    public UiStates PreviewCtrl = null!;

    /// <summary>The song's place in the list from which the host chose it.</summary>
    private int posSong = -1;

    public ConfigSongDataItem? songModel { get; private set; }

    private bool IsHeard => songModel is { } song && PlaySongPreviewManager.Instance.IsSongPlaying(song.id, song.qvnID);

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.SongChangeDay, CheckCurrentSong);
        this.Listen(MessageBusType.OnPlayPreview, ShowPreview);
        this.Listen(MessageBusType.OnStopPreview, ShowPreview);
        this.Listen(MessageBusType.FailToLoadPreview, ShowPreview);
    }

    public override void OnDisable()
    {
        base.OnDisable();
        if (World.IsRunning) PlaySongPreviewManager.Instance.EndPreview();
    }

    /// <summary>Shows the room's song. A preview of the one before ends, since nothing could stop it any more.</summary>
    public void CheckCurrentSong()
    {
        var record = Room?.songData;
        var before = songModel;
        songModel = record == null ? null
            : record.songId < 1 && record.qvnId.Length > 0 ? RoomSongs.ToSong(record)
            : RoomSongs.Find(record);
        titleText.text = songModel == null ? Localization.Get(NoSongKey) : record!.songName;
        authorText.text = songModel == null ? "" : record!.author;
        authorText.Node.Active = cover.Node.Active = songModel != null;
        noCover.Active = songModel == null;
        PreviewCtrl.Node.Active = songModel != null;
        if (songModel != null) cover.Fill(songModel);
        if (before != null && (before.id, before.qvnID) != (songModel?.id, songModel?.qvnID)) PlaySongPreviewManager.Instance.EndPreview();
        ShowPreview();
    }

    /// <summary>The chosen song's place in the list; -1 without a song.</summary>
    public int CheckPosSong() => songModel == null ? -1 : posSong;

    [Bindable]
    public void OnBtnChooseSongClick()
    {
        if (IsOwner()) OpenSelectOnlineSongPopup();
        else BattleNotice.Show(HostOnlyKey);
    }

    public void OpenSelectOnlineSongPopup()
    {
        OnBtnPreviewPause();
        ViewFramework.OpenPopup(nameof(OnlineSelectSongPopup), new OnlineSelectSongPopup.PopupData(OnSongChosen, Room?.list_player_view));
    }

    [Bindable]
    public void OnBtnPreviewPlay()
    {
        if (songModel != null) PlaySongPreviewManager.Instance.PlayPreview(songModel);
        PreviewCtrl.Set(1, animated: false);
    }

    [Bindable]
    public void OnBtnPreviewPause()
    {
        PlaySongPreviewManager.Instance.StopPreview();
        PreviewCtrl.Set(0, animated: false);
    }

    public override void OnRoomUpdateSongInfo(DataSongInfor song) => CheckCurrentSong();

    private void OnSongChosen(ConfigSongDataItem song, int position)
    {
        songModel = song;
        posSong = position;
        titleText.text = song.songName;
        authorText.text = song.singerName;
        ChooseSong(RoomSongs.ToRecord(song));
    }

    private void ShowPreview() => PreviewCtrl.Set(IsHeard ? 1 : 0, animated: false);
}
