using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>A song that the host of a room can choose, or first has to open by watching a video.</summary>
public sealed class OnlineSongItem : Component
{
    public SongCover cover = null!;
    public MoveTextBox titleText = null!;
    public MoveTextBox authorText = null!;

    /// <summary>The song's label, such as "NEW".</summary>
    public UiImage label = null!;
    public UiText diffTxt = null!;

    public Node btnAd = null!;
    public Node btnSelect = null!;

    /// <summary>Its first state offers to play, its second to stop.</summary>
    public UiStates PreviewCtrl = null!;

    private readonly ImpressionTimer _impression = new();

    public Action<ConfigSongDataItem, OnlineSongItem>? OnItemSelect { get; set; }

    public ConfigSongDataItem? songModel { get; private set; }

    /// <summary>The row's place in the list, from 1.</summary>
    public int pos { get; private set; }

    private bool IsHeard => songModel is { } song && PlaySongPreviewManager.Instance.IsSongPlaying(song.id, song.qvnID);

    public override void OnEnable()
    {
        this.Listen<int>(MessageBusType.UnlockSongWithVideo, OnUnlockSongWithVideo);
        foreach (var change in (MessageBusType[])[MessageBusType.OnPlayPreview, MessageBusType.OnStopPreview,
            MessageBusType.OnProgressPreview, MessageBusType.FailToLoadPreview])
            this.Listen(change, ShowPreview);
        DayPass.Follow(this, ShowLock);
    }

    public override void OnFrame()
    {
        if (songModel != null && _impression.Advance(Node))
            AnalyticsHelper.LogSongImpression(songModel, GlobalService.Instance.GetDetailSongLoc(pos, ""), "battle_mode");
    }

    public void Init(ConfigSongDataItem song, int position)
    {
        pos = position;
        if (songModel != song) _impression.Reset();
        songModel = song;
        Refresh();
    }

    public void Refresh()
    {
        if (songModel is not { } song) return;
        cover.Fill(song);
        titleText.text = song.songName;
        authorText.text = song.singerName;
        label.Node.Active = song.typeSong.Length > 0;
        label.Color = LabelConfig.GetLabelColor(song.typeSong);
        diffTxt.Key = song.typeSong.Length > 0 ? song.typeSong : null;
        ShowLock();
        ShowPreview();
    }

    [Bindable]
    public void OnSelectBtnClicked()
    {
        if (songModel != null) OnItemSelect?.Invoke(songModel, this);
    }

    [Bindable]
    public void OnBtnLockAds() => AdHelper.Instance.UnlockSongsWithVideo(songModel, "SongListUnlockSongWithVideo");

    [Bindable]
    public void OnBtnPreviewPlay() => PlaySongPreviewManager.Instance.PlayPreview(songModel, this);

    [Bindable]
    public void OnBtnPreviewPause()
    {
        PlaySongPreviewManager.Instance.StopPreview();
        ShowPreview();
    }

    /// <summary>Tells that a player of the room does not have the song.</summary>
    public static void ShowToastMessage() => ToastMessage.Instance.ShowText(Localization.Get("972"), 0.5f);

    /// <summary>No video is asked for an owned song, since there would be nothing left to unlock.</summary>
    private static bool IsOpen(ConfigSongDataItem song) =>
        BattleOffer.IsMember || song.levelUnlock == 1 || PlayerDataService.Instance.IsSongPurchased(song)
        || (PlayerDataService.Instance.GetSongData(song) is { } record && (record.crown >= 3 || record.score >= 0 || record.IsAdReward()
            || record.unlockMethod == (int)UNLOCK_METHOD.ACTION_REWARD_SONG));

    private void ShowLock()
    {
        if (songModel is not { } song) return;
        btnSelect.Active = IsOpen(song);
        btnAd.Active = !btnSelect.Active;
    }

    private void ShowPreview() => PreviewCtrl.Set(IsHeard ? 1 : 0, animated: false);

    /// <summary>One video opens the song here, even if the home asks for more of them, or for a price.</summary>
    private void OnUnlockSongWithVideo(int id)
    {
        if (songModel is not { highlight: false } song || song.id != id) return;
        VipBarHelper.HasPlayRewardSong = true;
        PlayerDataService.Instance.GetPlayerData().SetUnlockMethod(song, UNLOCK_METHOD.REWARD_AD, song.types_Str ?? "");
        PlayerDataService.Instance.ForceSave(true);
        ShowLock();
    }
}
