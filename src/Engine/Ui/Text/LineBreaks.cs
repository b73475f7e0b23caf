using System.Text;

namespace Starlume.Engine;

/// <summary>
/// Line breaks that read better than the last possible ones: after a sentence, between Japanese phrases and between Korean words.
/// </summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．！？）」』】〉》・ーぁぃぅぇぉっゃゅょァィゥェォッャュョ～〜…：；%％)!?.,:;”’";

    /// <summary>Where sentences begin, except the first one of each line.</summary>
    public static List<int> OfSentences(Rune[] letters)
    {
        var starts = new List<int>();
        for (var i = 2; i < letters.Length; i++)
        {
            var isNext = letters[i - 1].Value == ' '
                ? ".!?…".Contains(letters[i - 2]) && Rune.IsLetter(letters[i]) && !Rune.IsLower(letters[i])
                : "。！？".Contains(letters[i - 1]) && !Rune.IsWhiteSpace(letters[i]) && !NeverFirst.Contains(letters[i]);
            if (isNext) starts.Add(i);
        }

        return starts;
    }

    /// <summary>Their scripts may break after any letter, but only phrases and words read well.</summary>
    public static bool IsKanaOrHangul(Rune letter) => letter.Value is >= 0x3041 and <= 0x30FF || IsHangul(letter);

    /// <summary>
    /// Fills the lines of each paragraph about equally with whole phrases. Returns where lines begin, or nothing if a phrase is longer
    /// than a line.
    /// </summary>
    /// <param name="places">Where each letter stands in a single line; the last one is the text's end.</param>
    public static List<int> OfPhrases(Rune[] letters, float[] places, float width)
    {
        var starts = new List<int>();
        for (int from = 0, to; from < letters.Length; from = to + 1)
        {
            to = Array.FindIndex(letters, from, static letter => letter.Value == '\n');
            if (to < 0) to = letters.Length;
            if (Fill(letters, places, from, to, width) is not { } lines) return [];
            for (float narrow = width / 2, wide = width; lines.Count > 0 && wide - narrow > 4;)
            {
                var tried = (narrow + wide) / 2;
                if (Fill(letters, places, from, to, tried) is { } found && found.Count == lines.Count) (lines, wide) = (found, tried);
                else narrow = tried;
            }

            starts.AddRange(lines);
        }

        return starts;
    }

    /// <summary>The same text with a line break before some of its letters.</summary>
    public static List<TextSpan> Insert(IReadOnlyList<TextSpan> spans, List<int> starts)
    {
        var index = 0;
        return [.. spans.Select(span => span with { Text = Broken(span.Text) })];

        string Broken(string text)
        {
            var result = new StringBuilder();
            foreach (var letter in text.EnumerateRunes())
            {
                if (starts.Contains(index++))
                {
                    if (result.Length > 0 && result[^1] == ' ') result.Length--;
                    result.Append('\n');
                }

                result.Append(letter);
            }

            return result.ToString();
        }
    }

    private static List<int>? Fill(Rune[] letters, float[] places, int from, int to, float width)
    {
        var starts = new List<int>();
        int line = from, phrase = from;
        for (var i = from + 1; i <= to; i++)
        {
            if (i < to && !BeginsPhrase(letters, i)) continue;
            var end = places[letters[i - 1].Value == ' ' ? i - 1 : i];
            if (end - places[phrase] > width) return null;
            if (end - places[line] > width) starts.Add(line = phrase);
            phrase = i;
        }

        return starts;
    }

    /// <summary>Particles and endings are written in hiragana, so a phrase usually begins where another script follows them.</summary>
    private static bool BeginsPhrase(Rune[] letters, int index)
    {
        Rune before = letters[index - 1], after = letters[index];
        if (before.Value == ' ') return true;
        if (NeverFirst.Contains(after) || after.Value == ' ' || IsHangul(before) || IsHangul(after)) return false;
        if ("、。！？・を".Contains(before) || ("（「『".Contains(after) && !"（「『".Contains(before))) return true;
        if (!IsHiragana(before) || IsHiragana(after) || "おご".Contains(before)) return false;
        // One syllable between two characters is mostly inside a verb, as in 受け取る.
        return !(IsHan(after) && index > 1 && IsHan(letters[index - 2]) && "いえきけしせちびみり".Contains(before));
    }

    private static bool Contains(this string letters, Rune letter) => letter.IsBmp && letters.Contains((char)letter.Value);
    private static bool IsHiragana(Rune letter) => letter.Value is >= 0x3041 and <= 0x309F;
    private static bool IsHan(Rune letter) => letter.Value is >= 0x3400 and <= 0x9FFF;
    private static bool IsHangul(Rune letter) => letter.Value is >= 0xAC00 and <= 0xD7A3;
}
