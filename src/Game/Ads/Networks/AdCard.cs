using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The full-screen ad of our own network: a card for one of the game's songs. Like a native ad it lies above everything, belongs
/// to no screen, and stops game time. It ends by itself.
/// </summary>
public sealed class AdCard : Component
{
    public const string TemplateName = "Ads/AdCard";
    private const int Depth = 120;
    private const string NextSongKey = "house_ad_song";

    // Seconds. The buttons ignore the second half of a double click.
    private const float ListenAfter = 0.5f;
    private const float SkipVideoAfter = 1;
    private const float CloseAfter = 3;
    private const float InterstitialSeconds = 8;
    private const float ListenSeconds = 25;

    private static AdCard? _current;

    public SongCover cover = null!;
    public MoveTextBox title = null!;
    public MoveTextBox artist = null!;
    public UiText status = null!;
    public UiImage progress = null!;
    public Node close = null!;
    public Node listen = null!;
    public Node playing = null!;
    public Node proceed = null!;
    public AudioSource music = null!;

    /// <summary>Takes the back key. It is apart from the canvas, since the overlays would give that a depth of theirs.</summary>
    private Node _backKey = null!;
    private ConfigSongDataItem _song = null!;
    private Action? _onClick;
    private Action<bool>? _onClosed;
    private bool _isVideo;
    private float _shown;
    private float _endsAt;
    private float _timeScale;
    private int _secondsLeft = -1;

    public static bool IsOpen => _current.Alive();

    private float Required => _isVideo ? HouseAds.VideoSeconds : CloseAfter;
    private bool CanClose => _shown >= (_isVideo ? Math.Min(SkipVideoAfter, Required) : CloseAfter);

    /// <summary>Returns false when another card is open or there is no song.</summary>
    /// <param name="onClosed">Called once, with whether the card was watched to its end.</param>
    public static bool Show(AdKind kind, Action onClick, Action<bool> onClosed)
    {
        if (IsOpen || Songs() is not { Count: > 0 } songs) return false;
        var turn = Math.Abs(Prefs.GetInt(NextSongKey) % songs.Count);
        Prefs.SetInt(NextSongKey, turn + 1);
        var canvas = UiCanvas.Create(nameof(AdCard));
        canvas.Node.Keep();
        canvas.Depth = Depth;
        _current = Template.Find(TemplateName).Build<AdCard>(canvas.Node);
        _current._onClick = onClick;
        _current._onClosed = onClosed;
        // The end of the list first: a new player knows its beginning.
        _current.Begin(songs[^(turn + 1)], kind == AdKind.Rewarded);
        return true;
    }

    internal static List<ConfigSongDataItem> Songs() =>
        ConfigManager.Instance.configSongData?.records.FindAll(static song => song != GlobalService.Instance.CurrentSongPlay) ?? [];

    public override void OnFrame()
    {
        if (Overlays.Top.IfAlive()?.Node != _backKey) Overlays.Add(_backKey, hasShade: false, Close);
        _shown += Clock.RealDelta;
        ShowTime();
        if (_shown >= _endsAt) Close();
    }

    /// <summary>What the card has promised by then is paid.</summary>
    public override void OnAppQuit()
    {
        if (!_isVideo || _shown < Required) return;
        Close();
        // Some rewards are given by those who hear of them, and no frame follows that would tell them.
        MessageBus.Instance.Flush();
    }

    public override void OnDisable()
    {
        if (_current != this) return;
        _current = null;
        Clock.Scale = _timeScale;
        if (!World.IsRunning) return;
        AudioEffectManager.Instance.IsHushed = false;
        music.Clip?.Destroy();
        _backKey.Active = false;
        _backKey.Destroy();
        _onClosed?.Invoke(_shown >= Required);
    }

    [Bindable]
    public void Close()
    {
        if (!CanClose || _current != this) return;
        Node.Root.Destroy();
        Node.Root.Active = false;
    }

    /// <summary>The ad's click: it plays the song and keeps the card open for a while.</summary>
    [Bindable]
    public void Listen()
    {
        if (_shown < ListenAfter) return;
        listen.Active = false;
        playing.Active = true;
        _endsAt = Math.Max(_endsAt, _shown + ListenSeconds);
        _onClick?.Invoke();
        SongClip.LoadLocal(_song, 5, 1, (clip, _) =>
        {
            if (!clip.Alive()) return;
            if (_current != this)
            {
                clip.Destroy();
                return;
            }

            Hush();
            music.Clip = clip;
            music.Play();
        });
    }

    /// <summary>Ends a preview that plays behind the card, and pauses the menus' music.</summary>
    private static void Hush()
    {
        AudioEffectManager.Instance.IsHushed = true;
        PlaySongPreviewManager.Instance.EndPreview();
    }

    private void Begin(ConfigSongDataItem song, bool isVideo)
    {
        _song = song;
        _isVideo = isVideo;
        _endsAt = isVideo ? Required : InterstitialSeconds;
        _timeScale = Clock.Scale;
        Clock.Scale = 0;
        _backKey = new Node("AdCard back key");
        _backKey.Keep();
        Overlays.Add(_backKey, hasShade: false, Close);
        cover.Fill(song);
        title.text = song.songName;
        artist.text = song.singerName;
        ShowTime();
    }

    private void ShowTime()
    {
        progress.FillAmount = Required > 0 ? Math.Min(1, _shown / Required) : 1;
        close.Active = CanClose;
        var left = Math.Max(0, (int)MathF.Ceiling(Required - _shown));
        if (left == _secondsLeft) return;
        _secondsLeft = left;
        proceed.Active = left == 0;
        progress.Node.Parent!.Active = left > 0;
        status.Node.Active = left > 0 || _isVideo;
        if (left > 0) status.SetKey(_isVideo ? "ads.reward_in" : "ads.close_in", left);
        else status.SetKey("ads.reward_earned");
    }
}
