/*
 * Draws one row from the state that LocalSong holds, and redraws it when a message reports a
 * changed pack or a purchase. An import starts in one of two ways, both behind the permission
 * check: the import button opens the browser popup directly, while the video button only shows an
 * ad, and the popup follows when the reward message arrives. LocalSong.Init has to run before
 * there is a pack to fold.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The song list's row for the player's own music: it folds the imported songs in and out and leads to the import.</summary>
public sealed partial class LocalSongPack : Component
{
    public const string Popup = "FileBrowsePopup";

    public UiText count = null!;
    public Node hint = null!;
    public UiImage arrow = null!;

    /// <summary>State 0 shows the import button, state 1 the video button.</summary>
    public UiStates buttons = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.LocalSongDataChanged, OnLocalSongChanged);
        this.Listen(MessageBusType.ProductPurchased, OnLocalSongChanged);
        this.Listen(MessageBusType.VideoAdsRewarded, OnRewarded);
    }

    public void Refresh()
    {
        // Before LocalSong.Init the pack is null, and the row then looks as it does with no songs.
        var pack = LocalSong.LocalSongPackData ?? new();
        var hasSongs = pack.songDataItems.Count > 0;
        count.Text = "x " + pack.songDataItems.Count;
        count.Node.Active = hasSongs;
        arrow.Node.Active = hasSongs;
        hint.Active = !hasSongs;
        arrow.Icon = pack.isExpanded ? "up" : "down";
        CheckFreeTrial();
    }

    public void OnLocalSongChanged(Message message) => Refresh();

    public void CheckFreeTrial()
    {
        // AddLocalSong sets this key, so the trial lasts until a first song is really added.
        // HasPaidImport keeps the import button after a video until an import succeeds.
        var isFree = !Prefs.Has(LocalSong.FREE_TRIAL_IMPORT_SONG) || PlayerDataService.Instance.GetVipPass() || LocalSong.HasPaidImport;
        buttons.Set(isFree ? 0 : 1, animated: false);
    }

    /// <summary>Whether the player's files may be read; if not, explains why the game asks for that.</summary>
    public static bool CheckPermission()
    {
        if (FileBrowser.CheckPermission() == FileBrowser.Permission.Granted) return true;
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
        {
            type = MessagePopupType.Confirm,
            title = Localization.Get("267"),
            content = Localization.Get("268") + "\n\n" + Localization.Get("269"),
            clearCloseCallback = true,
            OnConfirm = () =>
            {
                FileBrowser.RequestPermission();
                AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.PERMISSION_CONFIRM);
            },
            OnClose = () => AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.PERMISSION_CLOSE),
        });
        // False even if the player then confirms, because the popup answers later; the button has
        // to be pressed again.
        return false;
    }

    [Bindable]
    public void OnImportBtnClicked()
    {
        if (CheckPermission()) OpenImport();
    }

    [Bindable]
    public void OnWatchAdsClicked()
    {
        // Permission comes first, or a video could be watched for an import that cannot read any
        // files.
        if (CheckPermission()) AdHelper.Instance.ShowRewardedVideoAds(TypeReward.ImportSong, "HomeScene", "uploadlocal");
    }

    /// <summary>Folds the songs in or out; an empty pack has only the import to offer.</summary>
    [Bindable]
    public void OnExpandClicked()
    {
        if (LocalSong.LocalSongPackData is not { songDataItems.Count: > 0 } pack)
        {
            OnImportBtnClicked();
            return;
        }

        // Not written to the pack's file, so folding needs no save.
        pack.isExpanded = !pack.isExpanded;
        MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
    }

    private void OnRewarded(Message message)
    {
        // Rewards of other types arrive by the same message.
        if (message.data is not TypeReward.ImportSong) return;
        // Must precede CheckFreeTrial, which reads it to choose the button.
        LocalSong.HasPaidImport = true;
        CheckFreeTrial();
        OpenImport();
    }

    private static void OpenImport()
    {
        AnalyticsHelper.LogNormalAnalytic(UploadLocalContent.UPLOAD_CLICK);
        ViewFramework.OpenPopup(Popup);
    }
}
