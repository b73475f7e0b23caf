namespace Starlume.SongMaker.Scores;

/// <summary>A key signature: what a plain letter means until an accidental says otherwise.</summary>
public sealed class Key
{
    private const string FifthsOrder = "FCGDAEB";
    private readonly int _sharps;

    /// <param name="name">Such as "C", "F#m" or "Bb".</param>
    public Key(string name)
    {
        _sharps = FifthsOrder.IndexOf(name[0]) - 1;
        if (_sharps < -1)
            throw new FormatException($"no key \"{name}\"");
        foreach (var mark in name[1..])
            _sharps += mark switch { '#' => 7, 'b' => -7, 'm' => -3, _ => throw new FormatException($"no key \"{name}\"") };
    }

    /// <summary>Semitones that the signature adds to a letter A to G.</summary>
    public int Alteration(char letter)
    {
        var place = FifthsOrder.IndexOf(letter);
        return _sharps > place ? 1 : _sharps < place - 6 ? -1 : 0;
    }

    /// <summary>Semitones of a natural letter above C.</summary>
    public static int Semitone(char letter) => letter switch
    {
        'C' => 0,
        'D' => 2,
        'E' => 4,
        'F' => 5,
        'G' => 7,
        'A' => 9,
        'B' => 11,
        _ => throw new FormatException($"no note \"{letter}\""),
    };
}
