using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A one-line label that scrolls as a seamless ticker when its text is wider than the box. Two long boxes that are partners wait
/// for each other after each pass. Its label is a child node; the second copy and the mask are added when they are needed.
/// </summary>
public sealed class MoveTextBox : Component, IMeasured
{
    private UiMask? _mask;
    private float _gap;
    private float _x;
    private float? _restartIn;
    private bool _isDirty = true;

    /// <summary>The first label among the children when unset. A text that fits stands where this label's alignment says.</summary>
    public UiText? textA;

    public UiText? textB;

    /// <summary>The visible box; this node when unset.</summary>
    public Node? rectTransform;

    /// <summary>The gap between the two copies.</summary>
    public float offset = 50;

    /// <summary>Seconds before a pair restarts; 0 takes the configured time.</summary>
    public float timeDelayRunText;

    public MoveTextBox? partner;

    /// <summary>A text that fits never moves, even when <see cref="isRun"/> is set.</summary>
    public bool onlyLongCharacter;

    /// <summary>Units per second, negative to the left; taken from the configuration at the start.</summary>
    public float speed { get; set; } = -50;

    public string currentText { get; private set; } = "";
    public float withText { get; private set; }
    public float withParent { get; private set; }
    public bool isRun { get; set; }
    public bool isLongChar => withText > withParent;
    public bool isDelayToRun => isLongChar && partner.Alive() && partner.isLongChar;

    public string text
    {
        get => currentText;
        set
        {
            if (value != currentText || value != Label.Text) UpdateText(value);
        }
    }

    public Color color
    {
        set
        {
            Label.Color = value;
            textB?.Color = value;
        }
    }

    private UiText Label => textA ??= Node.GetInChildren<UiText>(includeInactive: true)
        ?? throw new InvalidOperationException($"'{Node.Path}' has no label to move.");

    private Node Box => rectTransform ?? Node;

    /// <summary>Snaps a position to steps of 0.2 units.</summary>
    public static float Convert(float value)
    {
        var tenths = MathF.Round(value * 10, MidpointRounding.AwayFromZero);
        return tenths % 2 == 0 ? value : (tenths + 1) / 10;
    }

    public void UpdateText(string? textValue)
    {
        currentText = textValue ?? "";
        // A label that follows a text key keeps it.
        if (Label.Text != currentText) Label.Text = currentText;
        textB?.Text = currentText;
        _isDirty = true;
        if (IsWorking) Init();
    }

    /// <summary>Lays the box out and starts over, if the text or a width has changed.</summary>
    public void Init()
    {
        if (!_isDirty) return;
        _isDirty = false;
        var label = Label;
        currentText = label.Text;
        label.Ellipsis = false;
        label.Wraps = false;
        label.MinSize = 0;
        withText = label.PreferredSize.X;
        withParent = Box.MakeRect().Width;
        _gap = !onlyLongCharacter && withParent > 2 * withText ? (withParent - withText) / 2 : offset;
        if (isLongChar)
        {
            textB ??= label.Node.Copy(label.Node.Parent).Need<UiText>();
            _mask ??= Box.GetOrAdd<UiMask>();
        }

        _mask?.Enabled = isLongChar;
        textB?.Text = currentText;
        textB?.Node.Active = isLongChar;
        isRun = isLongChar;
        _x = 0;
        KillCoroutine();
        Place();
    }

    /// <summary>Cancels a pending restart of the pair.</summary>
    public void KillCoroutine() => _restartIn = null;

    Vector2? IMeasured.Measure(float width) => Label.PreferredSize;

    public override void OnStart()
    {
        var config = ConfigManager.Instance.configsFrb.defaultConfig;
        speed = config.speedMoveText;
        if (timeDelayRunText == 0) timeDelayRunText = config.timeDelayRunText;
    }

    public override void OnDisable() => KillCoroutine();

    public override void OnRectChange()
    {
        if (IsWorking) FollowChanges();
    }

    public override void OnFrame()
    {
        FollowChanges();
        var seconds = isRun ? Clock.Delta : WaitForPartner(Clock.Delta);
        if (!isRun || (onlyLongCharacter && !isLongChar)) return;
        _x += speed * seconds;
        var pass = withText + _gap;
        if (_x <= -pass)
        {
            isRun = isLongChar && !isDelayToRun;
            _x = isRun ? _x % pass : 0;
        }

        Place();
    }

    private void FollowChanges()
    {
        if (Label.Text != currentText) UpdateText(Label.Text);
        textB?.Text = currentText;
        _isDirty |= withText != Label.PreferredSize.X || withParent != Box.MakeRect().Width;
        Init();
    }

    /// <summary>Returns the part of the frame that is left for moving.</summary>
    private float WaitForPartner(float seconds)
    {
        if (_restartIn == null)
        {
            // A partner that was hidden in the middle of a pass would never end it.
            if (isDelayToRun && partner is not { IsWorking: true, isRun: true }) _restartIn = timeDelayRunText;
            return 0;
        }

        var left = _restartIn.Value - seconds;
        isRun = left <= 0;
        _restartIn = isRun ? null : left;
        return -left;
    }

    /// <summary>Only what is drawn is snapped, so that the speed does not depend on the frame rate.</summary>
    private void Place()
    {
        var share = Label.Align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f };
        var x = Math.Max(0, withParent - withText) * share + Convert(_x);
        Label.Rect.SetEdges(0, x, null, withText);
        textB?.Rect.SetEdges(0, x + withText + _gap, null, withText);
    }
}
