using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;
using Starlume.Engine;

namespace Starlume;

/// <summary>A playlist: of the player, of the game's editors, or the favourites. The names are those of the profile's file.</summary>
public partial class Playlist
{
    /// <summary>For the profile's reader.</summary>
    public Playlist()
    {
    }

    public Playlist(
        string id, string? name, int iconIndex, string? iconUrl, string? widecardUrl, List<string>? songIds, DateTime timeCreated,
        string? originalId, bool isFavorite)
    {
        Id = id;
        Name = name;
        IconIndex = iconIndex;
        IconUrl = iconUrl;
        WidecardUrl = widecardUrl;
        SongIds = [.. songIds ?? []];
        TimeCreated = timeCreated;
        OriginalId = originalId;
        IsFavorite = isFavorite;
    }

    public Playlist(string id, string? name, int iconIndex, List<string>? songIds, string? originalId, bool isFavorite)
        : this(id, name, iconIndex, "", "", songIds, Clock.Now, originalId, isFavorite)
    {
    }

    public Playlist(string id, string? name, string? iconUrl, string? widecardUrl, List<string>? songIds, string? originalId,
        bool isFavorite)
        : this(id, name, 0, iconUrl, widecardUrl, songIds, Clock.Now, originalId, isFavorite)
    {
    }

    [JsonInclude, AllowNull] public string Id { get; set => field = value ?? ""; } = "";
    [JsonInclude, AllowNull] public string Name { get; set => field = value ?? ""; } = "";

    /// <summary>The row of the icon table; it counts only while <see cref="IconUrl"/> is blank.</summary>
    [JsonInclude] public int IconIndex { get; set; }
    [JsonInclude] public string? IconUrl { get; set; } = "";
    [JsonInclude] public string? WidecardUrl { get; set; } = "";

    /// <summary>Content ids of the songs in order; a song without one is named by its catalogue id.</summary>
    [JsonInclude, AllowNull] public List<string> SongIds { get; set => field = value ?? []; } = [];
    [JsonInclude] public bool IsFavorite { get; set; }
    [JsonInclude] public DateTime TimeCreated { get; set; }

    /// <summary>The id under which the playlist was shared, when it came from another player.</summary>
    [JsonInclude, AllowNull] public string OriginalId { get; set => field = value ?? ""; } = "";

    /// <summary>Made by the editors, not by the player.</summary>
    public bool IsPersistent { get; set; }

    public int Count => SongIds.Count;

    public static implicit operator bool([NotNullWhen(true)] Playlist? playlist) => playlist is not null;

    /// <summary>Returns false if the song is already there.</summary>
    public bool AddSong(string songId)
    {
        if (IsSongInPlaylist(songId)) return false;
        SongIds.Add(songId);
        return true;
    }

    public bool RemoveSong(string songId) => SongIds.Remove(songId);

    public bool IsSongInPlaylist(string songId) => SongIds.Contains(songId);
}
