using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>A song in any list: its cover and names, what the player has reached in it, and the one control that fits.</summary>
public partial class SongCardUGUI : ItemInSongList
{
    public SongCover cover = null!;
    public MoveTextBox title = null!;
    public UiText artist = null!;
    public StarRow stars = null!;
    public UiText best = null!;
    public UiNumber? index;

    /// <summary>Lies over the stars of a played song, and opens its leaderboard.</summary>
    public Node? ranksButton;

    /// <summary>One state for each <see cref="SongAccess"/>.</summary>
    public UiStates controls = null!;

    public UiText level = null!;
    public UiNumber coins = null!;
    public UiNumber diamonds = null!;

    /// <summary>The prices' light, seen while the player can pay them.</summary>
    public Node coinsLight = null!;
    public Node diamondsLight = null!;

    /// <summary>Takes the colour from a cover whose song is locked.</summary>
    public Node shade = null!;

    /// <summary>The background and the corner picture that the song's row in the catalogue may name.</summary>
    public BGStyleLoader? style;

    public PreviewMark preview = null!;
    public SongDownloadMark? download;

    /// <summary>"HOT", "NEW" and the like on the cover's corner.</summary>
    public UiImage label = null!;
    public UiText labelText = null!;

    /// <summary>Position in the list from 1, for the analytics.</summary>
    [NotAuthored] public int tempPos = -1;

    /// <summary>Which list the card belongs to, for the analytics.</summary>
    [NotAuthored] public string from = "";

    private readonly ImpressionTimer _impression = new();
    private ConfigSongDataItem? _model;
    private int _txtIndex;
    private bool _followsPurchases = true;

    /// <summary>The player asks for the song, whatever stands in the way.</summary>
    public event Action<SongCardUGUI, ConfigSongDataItem>? OnSongPlayClicked;

    public ConfigSongDataItem Model
    {
        get => _model ?? throw new InvalidOperationException("The card has no song yet.");
        set
        {
            if (_model != value) _impression.Reset();
            _model = value;
            Refresh();
        }
    }

    /// <summary>A number before the title; 0 hides it.</summary>
    public int TxtIndex
    {
        get => _txtIndex;
        set
        {
            _txtIndex = value;
            if (!index.Alive()) return;
            index.Value = value;
            index.Node.Active = value != 0;
        }
    }

    /// <summary>What stands between the player and the song.</summary>
    protected virtual SongOffer Offer => SongOffer.Of(Model);

    /// <summary>Refills a list of cards, while its owner is enabled, whenever their locks, prices or texts may have changed.</summary>
    public static void RefreshWhenChanged(Component owner, UiList list)
    {
        MessageBusType[] changes =
        [
            MessageBusType.OnBuySong, MessageBusType.UserLevelChanged, MessageBusType.CoinChanged, MessageBusType.DiamondChanged,
            MessageBusType.LanguageChanged, MessageBusType.Mega_ResetSongCard, MessageBusType.ChartNotifySale,
        ];
        foreach (var change in changes) owner.Listen(change, list.Refresh);
        DayPass.Follow(owner, list.Refresh);
    }

    /// <summary>Shows again what may have changed: record, level, purse.</summary>
    public void Refresh()
    {
        var song = Model;
        cover.Fill(song);
        title.text = song.songName;
        if (GlobalService.Instance.IsSongOfTheDay(song.qvnID, song.id))
            artist.SetMarkup("<color=Gold>{0}</color>  {1}", new TextKey("547"), song.singerName);
        else (artist.HasMarkup, artist.Text) = (false, song.singerName);
        ShowLabel(song.typeSong);
        ShowStyle(song);
        preview.Fill(song);
        ShowRecord(song);
        ShowOffer(Offer);
        if (DiscountSongsService.Instance.IsDiscounted(song) && !Offer.IsOpen) ShowDiscount();
        FillPlaylistButtons();
    }

    /// <summary>Shows or hides what unlocks the song and the playlist buttons, with or without the button that plays it.</summary>
    public void SetActiveSongCardControls(bool isActive, bool exceptPlayBtn = false)
    {
        controls.Node.Active = isActive || (exceptPlayBtn && Offer.IsOpen);
        ShowPlaylistButtons(isActive);
    }

    /// <summary>From now on a purchase no longer refreshes the card.</summary>
    public void UnsubscribeProductPurchasedEvent() => _followsPurchases = false;

    public override void OnEnable()
    {
        preview.ListenFor(this);
        if (removeToggle.Alive()) Listen(removeToggle.Changed, OnRemoveToggle);
        // A package, and a pass that begins or ends, change what is locked.
        this.Listen(MessageBusType.ProductPurchased, () =>
        {
            if (_followsPurchases) RefreshIfFilled();
        });
        DayPass.Follow(this, RefreshIfFilled);
        var session = GlobalService.Instance;
        session.OnSetSOTD += OnSongOfTheDay;
        UntilDisabled(() => session.OnSetSOTD -= OnSongOfTheDay);
    }

    public override void OnFrame()
    {
        if (_model == null || !_impression.Advance(Node)) return;
        AnalyticsHelper.LogSongImpression(Model, GlobalService.Instance.GetDetailSongLoc(tempPos, from));
        IntroduceAddButton();
    }

    /// <summary>Lets the song be heard, or ends that.</summary>
    [Bindable]
    public virtual void OnPreview()
    {
        ReportPosition();
        var previews = PlaySongPreviewManager.Instance;
        var isPause = previews.IsSongPlaying(Model.id, Model.qvnID);
        MessageBus.AnnouceHighPriorityMessage(
            new Message(isPause ? MessageBusType.OnButtonPausePreviewDidTap : MessageBusType.OnButtonPlayPreviewDidTap));
        previews.PlayPreview(Model, this);
    }

    /// <summary>Plays the song, or does what leads to it.</summary>
    [Bindable]
    public void OnSongPlay()
    {
        ReportPosition();
        OnSongPlayClicked?.Invoke(this, Model);
        var offer = Offer;
        switch (offer.Access)
        {
            case SongAccess.Play:
                Play();
                break;
            case SongAccess.Level:
                ToastMessage.Instance.ShowText(Localization.Get("song.unlock_at_level", offer.Amount), 0.5f);
                break;
            case SongAccess.Coins or SongAccess.Diamonds:
                Buy(offer);
                break;
            case SongAccess.Video:
                var isOfDay = GlobalService.Instance.IsSongOfTheDay(Model.qvnID, Model.id);
                AdHelper.Instance.UnlockSongsWithVideo(Model, "HomeScene", isOfDay ? AdHelper.SOTDBannerPlacement : "");
                break;
            case SongAccess.Shards:
                ToastMessage.Instance.ShowText(Localization.Get("discovery.shards_hint"), 0.5f);
                break;
            case SongAccess.Album:
                PackCard.OpenPage(offer.Amount);
                break;
            case SongAccess.Vip:
                VipSubcriptionCtrl.OpenVipSubPopup("song", "menu");
                break;
        }
    }

    [Bindable]
    public virtual void OnLeaderboardClick()
    {
        AnalyticsHelper.LogOpenLeaderBoardClick("song_card");
        SceneManager.Instance.OpenPopup(Scenes.LeaderboardPopup, Model);
    }

    protected virtual void Play()
    {
        var start = new SongStart(Model) { Place = GlobalService.Instance.GetDetailSongLoc(tempPos, from), From = from }.ReportClick();
        LogReplay();
        AnalyticsHelper.LogSongReplay3StarsMM(Model);
        start.Go();
    }

    protected virtual void Buy(SongOffer offer) => SongPurchase.Ask(Model, offer);

    protected virtual void LogReplay() => AnalyticsHelper.LogSongReplayMM(isNormal: true, Model.indexSong, Model);

    /// <summary>The song's events tell its place in the list from which it was chosen last.</summary>
    private void ReportPosition()
    {
        if (tempPos > 0) Model.SetIndexSong(tempPos);
    }

    private void OnSongOfTheDay(GlobalService session, (int Id, string QvnId)? song) => RefreshIfFilled();

    private void RefreshIfFilled()
    {
        if (_model != null) Refresh();
    }

    private void ShowDiscount()
    {
        label.Node.Active = true;
        label.Color = Look.Pink;
        labelText.Text = DiscountSongsService.PercentText;
    }

    private void ShowLabel(string name)
    {
        label.Node.Active = name.Length > 0;
        label.Color = LabelConfig.GetLabelColor(name);
        labelText.Key = name.Length > 0 ? name : null;
    }

    private void ShowStyle(ConfigSongDataItem song)
    {
        if (!style.Alive()) return;
        if (style.idCorner != song.bgCornerImgUrl) style.idCorner = song.bgCornerImgUrl;
        if (style.id == song.bgitemsongurl) return;
        // An empty or unknown style leaves the image as it is, which would be the previous song's.
        style.img.Sprite = null;
        style.id = song.bgitemsongurl;
        style.img.Enabled = style.uiGradient is { Enabled: true } || style.img.Sprite is { };
    }

    private void ShowRecord(ConfigSongDataItem song)
    {
        var record = PlayerDataService.Instance.GetPlayerData().GetPlayerSongData(song.GetCorrectSongId(), out var found) ? found : null;
        stars.Show(record?.star ?? 0);
        best.Text = record is { score: > 0 } ? Localization.Get("song.best", record.GetBestScore().ToString("N0")) : "";
        ranksButton.IfAlive()?.Active =
            record is { score: > 0 } && hasPlaylistButtons && SocialSdk.HasOthers && ScoreReports.Counts(song.id);
    }

    private void ShowOffer(SongOffer offer)
    {
        controls.Set(offer.Access.ToString(), animated: false);
        if (offer.Access == SongAccess.Level) level.SetKey("ui.level_number", offer.Amount);
        coins.Value = diamonds.Value = offer.Amount;
        coinsLight.Active = diamondsLight.Active = SongPurchase.CanPay(offer);
        download.IfAlive()?.Fill(offer.IsOpen ? Model : null);
        shade.Active = offer.Access is SongAccess.Level or SongAccess.Vip or SongAccess.Album;
    }
}
