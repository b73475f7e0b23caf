/*
 * Turns the editing keys that reach a focused field through TextInput.Edited into changes of the
 * text, caret and anchor. Focus subscribes Edit and Unfocus removes it. Edits to the text run
 * through Type or Replace, which calls Remember before it changes anything, while Restore swaps
 * whole states without recording a new step. Pure movement goes through MoveCaret. Positions are
 * UTF-16 offsets that After and Before move by whole text elements, so a step does not split a
 * surrogate pair.
 */
using System.Globalization;

namespace Starlume.Engine;

/// <summary>The editing keys of a field: moving and selecting, deleting, the clipboard and undo.</summary>
public sealed partial class UiInput
{
    private const int UndoSteps = 100;

    private readonly List<(string Text, int Caret)> _undo = [];
    private readonly List<(string Text, int Caret)> _redo = [];

    private void Edit(string key)
    {
        // The input method uses the keys while it composes.
        if (_composition.Length > 0) return;
        var control = Keys.Modifiers.HasFlag(KeyModifiers.Control);
        var shift = Keys.Modifiers.HasFlag(KeyModifiers.Shift);
        var byWord = control || Keys.Modifiers.HasFlag(KeyModifiers.Alt);
        var (start, length) = Selection;
        var isLines = Kind == InputKind.Lines;
        // The first matching case wins, so the order matters: shortcuts with a modifier stand
        // before the plain Delete, and cases for a selection before those for a bare caret.
        switch (key)
        {
            case "Tab":
            case "Up" or "Down" when !isLines:
                UiFocus.Leave(Node, key);
                break;
            case "Return" or "Keypad Enter" when isLines && !control: Type("\n"); break;
            case "Return" or "Keypad Enter":
                // Ended is raised here, so its listeners have the text before the submit button is
                // clicked.
                Unfocus();
                if (Submit.Alive() && Controls.IsReachable(Submit.Node)) Pointer.Click(Submit.Node);
                break;

            case "A" when control: Selection = (0, _text.Length); break;
            case "C" or "Insert" when control: Copy(); break;
            case "X" when control:
            case "Delete" when shift && length > 0:
                Copy();
                Type("");
                break;
            case "V" when control:
            case "Insert" when shift:
                if (Clipboard.Text is { Length: > 0 } pasted) Type(pasted);
                break;
            case "Z" when control && !shift: Restore(_undo, _redo); break;
            // Control+Shift+Z lands here because the case above excludes Shift.
            case "Z" or "Y" when control: Restore(_redo, _undo); break;

            case "Backspace" or "Delete" when length > 0: Type(""); break;
            case "Backspace": Delete(byWord ? WordBefore(start) : Before(start), start); break;
            case "Delete": Delete(start, byWord ? WordAfter(start) : After(start)); break;

            // A plain arrow collapses a selection to its edge instead of stepping on from the
            // caret.
            case "Left" when length > 0 && !shift && !byWord: MoveCaret(start, shift); break;
            case "Right" when length > 0 && !shift && !byWord: MoveCaret(start + length, shift); break;
            case "Left": MoveCaret(byWord ? WordBefore(_caret) : Before(_caret), shift); break;
            case "Right": MoveCaret(byWord ? WordAfter(_caret) : After(_caret), shift); break;
            case "Up": MoveCaret(LineBeside(-1), shift); break;
            case "Down": MoveCaret(LineBeside(1), shift); break;
            // Without a line break before the caret, LastIndexOf gives -1 and the sum is 0. In
            // "ab\ncd" with the caret at 4 it gives 3.
            case "Home": MoveCaret(control ? 0 : _text.AsSpan(0, _caret).LastIndexOf('\n') + 1, shift); break;
            case "End": MoveCaret(!control && _text.IndexOf('\n', _caret) is var end and >= 0 ? end : _text.Length, shift); break;
        }
    }

    /// <summary>
    /// The index is not clamped, so callers must pass 0 to the text's length. Extending leaves the
    /// anchor, which makes the selection.
    /// </summary>
    private void MoveCaret(int index, bool extend)
    {
        _caret = index;
        if (!extend) _anchor = index;
        _blink = 0;
    }

    private void Copy()
    {
        var (start, length) = Selection;
        if (length > 0 && Kind != InputKind.Secret) Clipboard.Text = _text.Substring(start, length);
    }

    private void Delete(int from, int to)
    {
        // At either end of the text both places are equal, so no undo step or Changed results.
        if (to > from) Replace(from, to - from, "");
    }

    private void Remember()
    {
        // Restore only moves entries between the lists, so together they hold at most UndoSteps.
        if (_undo.Count == UndoSteps) _undo.RemoveAt(0);
        _undo.Add((_text, _caret));
        _redo.Clear();
    }

    private void Restore(List<(string Text, int Caret)> from, List<(string Text, int Caret)> other)
    {
        if (from.Count == 0) return;
        other.Add((_text, _caret));
        _text = from[^1].Text;
        MoveCaret(from[^1].Caret, extend: false);
        from.RemoveAt(from.Count - 1);
        Show();
        Changed.Raise(_text);
    }

    /// <summary>The caret's place one displayed line up or down; beyond the first and last line, the text's ends.</summary>
    private int LineBeside(int lines)
    {
        var caret = Label.CaretPlace(_caret);
        var index = Math.Min(Label.CaretIndexAt(new(caret.Left, caret.MidY + lines * caret.Height)), _text.Length);
        // A hit on the caret's own line means there is no line beyond it.
        if (Math.Abs(Label.CaretPlace(index).MidY - caret.MidY) > 1) return index;
        return lines < 0 ? 0 : _text.Length;
    }

    private int After(int index) => index >= _text.Length ? _text.Length : index + StringInfo.GetNextTextElementLength(_text, index);

    /// <summary>
    /// Elements can only be measured forwards, so this walks from the start: for a letter and a
    /// two-unit emoji, Before(3) is 1.
    /// </summary>
    private int Before(int index)
    {
        var before = 0;
        for (var next = 0; next < index; next = After(next)) before = next;
        return before;
    }

    private bool IsInWord(int index) => char.IsLetterOrDigit(_text, index) || _text[index] == '_';

    /// <summary>
    /// Skips separators, then the word: from the end of "one two " it goes to 4.
    /// </summary>
    private int WordBefore(int index)
    {
        while (index > 0 && !IsInWord(Before(index))) index = Before(index);
        while (index > 0 && IsInWord(Before(index))) index = Before(index);
        return index;
    }

    private int WordAfter(int index)
    {
        while (index < _text.Length && !IsInWord(index)) index = After(index);
        while (index < _text.Length && IsInWord(index)) index = After(index);
        return index;
    }

    private void SelectWord()
    {
        while (_anchor > 0 && IsInWord(Before(_anchor))) _anchor = Before(_anchor);
        while (_caret < _text.Length && IsInWord(_caret)) _caret = After(_caret);
    }
}
