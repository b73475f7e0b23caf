using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A secret is one line that is shown as dots and cannot be copied.</summary>
public enum InputKind { Text, Digits, Lines, Secret }

/// <summary>
/// A field to write in. It takes the keys while it has the focus, which a tap or the keyboard gives it and takes away.
/// The text is shown by a label below the field, cut at the edges of the label's parent; a placeholder stands there while it is
/// empty.
/// </summary>
public sealed partial class UiInput : UiGraphic, IPressTarget, IDragTarget, IClickTarget, IControl
{
    private const float BlinkSeconds = 0.5f;
    private const double DoubleClickSeconds = 0.35;
    private UiText? _label;
    private string _text = "";
    private int _caret;
    private int _anchor;
    private float _blink;
    private double _lastClick = -1;
    private int _clicks;
    private bool _wasUncovered;
    private bool _focusesAtStart;
    private string _composition = "";
    private int _compositionCaret;
    private Vector2 _labelHome;

    public UiInput() => TakesTouches = true;

    [Authored(IsOptional = true)]
    public UiText Label
    {
        get => _label ?? (Node.IsAsleep ? null! : _label = MakeLabel());
        set => _label = value;
    }

    [Authored] public Node? Placeholder { get; set; }

    [Authored]
    public string Text
    {
        get => _text;
        set
        {
            value = Allowed(value ?? "");
            if (_text == value) return;
            SetWithoutNotify(value);
            if (IsCreated) Changed.Raise(value);
        }
    }

    [Authored] public InputKind Kind { get; set; }

    /// <summary>The maximum length; 0 for no limit.</summary>
    [Authored] public int Limit { get; set; }

    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>The colour of the caret and, fainter, of selected text.</summary>
    [Authored] public Color CaretColor { get; set; } = Color.White;

    [Authored] public Signal<string> Changed { get; } = new();

    /// <summary>The focus is gone, or the player pressed Return.</summary>
    [Authored] public Signal<string> Ended { get; } = new();

    /// <summary>A button that Return presses, such as Send or Search.</summary>
    [Authored] public UiButton? Submit { get; set; }

    public bool IsUsable => Interactable && UiGroup.AllowsUse(Node);

    public bool IsFocused { get; private set; }

    /// <summary>The selected part of the text; without length it is the caret.</summary>
    public (int Start, int Length) Selection
    {
        get => (Math.Min(_caret, _anchor), Math.Abs(_caret - _anchor));
        set
        {
            _anchor = Math.Clamp(value.Start, 0, _text.Length);
            _caret = Math.Clamp(value.Start + value.Length, 0, _text.Length);
            _blink = 0;
        }
    }

    public void SetWithoutNotify(string text)
    {
        _text = Allowed(text);
        _undo.Clear();
        _redo.Clear();
        _caret = _anchor = _text.Length;
        Show();
    }

    /// <summary>Begins the editing; in a panel that was opened just now, with its first frame.</summary>
    public void Focus()
    {
        _focusesAtStart = !IsStarted;
        if (IsFocused || !IsUsable || !IsWorking || !IsStarted) return;
        IsFocused = true;
        _wasUncovered = false;
        // First, since it ends the editing of another field.
        UiFocus.Select(Node);
        _blink = 0;
        _caret = _anchor = _text.Length;
        TextInput.Start(Node.ToWorld((Rect.Min + Rect.Max) / 2));
        TextInput.Typed += Type;
        TextInput.Edited += Edit;
        TextInput.Composed += Compose;
        Show();
    }

    public void Unfocus()
    {
        if (!IsFocused) return;
        IsFocused = false;
        TextInput.Typed -= Type;
        TextInput.Edited -= Edit;
        TextInput.Composed -= Compose;
        _composition = "";
        TextInput.Stop();
        Show();
        Ended.Raise(_text);
    }

    public override void OnStart()
    {
        Label.IsEdited = true;
        Node.GetOrAdd<UiMask>();
        Label.Node.Parent!.GetOrAdd<UiMask>();
        _labelHome = Label.Rect.AnchoredPosition;
        Show();
        if (_focusesAtStart) Focus();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        _focusesAtStart = false;
        Unfocus();
    }

    public override void OnFrame()
    {
        if (!IsFocused) return;
        _blink += Clock.RealDelta;
        foreach (var touch in Touches.All)
            if (touch.Phase == TouchPhase.Began && Pointer.HitTest(touch.Position)?.IsWithin(Node) != true) Unfocus();

        // A popup that opens over the field gets the keys; a field in a popup that is still opening keeps them.
        var isUncovered = Controls.IsUncovered(Node);
        if (_wasUncovered && !isUncovered) Unfocus();
        _wasUncovered = isUncovered;
    }

    void IControl.OnFocus(bool isFocused)
    {
        if (!isFocused)
        {
            Unfocus();
            return;
        }

        if (IsFocused) return;
        Focus();
        // Whoever comes by key types over a line, as in any form.
        if (IsFocused && Kind != InputKind.Lines) Selection = (0, _text.Length);
    }

    /// <summary>The mouse starts editing with its press, to select at once. A finger may be about to scroll, so it has to tap.</summary>
    public void OnPress(Press press)
    {
        var extend = IsFocused && Keys.Modifiers.HasFlag(KeyModifiers.Shift);
        if (press.Id == Touch.MouseId) Focus();
        if (!IsFocused || _composition.Length > 0) return;
        var index = CaretAt(press);
        var isSamePlace = index >= Selection.Start && index <= Selection.Start + Selection.Length;
        _clicks = isSamePlace && Clock.RealTime - _lastClick < DoubleClickSeconds ? _clicks + 1 : 1;
        _lastClick = Clock.RealTime;
        MoveCaret(index, extend);
        if (_clicks == 2) SelectWord();
        else if (_clicks > 2) Selection = (0, _text.Length);
    }

    public bool WantsDrag(Press press) => IsFocused;

    public void OnDrag(Press press)
    {
        if (_composition.Length == 0) MoveCaret(CaretAt(press), extend: true);
    }

    public void OnClick(Press press) => Focus();

    /// <summary>Draws selection and caret; the label's letters come above.</summary>
    protected override void Paint(Painter painter, Vector2 size)
    {
        if (!IsFocused) return;
        var window = Window();
        KeepCaretInView(window);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(window);
        var offset = LabelCorner();
        var (start, length) = Selection;
        if (_composition.Length > 0)
        {
            var from = Label.CaretPlace(_caret);
            var to = Label.CaretPlace(_caret + _composition.Length);
            var left = from.Top == to.Top ? from.Left : 0;
            canvas.DrawRect(offset.X + left, offset.Y + to.Bottom - to.Height * 0.18f, to.Left - left, 2, painter.Fill(CaretColor));
        }

        if (length > 0)
        {
            var (from, to) = (Label.CaretPlace(start), Label.CaretPlace(start + length));
            var paint = painter.Fill(CaretColor.WithAlpha(CaretColor.A * 0.3f));
            // Letters of two fonts on one line differ in height.
            if (to.Top < from.MidY)
            {
                canvas.DrawRect(offset.X + from.Left, offset.Y + from.Top, to.Left - from.Left, from.Height, paint);
            }
            else
            {
                var right = offset.X + Label.Rect.Width;
                canvas.DrawRect(new SKRect(offset.X + from.Left, offset.Y + from.Top, right, offset.Y + from.Bottom), paint);
                canvas.DrawRect(new SKRect(offset.X, offset.Y + from.Bottom, right, offset.Y + to.Top), paint);
                canvas.DrawRect(new SKRect(offset.X, offset.Y + to.Top, offset.X + to.Left, offset.Y + to.Bottom), paint);
            }
        }
        else if (_blink % (2 * BlinkSeconds) < BlinkSeconds)
        {
            var caret = Label.CaretPlace(ShownCaret);
            canvas.DrawRect(offset.X + caret.Left - 1, offset.Y + caret.Top, 2, caret.Height, painter.Fill(CaretColor));
        }

        canvas.Restore();
    }

    /// <summary>The caret's place in the label, which also shows the text that is being composed.</summary>
    private int ShownCaret => _caret + (_composition.Length > 0 ? _compositionCaret : 0);

    private void Compose(string text, int caret)
    {
        if (text.Length > 0 && Selection.Length > 0) Type("");
        _composition = text;
        _compositionCaret = caret < 0 ? text.Length : text.EnumerateRunes().Take(caret).Sum(static rune => rune.Utf16SequenceLength);
        _blink = 0;
        Show();
    }

    private void Type(string typed)
    {
        if (_composition.Length > 0) Compose("", 0);
        var (start, length) = Selection;
        var rest = _text.Remove(start, length);
        typed = Allowed(typed);
        if (Limit > 0) typed = First(typed, Math.Max(0, Limit - rest.Length));
        if (typed.Length > 0 || length > 0) Replace(start, length, typed);
    }

    private void Replace(int start, int length, string by)
    {
        Remember();
        _text = _text.Remove(start, length).Insert(start, by);
        Selection = (start + by.Length, 0);
        Show();
        Changed.Raise(_text);
    }

    private string Allowed(string text)
    {
        if (Kind == InputKind.Digits) text = string.Concat(text.Where(char.IsAsciiDigit));
        else if (Kind is InputKind.Text or InputKind.Secret) text = text.ReplaceLineEndings(" ");
        else text = text.ReplaceLineEndings("\n");
        return Limit > 0 ? First(text, Limit) : text;
    }

    /// <summary>The first units of a text, without half of a character that needs two.</summary>
    private static string First(string text, int length)
    {
        if (text.Length <= length) return text;
        return text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
    }

    private int CaretAt(Press press)
    {
        var local = Node.ToLocal(press.World);
        var corner = LabelCorner();
        return Math.Min(Label.CaretIndexAt(new Vector2(local.X - Rect.Min.X - corner.X, Rect.Max.Y - local.Y - corner.Y)), _text.Length);
    }

    /// <summary>The label's top left within the field's rectangle, y downwards.</summary>
    private Vector2 LabelCorner()
    {
        var corner = Node.ToLocal(Label.Node.ToWorld(new Vector2(Label.Rect.Min.X, Label.Rect.Max.Y)));
        return new Vector2(corner.X - Rect.Min.X, Rect.Max.Y - corner.Y);
    }

    /// <summary>The rectangle that shows the text, from the field's top left.</summary>
    private SKRect Window()
    {
        var window = Label.Node.Parent!;
        var (min, max) = (Node.ToLocal(window.ToWorld(window.Rect!.Min)), Node.ToLocal(window.ToWorld(window.Rect.Max)));
        return new SKRect(min.X - Rect.Min.X, Rect.Max.Y - max.Y, max.X - Rect.Min.X, Rect.Max.Y - min.Y);
    }

    private void KeepCaretInView(SKRect window)
    {
        const float margin = 8;
        var caret = Label.CaretPlace(ShownCaret);
        var corner = LabelCorner();
        var rect = Label.Rect;
        var x = corner.X + caret.Left;
        var y = corner.Y + caret.Top;
        TextInput.Place = Node.ToWorld(new Vector2(Rect.Min.X + x, Rect.Max.Y - y - caret.Height / 2));
        var (left, right) = (window.Left + margin, window.Right - margin);
        var place = rect.AnchoredPosition;
        if (x > right) place.X -= x - right;
        else if (x < left) place.X = Math.Min(_labelHome.X, place.X + left - x);
        if (y + caret.Height > window.Bottom) place.Y += y + caret.Height - window.Bottom;
        else if (y < window.Top) place.Y = Math.Max(_labelHome.Y, place.Y + y - window.Top);
        rect.AnchoredPosition = place;
    }

    private void Show()
    {
        if (!IsStarted) return;
        Label.Text = Kind == InputKind.Secret ? new string('•', _text.Length + _composition.Length) : _text.Insert(_caret, _composition);
        if (Placeholder.Alive()) Placeholder.Active = Label.Text.Length == 0;
        if (!IsFocused) Label.Rect.AnchoredPosition = _labelHome;
    }

    private UiText MakeLabel()
    {
        var label = Node.AddRect<UiText>("Text");
        label.Rect.Stretch(16, 0, 16, 0);
        label.Align = TextAlign.Left;
        return label;
    }
}
