/*
 * Turns the chosen test option into three flags, of which at most one is true.
 */
namespace Starlume;

/// <summary>The player's option of the song-suggestion test.</summary>
public sealed class SongSuggestionOption
{
    public bool isInAbtest;
    public int numberSongSuggest;
    /// <summary>
    /// Starts as Ab_levelpopup, the enum's zero value. The flags therefore check isInAbtest first;
    /// without that, a player outside the test would get isRemovePopup.
    /// </summary>
    public SuggestionOption optionSuggest;
    public string urlSongList = "";

    public bool isRemovePopup => isInAbtest && optionSuggest == SuggestionOption.Ab_levelpopup;
    public bool isRemoveLevel => isInAbtest && optionSuggest == SuggestionOption.Ab_removelevel;
    public bool isRemoveComplete => isInAbtest && optionSuggest == SuggestionOption.Ab_removecomplete;

    public enum SuggestionOption
    {
        Ab_levelpopup,
        Ab_removelevel,
        Ab_removecomplete,
    }
}
