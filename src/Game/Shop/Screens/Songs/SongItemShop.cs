using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A row of the song shop. It sells at the song's list price, or at the day's discount; a song's own offer does not apply.
/// </summary>
public class SongItemShop : Component
{
    /// <summary>The ring disappears shortly before the preview has loaded.</summary>
    private const float RingUntil = 0.9f;

    public SongCover cover = null!;
    public UiText lbName = null!;
    public UiText lbAuthor = null!;
    public UiText lbPrice = null!;
    public UiText lbIndex = null!;
    public Node disCountObj = null!;
    public UiText lbDiscount = null!;
    public UiText bannerSongStatus = null!;
    public UiImage leftBanner = null!;
    public UiImage uiSpritePreview = null!;
    public UiImage uiSpriteProgress = null!;
    public UiImage uiSpriteIconBtn = null!;
    public UiImage uiSpriteCategory = null!;

    /// <summary>The preview's icons: idle, playing.</summary>
    public List<string> previewIconName = ["play", "stop"];

    [NotAuthored] public ConfigSongDataItem model = null!;

    public event Action<ConfigSongDataItem>? songBought;

    /// <summary>From 1; -1 until the row is filled.</summary>
    public int Index { get; private set; } = -1;

    private bool IsForVideo => model.Types_S == SongTypes.UNLOCK_BY_VIDEO;
    private bool IsDiscounted => DiscountSongsService.Instance.IsDiscounted(model);
    private bool IsPreviewed => Index > 0 && PlaySongPreviewManager.Instance.IsSongPlaying(model.id, model.qvnID);

    /// <summary>A song without a price in diamonds is sold for its coins, not for nothing.</summary>
    private SongOffer Price => model.priceRuby < 1
        ? new(SongAccess.Coins, model.priceCoin)
        : new(SongAccess.Diamonds, IsDiscounted ? DiscountSongsService.SafeSong(model.priceRuby) : model.priceRuby);

    public static void PlaySong(ConfigSongDataItem song)
    {
        // The shop's pages would stay above the game.
        ViewFramework.CloseAll();
        PlayerDataService.Instance.PlaySong(song);
    }

    /// <summary>The instrument and the kind of lock, like "band-premium-locked"; empty for other categories.</summary>
    public static string getCategoryImgName2(ConfigSongDataItem song) =>
        song.Category switch { 1 => "piano-", 2 => "band-", 3 => "guitar-", _ => "" } is { Length: > 0 } instrument
            ? instrument + (song.priceRuby < 1 ? "normal-locked" : "premium-locked")
            : "";

    public override void OnEnable()
    {
        this.Listen(MessageBusType.OnPlayPreview, ShowHidePreview);
        this.Listen(MessageBusType.OnStopPreview, ShowHidePreview);
        this.Listen(MessageBusType.FailToLoadPreview, ShowHidePreview);
        this.Listen<PreviewTypeCallBack>(MessageBusType.OnProgressPreview, ShowProgress);
    }

    public void ResetUI(ConfigSongDataItem song, int index)
    {
        (model, Index) = (song, index);
        cover.Fill(song);
        (lbName.Text, lbAuthor.Text, lbIndex.Text) = (song.songName, song.singerName, $"#{index}");
        disCountObj.Active = IsDiscounted;
        lbDiscount.Text = DiscountSongsService.PercentText;
        if (IsForVideo) lbPrice.SetKey("ui.play");
        else lbPrice.Text = $"x{Price.Amount}";
        uiSpriteIconBtn.Icon = IsForVideo ? "video" : null;
        if (!IsForVideo)
            uiSpriteIconBtn.Sprite = BuiltIn.Need<Sprite>(Price.Access == SongAccess.Coins ? "emblems/coin" : "emblems/diamond");
        ShowCategory(getCategoryImgName2(song));
        RefreshView();
        ShowHidePreview();
    }

    public virtual void RefreshView()
    {
        leftBanner.Node.Active = model.typeSong is "NEW" or "HOT";
        if (!leftBanner.Node.Active) return;
        leftBanner.Color = LabelConfig.GetLabelColor(model.typeSong);
        bannerSongStatus.Key = model.typeSong;
    }

    public void ShowHidePreview()
    {
        // A song without a preview of its own is previewed from its audio file.
        uiSpritePreview.Node.Parent!.Active = Index > 0 && (model.urlPreview.Length > 0 || model.urlAudioFile.Length > 0);
        uiSpritePreview.Icon = previewIconName[IsPreviewed ? 1 : 0];
        uiSpriteProgress.Node.Active = false;
    }

    [Bindable]
    public void PlayPreview() => PlaySongPreviewManager.Instance.PlayPreview(model, this);

    [Bindable]
    public void BuySongInShop()
    {
        var (song, price, isDiscounted) = (model, Price, IsDiscounted);
        if (IsForVideo)
        {
            AdHelper.Instance.UnlockSongsWithVideo(song.id, "ShopUnlockSongWithVideo");
            return;
        }

        if (!SongPurchase.CheckBalance(price) || !SongPurchase.Pay(song, price)) return;
        SongPurchase.Report(song, price, isDiscounted, from: "");
        songBought?.Invoke(song);
    }

    private void ShowCategory(string name)
    {
        uiSpriteCategory.Node.Active = name.Length > 0;
        uiSpriteCategory.Icon = name.Split('-')[0] switch { "piano" => "piano", "band" => "microphone", _ => "music" };
        uiSpriteCategory.Color = name.Contains("premium") ? Look.Gold : Look.Mute;
    }

    private void ShowProgress(PreviewTypeCallBack loaded)
    {
        uiSpriteProgress.Node.Active = IsPreviewed && loaded.progress <= RingUntil;
        uiSpriteProgress.FillAmount = 1 - loaded.progress;
    }
}
