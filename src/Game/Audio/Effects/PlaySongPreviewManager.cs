using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Plays one song's preview at a time. The cards hear of it by messages: OnStopPreview when any is asked for,
/// OnProgressPreview while it loads, OnPlayPreview or FailToLoadPreview in the end.
/// </summary>
public sealed class PlaySongPreviewManager : MonoSingleton<PlaySongPreviewManager>
{
    private static readonly string[] ScenesWithPreviews = ["SongList", "MergeSceneUI", "SettingUI", "ResultUI", "OnBoarding"];
    private readonly PreviewTypeCallBack pre = new();
    private string _qvnid = "";

    /// <summary>The song that counts as playing is a preview, heard or still loading, and not the menus' music.</summary>
    private bool _isPreview;

    /// <summary>Counts what was asked for: only the latest load is played, also when all were for one song.</summary>
    private int _requests;

    /// <summary>The popup that the previewed song's card is in, if it is in one.</summary>
    private Overlay? _popup;

    public int idSongPlay { get; private set; }

    /// <summary>A preview is on its way, and the menus' music leaves the place to it.</summary>
    public bool IsLoading { get; private set; }

    public override void OnFrame()
    {
        if (_popup is { IsLeaving: true } or { Node.ActiveInHierarchy: false }) EndPreview();
    }

    /// <summary>Loads and plays a song's preview. Asked for the one that plays or loads, it stops that.</summary>
    public void PlayPreview(
        ConfigSongDataItem? model, Action<ConfigSongDataItem, AudioClip>? cbLoadComplete = null,
        Action<ConfigSongDataItem?>? cbLoadFail = null)
    {
        LogV2.Log($"PlaySongPreviewManager.PlayPreview: model: {model?.songName}");
        if (model == null) return;
        cbLoadComplete ??= defaultLoadComplete;
        cbLoadFail ??= defaultLoadFail;
        MessageBus.Annouce(new Message(MessageBusType.OnStopPreview));
        if (IsSongPlaying(model.id, model.qvnID))
        {
            LogV2.Log($"Reach MAX_SOURCE_FOR_DOWNLOAD or already playing song {model.id} {model.qvnID}");
            StopPreview();
            cbLoadFail(model);
            return;
        }

        SetID(model.id, model.qvnID);
        _isPreview = IsLoading = true;
        var request = ++_requests;
        SongClip.Load(model, 10, 3, progress => Notify(model, progress), (clip, error) =>
        {
            var hasLeft = IsValidForPreviewPlaying();
            var isAwaited = request == _requests && IsSongPlaying(model.id, model.qvnID);
            if (isAwaited) IsLoading = false;
            if (isAwaited && !hasLeft && clip.Alive())
            {
                cbLoadComplete(model, clip);
                return;
            }

            if (!clip.Alive() && !hasLeft) LogV2.LogWarning($"Fail to download song with error: {error}, url: {model.urlAudioFile}");
            clip?.Destroy();
            var wasPreview = isAwaited && _isPreview;
            if (isAwaited) Forget();
            cbLoadFail(hasLeft ? null : model);
            // It may have kept the menus' music from starting.
            if (wasPreview) AudioEffectManager.Instance.WaitForPlayBGSong();
        });
    }

    /// <summary>The same for the button of a card. A preview that begins in a popup ends with it.</summary>
    public void PlayPreview(ConfigSongDataItem? model, Component card)
    {
        PlayPreview(model);
        if (_isPreview) _popup = card.Node.GetInParents<Overlay>();
    }

    /// <summary>The pause button of a card. Where the card shows the menus' music, that falls silent; otherwise it returns.</summary>
    public void StopPreview()
    {
        var effects = AudioEffectManager.Instance;
        var isMenuMusic = effects.abtestSongClipBg is { } song && IsSongPlaying(song.id, song.qvnID);
        var wasPreview = _isPreview;
        Forget();
        effects.StopPreviewSong();
        if (isMenuMusic) effects.MuteBGSound(true);
        else if (wasPreview) effects.WaitForPlayBGSong();
    }

    /// <summary>Leaves a preview behind, if there is one, and brings the menus' music back.</summary>
    public void EndPreview()
    {
        if (!_isPreview) return;
        ShowNone();
        AudioEffectManager.Instance.WaitForPlayBGSong();
    }

    /// <summary>Ends a preview, and no card shows a song as playing any more.</summary>
    public void ShowNone()
    {
        Reset();
        MessageBus.Annouce(new Message(MessageBusType.OnStopPreview));
    }

    public bool IsSongPlaying(int id, string? qvnid) =>
        id < 1 ? string.Equals(qvnid ?? "", _qvnid, StringComparison.Ordinal) : id == idSongPlay;

    /// <summary>The menus' music plays this song.</summary>
    public void SetID(int id, string? qvnid) => (idSongPlay, _qvnid, _isPreview, IsLoading, _popup) = (id, qvnid ?? "", false, false, null);

    public void Reset()
    {
        Forget();
        AudioEffectManager.Instance.StopPreviewSong();
    }

    public void defaultLoadComplete(ConfigSongDataItem model, AudioClip clip)
    {
        MessageBus.Annouce(new Message(MessageBusType.OnPlayPreview));
        AnalyticsHelper.LogSongPreview(model);
        AudioEffectManager.Instance.PlayPreviewSong(clip);
        PreviewSession.Start(model, AudioEffectManager.Instance.previewAu);
    }

    public void defaultLoadFail(ConfigSongDataItem? model)
    {
        if (model == null) LogV2.LogError("defaultLoadFail => model is NULL");
        else MessageBus.Annouce(new Message(MessageBusType.FailToLoadPreview, model.id));
    }

    /// <summary>True when a preview that has arrived must be dropped, because the player has left the screens that play them.</summary>
    public static bool IsValidForPreviewPlaying()
    {
        var scene = SceneManager.Instance.CurrentScene.GetName();
        return !ScenesWithPreviews.Any(scene.Contains)
            && !(scene.Contains("Lobby") && ABTestManager.Instance.ABTestNextEvolution.isUsingCustomMatch);
    }

    public void PlayFirstSongAsPreview()
    {
        if (ConfigManager.Instance.configSongData?.records is { Count: > 0 } songs) PlayPreview(songs[0]);
    }

    private void Forget() => SetID(-1, "");

    private void Notify(ConfigSongDataItem model, float progress)
    {
        (pre.id, pre.progress) = (model.id, progress);
        MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.OnProgressPreview, pre));
    }
}
