namespace Starlume;

/// <summary>Stub of the songs that are won by finishing games.</summary>
public static class ProgressionSongReward
{
    /// <summary>The reward's popup is open.</summary>
    public static bool enablePopupReward { get; set; }

    public static void ShowPopup(int targetProgress, string place) { }
}
