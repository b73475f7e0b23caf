using Starlume.Engine;

namespace Starlume;

/// <summary>Tells on a song's cover that its preview is loading or heard: a turning ring, then bars that dance.</summary>
public sealed class PreviewMark : Component
{
    private const float TurnsPerSecond = 0.8f;

    public Node ring = null!;
    public List<UiImage> bars = [];

    private ConfigSongDataItem? _song;
    private bool _isHeard;

    public void Fill(ConfigSongDataItem song)
    {
        _song = song;
        var previews = PlaySongPreviewManager.Instance;
        Show(previews.IsSongPlaying(song.id, song.qvnID), isHeard: !previews.IsLoading);
    }

    /// <summary>Follows the preview messages while the card is enabled. They name no song, so each mark checks its own.</summary>
    public void ListenFor(Component card)
    {
        card.Listen(MessageBusType.OnPlayPreview, Played);
        card.Listen(MessageBusType.OnStopPreview, Stopped);
        card.Listen(MessageBusType.FailToLoadPreview, Stopped);
        card.Listen(MessageBusType.OnProgressPreview, Stopped);
    }

    public override void OnFrame()
    {
        ring.Angle -= 360 * TurnsPerSecond * Clock.RealDelta;
        if (!_isHeard) return;
        for (var i = 0; i < bars.Count; i++)
            bars[i].Node.Scale = new(1, 0.65f + 0.35f * MathF.Sin((float)Clock.RealTime * (7 + 2 * i) + i));
    }

    private void Played() => Show(IsMeant, isHeard: true);

    private void Stopped(Message message) => Show(IsMeant, _isHeard && message.messageType != MessageBusType.OnStopPreview);

    private bool IsMeant => _song != null && PlaySongPreviewManager.Instance.IsSongPlaying(_song.id, _song.qvnID);

    private void Show(bool isOn, bool isHeard)
    {
        _isHeard = isHeard;
        Node.Active = isOn;
        ring.Active = !isHeard;
        foreach (var bar in bars) bar.Node.Active = isHeard;
    }
}
