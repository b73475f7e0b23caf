using System.Globalization;

namespace Starlume;

/// <summary>
/// What players who are not members get for a video, a number of times each day: rooms with a password, and changes of the song.
/// </summary>
public static class BattleOffer
{
    public static readonly DailyCount Passwords = new("PASSWORD_ROOM_DAY");
    public static readonly DailyCount SongChanges = new("SONG_CHANGE_DAY");

    public static bool IsOn => AbtestController.Instance.GetOptionAb(ABName.AB_MONETIZE_ONLINE) >= 0;

    public static int PasswordsPerDay => Number(0);
    public static int SongChangesPerDay => Number(1);

    public static bool IsMember => PlayerDataService.Instance.GetVipPass();

    /// <summary>The test's data is both numbers with a comma between them.</summary>
    private static int Number(int index) =>
        AbtestController.Instance.GetDataOptionAb(ABName.AB_MONETIZE_ONLINE).Split(',') is { Length: > 1 } parts
        && int.TryParse(parts[index], CultureInfo.InvariantCulture, out var number) ? number : 0;
}
