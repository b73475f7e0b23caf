using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

public enum InputKind { Text, Digits, Lines }

/// <summary>
/// A field to write in. It takes the keys while it has the focus, which a tap gives it and a tap elsewhere takes away.
/// The text is shown by a label below the field; a placeholder stands there while it is empty.
/// </summary>
public sealed class UiInput : UiGraphic, IPressTarget, IDragTarget, IClickTarget
{
    private const float BlinkSeconds = 0.5f;
    private UiText? _label;
    private string _text = "";
    private int _caret;
    private int _anchor;
    private float _blink;
    private double _lastClick = -1;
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
            _text = value;
            _caret = _anchor = value.Length;
            Show();
            if (IsCreated) Changed.Raise(value);
        }
    }

    [Authored] public InputKind Kind { get; set; }

    /// <summary>The most characters; 0 for any number.</summary>
    [Authored] public int Limit { get; set; }

    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>The colour of the caret and, fainter, of selected text.</summary>
    [Authored] public Color CaretColor { get; set; } = Color.White;

    [Authored] public Signal<string> Changed { get; } = new();

    /// <summary>The focus is gone, or the player pressed Return.</summary>
    [Authored] public Signal<string> Ended { get; } = new();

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
        _caret = _anchor = _text.Length;
        Show();
    }

    public void Focus()
    {
        if (IsFocused || !Interactable || !IsWorking || !IsStarted) return;
        IsFocused = true;
        _blink = 0;
        _caret = _anchor = _text.Length;
        TextInput.Start(Node.ToWorld((Rect.Min + Rect.Max) / 2));
        TextInput.Typed += Type;
        TextInput.Edited += Edit;
        Show();
    }

    public void Unfocus()
    {
        if (!IsFocused) return;
        IsFocused = false;
        TextInput.Typed -= Type;
        TextInput.Edited -= Edit;
        TextInput.Stop();
        Show();
        Ended.Raise(_text);
    }

    public override void OnStart()
    {
        Label.IsEdited = true;
        Node.GetOrAdd<UiMask>();
        _labelHome = Label.Rect.AnchoredPosition;
        Show();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        Unfocus();
    }

    public override void OnFrame()
    {
        if (!IsFocused) return;
        _blink += Clock.RealDelta;
        foreach (var touch in Touches.All)
            if (touch.Phase == TouchPhase.Began && Pointer.HitTest(touch.Position)?.IsWithin(Node) != true) Unfocus();
    }

    public void OnPress(Press press)
    {
        if (!IsFocused) return;
        _caret = _anchor = CaretAt(press);
        _blink = 0;
    }

    public bool WantsDrag(Press press) => IsFocused;

    public void OnDrag(Press press)
    {
        _caret = CaretAt(press);
        _blink = 0;
    }

    public void OnClick(Press press)
    {
        if (!IsFocused) Focus();
        else if (Clock.RealTime - _lastClick < 0.35) Selection = (0, _text.Length);
        _lastClick = Clock.RealTime;
    }

    /// <summary>Draws selection and caret; the label's letters come above.</summary>
    protected override void Paint(Painter painter, Vector2 size)
    {
        if (!IsFocused) return;
        KeepCaretInView(size);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        var offset = LabelCorner();
        var (start, length) = Selection;
        if (length > 0)
        {
            var (from, to) = (Label.CaretPlace(start), Label.CaretPlace(start + length));
            var paint = painter.Fill(CaretColor.WithAlpha(CaretColor.A * 0.3f));
            if (from.Top == to.Top)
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
            var caret = Label.CaretPlace(_caret);
            canvas.DrawRect(offset.X + caret.Left - 1, offset.Y + caret.Top, 2, caret.Height, painter.Fill(CaretColor));
        }

        canvas.Restore();
    }

    private void Type(string typed)
    {
        var (start, length) = Selection;
        var rest = _text.Remove(start, length);
        typed = Allowed(typed);
        if (Limit > 0) typed = First(typed, Math.Max(0, Limit - rest.Length));
        if (typed.Length > 0 || length > 0) Replace(start, length, typed);
    }

    private void Edit(string key)
    {
        var (start, length) = Selection;
        switch (key)
        {
            case "Backspace" when length == 0 && start > 0:
                var before = Before(start);
                Replace(before, start - before, "");
                break;
            case "Delete" when length == 0 && start < _text.Length:
                Replace(start, After(start) - start, "");
                break;
            case "Backspace" or "Delete" when length > 0: Replace(start, length, ""); break;
            case "Left": Selection = (length > 0 ? start : Before(start), 0); break;
            case "Right": Selection = (length > 0 ? start + length : After(start), 0); break;
            case "Home": Selection = (0, 0); break;
            case "End": Selection = (_text.Length, 0); break;
            case "Return" when Kind == InputKind.Lines: Type("\n"); break;
            case "Return": Unfocus(); break;
        }
    }

    private void Replace(int start, int length, string by)
    {
        _text = _text.Remove(start, length).Insert(start, by);
        Selection = (start + by.Length, 0);
        Show();
        Changed.Raise(_text);
    }

    private string Allowed(string text)
    {
        if (Kind == InputKind.Digits) text = string.Concat(text.Where(char.IsAsciiDigit));
        else if (Kind == InputKind.Text) text = text.ReplaceLineEndings(" ");
        else text = text.ReplaceLineEndings("\n");
        return Limit > 0 ? First(text, Limit) : text;
    }

    /// <summary>The first units of a text, without half of a character that needs two.</summary>
    private static string First(string text, int length)
    {
        if (text.Length <= length) return text;
        return text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
    }

    private int After(int index) => index >= _text.Length ? _text.Length : index + StringInfo.GetNextTextElementLength(_text, index);

    private int Before(int index)
    {
        var before = 0;
        for (var next = 0; next < index; next = After(next)) before = next;
        return before;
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

    private void KeepCaretInView(Vector2 size)
    {
        const float margin = 8;
        var caret = Label.CaretPlace(_caret);
        var corner = LabelCorner();
        var rect = Label.Rect;
        var x = corner.X + caret.Left;
        var y = corner.Y + caret.Top;
        if (x > size.X - margin) rect.AnchoredPosition -= new Vector2(x - size.X + margin, 0);
        else if (x < margin) rect.AnchoredPosition = new Vector2(Math.Min(_labelHome.X, rect.AnchoredPosition.X + margin - x), rect.AnchoredPosition.Y);
        if (y + caret.Height > size.Y) rect.AnchoredPosition += new Vector2(0, y + caret.Height - size.Y);
        else if (y < 0) rect.AnchoredPosition = new Vector2(rect.AnchoredPosition.X, Math.Max(_labelHome.Y, rect.AnchoredPosition.Y + y));
    }

    private void Show()
    {
        if (!IsStarted) return;
        Label.Text = _text;
        if (Placeholder.Alive()) Placeholder.Active = _text.Length == 0;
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
