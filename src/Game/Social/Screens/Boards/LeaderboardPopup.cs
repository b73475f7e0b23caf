/*
 * Shows a song's board or the players' board in one popup, with a share overlay, a filter button
 * and a way to reload friends. OnSet picks the board by the type of its data and keeps the choice
 * in _showsSong, which Reload reads later to refresh the board on show. OnSet raises
 * ConfigManager's IsOpenUserProfile, and OnDisable works it out anew when the view goes.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The boards of signed-in players: a song's when it is opened with one, otherwise the players'. It previews their shares.
/// </summary>
public sealed class LeaderboardPopup : StateView
{
    private const string ReloadQuestion =
        "It will reload your friend data if you think is lost or wrong.\nDo it frequently is not recommended";

    public UiImage imgBackground = null!;
    public CanvasGroupController SongLeaderboardCtrl = null!;
    public CanvasGroupController GlobalLeaderboardCtrl = null!;
    public CanvasGroupController ShareCanvas = null!;
    public SongLevelRanking SongDataCtrl = null!;
    public GlobalLeaderBoard_UI GlobalDataCtrl = null!;
    public SharePreview preview = null!;
    public Node filterBtn = null!;
    public Node reloadFriendBtn = null!;
    public Node loadingBg = null!;

    private bool _showsSong;

    public override void OnEnable()
    {
        // OnSet decides at opening whether the reload button shows; this brings it up when a sync
        // fails while the popup is already open.
        this.Listen(MessageBusType.FailSyncLevelRanking, () => reloadFriendBtn.Active = true);
        this.Listen<IResultShareRequest>(MessageBusType.CallUserProfileShareFacebook, request =>
        {
            preview.Show(request);
            OnBtnShareFacebook();
        });
    }

    /// <summary>Also when a change of screen takes the view away.</summary>
    public override void OnDisable()
    {
        // The flag stays true if the profile popup is still open, since both popups share it.
        if (World.IsRunning) ConfigManager.Instance.IsOpenUserProfile = SceneTree.Find<ProfilerUserPopup>() is { IsOpen: true };
    }

    public override void OnSet(object? data)
    {
        loadingBg.Active = false;
        ShareCanvas.Switch(false);
        ConfigManager.Instance.IsOpenUserProfile = true;
        // A failure in any step logs the error and closes the popup, so a half-filled board does
        // not stay on screen.
        try
        {
            reloadFriendBtn.Active = LevelRankingService.Instance is { dataNotMatch: true } or { isFailSyncData: true };
            _showsSong = data is ConfigSongDataItem;
            filterBtn.Active = _showsSong && MultiplierSystem.Instance.IsUsingMultiplier;
            GlobalLeaderboardCtrl.Switch(!_showsSong);
            SongLeaderboardCtrl.Switch(_showsSong);
            if (_showsSong) SongDataCtrl.OnSet(data);
            LevelRankingService.Instance.RefreshIfOld();
            EventBackground.ShowOn(imgBackground);
        }
        catch (Exception failure)
        {
            LogV2.LogError("fail to show leaderboard, close right now: " + failure.Message);
            Close();
        }
    }

    public override void Close()
    {
        // A call on a closed popup stops here, so the message below is not announced for it.
        if (!IsOpen) return;
        base.Close();
        MessageBus.Annouce(new Message(MessageBusType.OnShowMergeSceneUI));
    }

    public override void OnKeyBack()
    {
        // Back peels off one layer at a time: the share overlay first, and the popup itself on the
        // next press.
        if (ShareCanvas.Node.Active) OnBtnShareFacebookClose();
        else base.OnKeyBack();
    }

    public void OnBtnShareFacebook() => ShareCanvas.Switch(true);

    [Bindable]
    public void OnBtnShareFacebookClose() => ShareCanvas.Switch(false);

    [Bindable]
    public void ShareFB()
    {
        preview.ShareFB();
        OnBtnShareFacebookClose();
    }

    [Bindable]
    public void RetryFriendList() => SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopupNew, new MessageBoxDataModel(
        Localization.Get(ReloadQuestion), Localization.Get("ui.yes"), Reload, Localization.Get("ui.no"), null, Localization.Get("325")));

    /// <summary>
    /// Runs on "yes" in the question. The cover stays up until the answer comes, and a failed
    /// reload leaves the board as it was. OnSet lowers the cover too, in case the popup went away
    /// before an answer.
    /// </summary>
    private void Reload()
    {
        loadingBg.Active = true;
        LevelRankingService.Instance.RetryInitFriendData(WhileEnabled<bool>(succeeded =>
        {
            loadingBg.Active = false;
            if (!succeeded) return;
            if (_showsSong) SongDataCtrl.LoadFriendFromData();
            else GlobalDataCtrl.ReloadFriendBoard();
        }));
    }
}
