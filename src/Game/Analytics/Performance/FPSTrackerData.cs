using System.Globalization;

namespace Starlume;

/// <summary>One measured run. Its text form is stored, so that a killed game is reported at the next start.</summary>
public sealed class FPSTrackerData
{
    /// <summary>Of the last completed window.</summary>
    public float avgFPS;

    public float highestFPS;
    public float lowestFPS;
    public float duration;
    public string gameContext = "";
    public int fpsDropCount;

    /// <summary>The second of the run at each drop.</summary>
    public List<float> fpsTimesDropped = [];

    public string DropTimes => string.Join(';', fpsTimesDropped.Select(time => time.ToString(CultureInfo.InvariantCulture)));

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{avgFPS};{highestFPS};{lowestFPS};{duration};{gameContext};{fpsDropCount}") +
        (fpsTimesDropped.Count > 0 ? ";" + DropTimes : "");

    /// <summary>Reads a damaged text as far as it goes.</summary>
    public void FromString(string text)
    {
        if (string.IsNullOrWhiteSpace(text)) return;
        var fields = text.Split(';');
        Action<string>[] readers =
        [
            field => avgFPS = Number(field), field => highestFPS = Number(field), field => lowestFPS = Number(field),
            field => duration = Number(field), field => gameContext = field,
            field => fpsDropCount = int.Parse(field, CultureInfo.InvariantCulture),
        ];
        try
        {
            foreach (var (read, field) in readers.Zip(fields)) read(field);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            LogV2.LogWarning("FPSTrackerData FromString error: " + exception.Message);
        }

        foreach (var field in fields.Skip(readers.Length).Take(fpsDropCount))
        {
            if (float.TryParse(field, CultureInfo.InvariantCulture, out var time)) fpsTimesDropped.Add(time);
        }
    }

    private static float Number(string field) => float.Parse(field, CultureInfo.InvariantCulture);
}
