using System.Text.Json.Serialization;
using Starlume.Engine;

namespace Starlume;

/// <summary>A playlist of the player.</summary>
public class Playlist
{
    public string id = "";
    public string name = "";
    public int iconIndex;
    public string? iconUrl;
    public string? widecardUrl;

    /// <summary>Content ids of the songs, in order.</summary>
    public List<string> songIds = [];
    public bool isFavorite;
    public DateTime timeCreated = Clock.Now;

    /// <summary>The id under which the playlist was shared, when it came from another player.</summary>
    public string originalId = "";

    /// <summary>Made by the editors, not by the player.</summary>
    [JsonIgnore] public bool IsPersistent;
}
