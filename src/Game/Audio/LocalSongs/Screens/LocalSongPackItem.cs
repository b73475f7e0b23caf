/*
 * Shows one imported song with its record and favorite mark, and starts or previews it. Fill
 * stores the song and redraws; the handlers set up in OnEnable then work on that stored song.
 * Playing and previewing both go through CheckFile first, because the audio stays a file on disk
 * that may have gone.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>An imported song in the song list.</summary>
public sealed class LocalSongPackItem : ItemInSongList
{
    public UiNumber index = null!;
    public MoveTextBox title = null!;
    public StarRow stars = null!;
    public UiText best = null!;
    public UiToggle favorite = null!;
    public PreviewMark preview = null!;

    /// <summary>
    /// An empty song until Fill is called, so handlers that run earlier do not meet null.
    /// </summary>
    private LocalSongPack.LocalSongItem _item = new();

    public override void OnEnable()
    {
        preview.ListenFor(this);
        this.Listen(MessageBusType.FavoriteChanged, (Message _) => CheckFavorite());
        Listen(favorite.Changed, OnFavoriteBtnClicked);
    }

    public void Fill(LocalSongPack.LocalSongItem item)
    {
        _item = item;
        index.Value = item.index;
        title.text = item.songName;
        preview.Fill(item.ConfigSongDataItem);
        UpdateStars();
        CheckFavorite();
    }

    public void UpdateStars()
    {
        var record = LocalSong.GetSongData(_item.id);
        stars.Node.Active = record != null;
        stars.Show(Math.Clamp(record?.star ?? 0, 0, 6));
        // Three cases: no record reads as not played, a score above zero is shown, and a record
        // with score zero leaves the text blank.
        best.Text = record == null ? Localization.Get("song.not_played")
            : record.score > 0 ? Localization.Get("song.best", record.score.ToString("N0")) : "";
    }

    /// <summary>
    /// Set without notifying, or showing the stored mark would run OnFavoriteBtnClicked and store
    /// it again.
    /// </summary>
    public void CheckFavorite() => favorite.SetWithoutNotify(LocalSong.IsFavorite(_item.id));

    public void OnFavoriteBtnClicked(bool isOn)
    {
        LocalSong.SetFavorite(_item.id, isOn);
        if (!isOn) MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
    }

    [Bindable]
    public void OnPlayClicked()
    {
        if (!CheckFile()) return;
        new SongStart(_item.ConfigSongDataItem).Go();
    }

    [Bindable]
    public void OnPlayPreviewBtnClicked()
    {
        // A song without an address is passed over silently; one whose file is gone gets the
        // message from CheckFile.
        if (_item.urlAudioFile.Length > 0 && CheckFile()) PlaySongPreviewManager.Instance.PlayPreview(_item.ConfigSongDataItem);
    }

    /// <summary>Tells the player where the file is expected when it is gone.</summary>
    private bool CheckFile()
    {
        var path = LocalAudio.PathOf(_item.urlAudioFile);
        if (File.Exists(path)) return true;
        SceneManager.Instance.ShowMessage(Localization.Get("own.missing") + "\n\n" + path);
        return false;
    }
}
