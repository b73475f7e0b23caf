/*
 * Turns the text of one voice into notes whose starts and lengths are in ticks. The static Read
 * makes a fresh reader for each voice, because position, time and accidentals live in its fields.
 * The main loop takes marks first, which only set state for what follows, then calls ReadPitch and
 * ReadLength in that order, as both move the shared position. EndBar checks the time passed at
 * each bar line and once more at the end.
 */
namespace Starlume.SongMaker.Scores;

/// <summary>
/// Reads a voice written in a small part of the ABC notation: letters with octave marks and lengths, accidentals,
/// rests, bars, ties, triplets and dotted pairs. Our own marks: "!" before a note asks for both thumbs, a slur "( )"
/// becomes a slide, brackets "[ ]" make one big tile that takes a tap for each note.
/// </summary>
public sealed class VoiceReader(Key key, int unit, int bar)
{
    private readonly List<Note> _notes = [];
    /// <summary>
    /// Keyed by upper-case letter and octave, so an accidental on c leaves C alone.
    /// </summary>
    private readonly Dictionary<(char, int), int> _accidentals = [];
    private string _text = "";
    private int _at;
    private int _tick;
    private int _barStart;
    /// <summary>
    /// Counts up before use, so that 0 stays free to mean "in no group".
    /// </summary>
    private int _groups;

    public static List<Note> Read(string text, Key key, int unit, int bar, out int length)
    {
        var reader = new VoiceReader(key, unit, bar);
        var notes = reader.Read(text);
        length = reader._tick;
        return notes;
    }

    private List<Note> Read(string text)
    {
        _text = text;
        var (gesture, group) = (Gesture.Tap, 0);
        var accent = false;
        var tied = false;
        var triplet = 0;
        var rest = 0.0;     // what a dotted pair leaves for its second note, as a factor; 0 outside such a pair

        while (_at < _text.Length)
        {
            var c = _text[_at];
            switch (c)
            {
                case ' ' or '\t':
                    _at++;
                    continue;
                case '|':
                    _at++;
                    EndBar();
                    continue;
                // Must stand before the plain "(", or a triplet would open a slide.
                case '(' when Next(1) == '3':
                    _at += 2;
                    triplet = 3;
                    continue;
                case '(' or '[':
                    _at++;
                    (gesture, group) = (c == '(' ? Gesture.Slide : Gesture.Roll, ++_groups);
                    continue;
                case ')' or ']':
                    _at++;
                    (gesture, group) = (Gesture.Tap, 0);
                    continue;
                case '!':
                    _at++;
                    accent = true;
                    continue;
                case '-':
                    _at++;
                    tied = true;
                    continue;
            }

            var pitch = ReadPitch();
            var length = ReadLength();
            if (triplet > 0)
            {
                // Three notes take the time of two: at 120 ticks each becomes 80. Rests count
                // among the three.
                length = length * 2 / 3;
                triplet--;
            }
            if (rest > 0)
            {
                length = (int)(length * rest);
                rest = 0;
            }
            else if (Next(0) is '>' or '<')
            {
                // With 120 ticks, ">" gives 180 and then 60, "<" gives 60 and then 180, so the
                // pair still fills 240.
                rest = _text[_at++] == '>' ? 0.5 : 1.5;
                length = (int)(length * (2 - rest));
            }

            // A tie to the same pitch lengthens the last note and adds none; before another pitch
            // or a rest it has no effect.
            if (tied && _notes.Count > 0 && _notes[^1].Pitch == pitch)
                _notes[^1] = _notes[^1] with { Length = _notes[^1].Length + length };
            else if (pitch is { } sounding)
                _notes.Add(new Note(_tick, length, sounding, accent ? Gesture.Pair : gesture, accent ? 0 : group));
            (accent, tied) = (false, false);
            // Rests add no note but must still move the time on.
            _tick += length;
        }
        EndBar();
        return _notes;
    }

    private char Next(int ahead) => _at + ahead < _text.Length ? _text[_at + ahead] : '\0';

    private void EndBar()
    {
        var length = _tick - _barStart;
        // Whole multiples pass, so an empty bar, as after a closing "|", is no error, and a bar
        // length of 1 turns the check off.
        if (length % bar != 0)
            throw new FormatException(
                $"bar {_barStart / bar + 1} has {(double)length / unit} units in place of {(double)bar / unit}: ...{_text[Math.Max(0, _at - 40).._at]}");
        _barStart = _tick;
        _accidentals.Clear();
    }

    private int? ReadPitch()
    {
        // Null means nothing written, while "=" gives 0 and so overrides the key; "^^" adds up to
        // 2.
        int? accidental = null;
        for (; Next(0) is '^' or '_' or '='; _at++)
            accidental = (accidental ?? 0) + (Next(0) == '^' ? 1 : Next(0) == '_' ? -1 : 0);
        var c = Next(0);
        _at++;
        if (c == 'z')
            return null;
        var letter = char.ToUpperInvariant(c);
        var octave = char.IsLower(c) ? 6 : 5;
        for (; Next(0) is '\'' or ','; _at++)
            octave += Next(0) == '\'' ? 1 : -1;
        if (accidental is { } written)
            _accidentals[(letter, octave)] = written;
        var altered = _accidentals.TryGetValue((letter, octave), out var kept) ? kept : key.Alteration(letter);
        return octave * 12 + Key.Semitone(letter) + altered;
    }

    private int ReadLength()
    {
        var count = ReadNumber() ?? 1;
        var part = 1;
        while (Next(0) == '/')
        {
            _at++;
            part *= ReadNumber() ?? 2;
        }
        // Multiplies before dividing to lose less: "3/2" of 120 is 180. A bare "/" halves and "//"
        // quarters.
        return unit * count / part;
    }

    private int? ReadNumber()
    {
        var start = _at;
        while (char.IsAsciiDigit(Next(0)))
            _at++;
        // Null leaves the position unmoved and lets the caller choose its default.
        return _at > start ? int.Parse(_text[start.._at]) : null;
    }
}
