namespace Stagemill;

public enum DrumType { Bass, Clap, Snare, Toms, HatClose, HatOpen, CymbalRide, CymbalCrash, Others }

/// <summary>The drums that are struck at one moment. Its labels are a code of two letters and a strength each: "BD0.8|SD0.5".</summary>
public sealed class DrumData : NoteData
{
    private const int CodeLength = 2;
    private static readonly string[] drumLabelSep = ["|"];

    public DrumData(float time, float duration, float power, int confidence, int priority, string extra)
        : base(time, duration, power, confidence, priority, 0, extra, NoteChannel.Drum) => ProcessExtraLabelToDrum();

    public DrumData(float time, float duration, float power, int confidence, string extra, IEnumerable<(DrumType, float)> drums)
        : base(time, duration, power, confidence, 0, 0, extra, NoteChannel.Drum) => Drums = [.. drums];

    public List<(DrumType Type, float Value)> Drums { get; private set; } = [];

    public override DrumData DeepCopy() => new(Time, Duration, Power, Confidence, Extra, Drums);

    public static DrumType GetDrumType(string code) => code switch
    {
        "BD" => DrumType.Bass,
        "CL" => DrumType.Clap,
        "SD" => DrumType.Snare,
        "TD" => DrumType.Toms,
        "HC" => DrumType.HatClose,
        "HO" => DrumType.HatOpen,
        "CR" => DrumType.CymbalRide,
        "CC" => DrumType.CymbalCrash,
        _ => DrumType.Others,
    };

    /// <summary>Fills <see cref="Drums"/> from the labels. One without a number is skipped; one without a code throws.</summary>
    public void ProcessExtraLabelToDrum()
    {
        Drums = [];
        if (string.IsNullOrWhiteSpace(Extra)) return;
        foreach (var label in Extra.Split(drumLabelSep, StringSplitOptions.RemoveEmptyEntries))
        {
            if (label.Length < CodeLength) throw new FormatException($"'{label}' is no drum label.");
            if (StagemillUtil.Number(label[CodeLength..]) is { } value) Drums.Add((GetDrumType(label[..CodeLength]), value));
        }
    }
}
