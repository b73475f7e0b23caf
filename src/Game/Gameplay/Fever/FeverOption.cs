using System.Globalization;

namespace Starlume;

/// <summary>
/// The player's option of the fever test. Its data reads "streak|flag": "on" leaves the fever to a sliced background, "off" lights
/// the lanes and leaves the tiles as they are, "tiles" lights the lanes and changes the tiles too.
/// </summary>
/// <param name="Flag">Null outside the test, and for data of another form.</param>
public readonly record struct FeverOption(bool IsInTest, int Streak, string? Flag)
{
    private const int DefaultStreak = 30;

    public static FeverOption Current
    {
        get
        {
            var tests = AbtestController.Instance;
            if (tests.GetOptionAb(ABName.AB_FEVER_MODE5) < 0) return default;
            if (tests.GetDataOptionAb(ABName.AB_FEVER_MODE5).Split('|') is not [var streak, var flag])
                return new FeverOption(true, 0, null);
            return new FeverOption(true, int.TryParse(streak, CultureInfo.InvariantCulture, out var number) ? number : DefaultStreak, flag);
        }
    }

    public bool UsesSlicedBackground => Flag == "on";

    /// <summary>Fever shows in the lane lines and beside the score; backgrounds ignore it.</summary>
    public bool LightsLanes => Flag is not (null or "on");

    public bool IsIgnoredByTiles => LightsLanes && Flag != "tiles";
}
