using Starlume.Engine;

namespace Starlume;

/// <summary>A song that a new player may choose as the first one. It is never locked and has no record to show.</summary>
public sealed class TutorialSongCardUGUI : ItemInSongList
{
    public UiImage background = null!;
    public SongCover cover = null!;
    public UiText title = null!;
    public UiText artist = null!;
    public PreviewMark preview = null!;

    private int _position;

    /// <summary>Called before the card starts the game.</summary>
    public Action? OnPlay { get; set; }
    public Action? OnPreviewPlay { get; set; }
    public Action? OnPreviewPause { get; set; }

    public ConfigSongDataItem Model { get; private set; } = new();

    public void Fill(ConfigSongDataItem song, Color tint, int position)
    {
        Model = song;
        _position = position;
        background.Color = tint;
        cover.Fill(song);
        title.Text = song.songName;
        artist.Text = song.singerName;
        preview.Fill(song);
    }

    public override void OnEnable() => preview.ListenFor(this);

    [Bindable]
    public void OnPreview()
    {
        var previews = PlaySongPreviewManager.Instance;
        (previews.IsSongPlaying(Model.id, Model.qvnID) ? OnPreviewPause : OnPreviewPlay)?.Invoke();
        previews.PlayPreview(Model);
    }

    [Bindable]
    public void OnSongPlay()
    {
        OnPlay?.Invoke();
        PlaySongPreviewManager.Instance.Reset();
        var session = GlobalService.Instance;
        session.detailedSongLocation = session.GetDetailSongLoc(_position, "tutorial");
        session.IsInTutorialForNewUser = session.IsNewUser;
        AnalyticsHelper.LogSongClick(Model);
        session.SetSongToPlay(Model, Model.ActionPhase, GAME_PLAY_MODE.NORMAL, "");
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
    }
}
