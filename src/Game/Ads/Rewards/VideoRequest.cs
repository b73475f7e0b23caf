namespace Starlume;

/// <summary>What a rewarded video is for.</summary>
internal sealed record VideoSubject
{
    public TypeReward Kind { get; init; } = TypeReward.Ruby;
    public string Placement { get; init; } = "";
    public int SongId { get; init; } = -1;
    public (int Id, string QvnId) Song { get; init; } = (-1, "");
    public int EndlessSongId { get; init; } = -1;
    public string TrialSongId { get; init; } = "";
    public string Theme { get; init; } = "";
}

/// <summary>One request for a rewarded video, from the click to its end. It pays at most once, in whatever order the events come.</summary>
internal sealed class VideoRequest
{
    /// <summary>The player waits for it.</summary>
    public bool IsRunning { get; set; }

    /// <summary>Stays false after a close, since a network may report the reward later.</summary>
    public bool IsPaid { get; set; }

    /// <summary>A failure after the first result means nothing.</summary>
    public bool HasResult { get; set; }

    public bool WasAccepted { get; set; }

    /// <summary>The video that opened for it.</summary>
    public string AdId { get; set; } = "";

    /// <summary>The time-out has given up.</summary>
    public bool IsGivenUp { get; set; }

    /// <summary>The core had no video at the last try.</summary>
    public bool IsRefused { get; set; }

    public bool HasWaitingPopup { get; init; }

    /// <summary>Set at the close of a video that has not paid.</summary>
    public VideoSubject? Owed { get; set; }
}
