using System.Text.Json.Serialization;
using Starlume.Engine;

namespace Starlume;

/// <summary>A playlist: of the player, of the game's editors, or the favourites. The names are those of the profile's file.</summary>
public class Playlist
{
    [JsonInclude] public string Id { get; set; } = "";
    [JsonInclude] public string Name { get; set; } = "";
    [JsonInclude] public int IconIndex { get; set; }
    [JsonInclude] public string? IconUrl { get; set; }
    [JsonInclude] public string? WidecardUrl { get; set; }

    /// <summary>Content ids of the songs in order; a song without one is named by its catalogue id.</summary>
    [JsonInclude] public List<string> SongIds { get; set; } = [];
    [JsonInclude] public bool IsFavorite { get; set; }
    [JsonInclude] public DateTime TimeCreated { get; set; } = Clock.Now;

    /// <summary>The id under which the playlist was shared, when it came from another player.</summary>
    [JsonInclude] public string OriginalId { get; set; } = "";

    /// <summary>Made by the editors, not by the player.</summary>
    public bool IsPersistent { get; set; }
}
