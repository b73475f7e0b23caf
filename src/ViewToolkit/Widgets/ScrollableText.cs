/*
 * Compares the label's text and size with the last known ones in each frame and calls Restart when
 * they differ. Restart returns to the plain label, measures it and, if it is too wide, shows a
 * mirror child with the text twice in its place. OnFrame then moves the mirror left and wraps
 * around after one loop width. Stop undoes the swap and keeps the mirror for the next start.
 */
using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Turns the label on its node into an endless marquee while the text is wider than its box.</summary>
[AttachTo(typeof(UiText), label = "Scrollable")]
public sealed class ScrollableText : Component
{
    /// <summary>The name of the child that scrolls in place of the label. It holds the text twice.</summary>
    public const string MIRROR_TEXT = "@__MIRROR_TEXT__@";

    /// <summary>Units per second.</summary>
    [DynamicRange(0, 1000)] public float speed = 100;

    /// <summary>The number of blanks between the two copies.</summary>
    [DynamicRange(0, 100)] public int spaces = 20;

    private UiText? _mirror;
    private string? _previousText;
    private Vector2 _previousSize;
    private bool _forceDirtyOnce = true;
    private float _loopWidth;
    private float _travelled;

    public TextProp textProp { get; } = new();
    public bool isRuning { get; private set; }

    private UiText Source => Node.Need<UiText>();

    public void SetText(string text)
    {
        Source.Text = text;
        Restart();
    }

    /// <summary>Shows the plain label until its text or size changes.</summary>
    public void Stop()
    {
        isRuning = false;
        if (!_mirror.Alive() || !_mirror.Node.Active) return;
        _mirror.Node.Active = false;
        Node.GetOrAdd<UiMask>().Enabled = false;
        Source.Enabled = true;
    }

    public void ForgetMyself() => Destroy();

    public override void OnCreate()
    {
        textProp.m_target = Source;
        // A copy of a running marquee brings its mirror along.
        _mirror = Node.Find(MIRROR_TEXT)?.Get<UiText>();
        // The copied label may be disabled and its mirror showing; this restores the plain state.
        Stop();
    }

    public override void OnEnable() => _forceDirtyOnce = true;
    public override void OnDisable() => Stop();

    public override void OnFrame()
    {
        if (_forceDirtyOnce || Source.Text != _previousText || Vector2.Distance(Source.Rect.Size, _previousSize) > 0.00001f) Restart();
        if (!isRuning || !_mirror.Alive()) return;
        // At a loop width of 300, 299 plus 2 wraps to 1. The first copy then stands where the
        // second would have been, so the jump is not seen.
        _travelled = (_travelled + speed * Clock.Delta) % _loopWidth;
        _mirror.Rect.AnchoredPosition = new Vector2(-_travelled, 0);
    }

    private void Restart()
    {
        Stop();
        var source = Source;
        _forceDirtyOnce = false;
        _previousText = source.Text;
        _previousSize = source.Rect.Size;
        // The values above are stored before this return, so a text that fits does not cause a
        // restart in each frame.
        if (!IsWorking || source.PreferredSize.X <= source.Rect.Width) return;

        _mirror = _mirror.IfAlive() ?? CreateMirror();
        _mirror.Node.Active = true;
        _mirror.Color = source.Color;
        _mirror.Size = source.Size;
        _mirror.SetFrom(source, text => text + new string(' ', spaces) + text);
        _mirror.Rect.SizeDelta = new Vector2(_mirror.PreferredSize.X, 0);
        _mirror.Rect.AnchoredPosition = Vector2.Zero;
        // One text plus the blanks: a text of 200 with blanks of 100 makes a mirror of 500 and a
        // loop of 300. The minimum of 1 keeps the remainder in OnFrame defined.
        _loopWidth = Math.Max(1, _mirror.PreferredSize.X - source.PreferredSize.X);
        _travelled = 0;
        Node.GetOrAdd<UiMask>().Enabled = true;
        source.Enabled = false;
        isRuning = true;
    }

    private UiText CreateMirror()
    {
        var mirror = Node.Copy(null, static copy =>
        {
            copy.Name = MIRROR_TEXT;
            copy.Scale = Vector2.One;
            copy.Angle = 0;
            foreach (var child in copy.Children.ToArray()) child.DestroyNow();
            // The copy includes this component, which must go at once or it would run a marquee of
            // its own.
            foreach (var component in copy.Components.Where(static component => component is not UiText).ToArray()) component.DestroyNow();
        }).Need<UiText>();
        mirror.Node.SetParent(Node);
        // Fixed to the left edge at full height, so SizeDelta.X is the width and an x of 0 is
        // flush left.
        mirror.Rect.AnchorMin = Vector2.Zero;
        mirror.Rect.AnchorMax = Vector2.UnitY;
        mirror.Rect.Pivot = new Vector2(0, 0.5f);
        mirror.Wraps = false;
        mirror.Ellipsis = false;
        mirror.MinSize = 0;
        return mirror;
    }
}
