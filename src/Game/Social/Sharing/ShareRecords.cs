using System.Text.Json.Serialization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The screen from which a share comes. Requests carry the name.</summary>
public enum TYPESCENESHARE
{
    normalResultScore,
    friendLeaderboard,
    globalLeaderboard,
    friendSongLeaderboard,
    globalSongLeaderboard,
    multiplayerResult,
    rankUp,
    challengeResult,
}

/// <summary>What the share service is asked to draw.</summary>
public sealed class ShareDataRepones
{
    public string appId = "starlume";

    /// <summary>The name of a <see cref="TYPESCENESHARE"/>.</summary>
    public string? typeScene;

    public string? fbToken;
    public string? songName;
    public int totalFriends;
    public int myRank;

    /// <summary>The player's position among the rows in rank order, from 1.</summary>
    public int indexMe = 1;

    public List<RawDataUserShare> rawDataUser = [];
}

/// <summary>One row of a shared picture.</summary>
public sealed class RawDataUserShare
{
    public int rank;

    /// <summary>Set only on the player's own row.</summary>
    public string? fbId;

    public string? name;

    /// <summary>For a single game: its stars and crowns, 0 to 6.</summary>
    public int totalCrown;

    public int level;
    public int score;
    public bool me;

    public RawDataUserShare() { }

    /// <summary>A filler row. The argument only selects this constructor.</summary>
    public RawDataUserShare(int filler) => name = "...";
}

/// <summary>Puts the lower rank first.</summary>
public sealed class ShareDataUserComparer : IComparer<RawDataUserShare>
{
    public int Compare(RawDataUserShare? x, RawDataUserShare? y) => Nullable.Compare(x?.rank, y?.rank);
}

/// <summary>The share service's answer, and the picture once it is downloaded.</summary>
public sealed class IResultShareRequest
{
    /// <summary>The address of the picture.</summary>
    public string image = "";

    public string link = "";
    public string title = "";
    public string description = "";

    [JsonIgnore] public Texture? texture { get; set; }
}

/// <summary>How the share dialog ended.</summary>
public sealed record ShareOutcome(string? PostId = null, string? Error = null, bool Cancelled = false);
