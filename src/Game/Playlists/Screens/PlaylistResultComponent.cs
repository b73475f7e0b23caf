using Starlume.Engine;

namespace Starlume;

/// <summary>The result screen's countdown to the next song of a playlist.</summary>
public sealed class PlaylistResultComponent : Component
{
    public const float duration = 5;

    public UiText txtCountdown = null!;
    public UiText? txtPlaylistName;
    public UiButton buttonCancel = null!;

    private string _upNextFormat = "";
    private float _secondsLeft;
    private Action? _completed;

    public override void OnCreate() => _upNextFormat = Localization.GetOr("1443", "Up next in {0}");

    public void StartCountDownNextSong(Action completed)
    {
        _secondsLeft = duration;
        _completed = completed;
        Show();
    }

    public override void OnFrame()
    {
        // A new level, an ad or a playlist page must not be swept away by the next song.
        if (_completed is not { } completed || Overlays.Any) return;
        _secondsLeft -= Clock.Delta;
        Show();
        if (_secondsLeft < 1) buttonCancel.Interactable = false;
        if (_secondsLeft > 0) return;
        _completed = null;
        completed();
    }

    private void Show()
    {
        txtCountdown.Text = string.Format(_upNextFormat, Math.Max(0, (int)MathF.Ceiling(_secondsLeft)));
        txtPlaylistName.IfAlive()?.Text = PlaylistManager.Instance.CurrentPlaylistName;
    }
}
