using Starlume.Engine;

namespace Starlume;

/// <summary>The social network's answer to a request or a dialog.</summary>
public sealed record SocialResult(string RawResult = "", string? Error = null, bool Cancelled = false)
{
    public bool IsSuccess => string.IsNullOrEmpty(Error) && !Cancelled && RawResult.Length > 0;

    /// <summary>Null after a failure, and when the text is no such record.</summary>
    public T? Read<T>() where T : class => IsSuccess && JsonMapper.General.TryRead<T>(RawResult, out var record, out _) ? record : null;

    public Dictionary<string, object>? ReadMap() => Read<Dictionary<string, object>>();
}

/// <summary>A sign-in to the social network.</summary>
public sealed class SocialAccessToken
{
    public string user_id = "";
    public string access_token = "";

    /// <summary>Seconds since 1970, UTC.</summary>
    public long expires;

    /// <summary>Joined by commas.</summary>
    public string permissions = "";
}

/// <summary>What the sign-in dialog gets. It answers once.</summary>
public sealed record SignInRequest(string[] Permissions, Action<SocialResult> OnAnswer);

/// <summary>The outcome of a login or of a request for the permission to publish.</summary>
public sealed class CallbackFromFacebook
{
    public const int Success = 1;
    public const int Empty = -1;
    public const int Cancelled = -100;
    public const int LoginFailed = -101;
    public const int NoPermissionAnswer = -103;
    public const int PermissionFailed = -104;

    public int result_code;
    public SocialResult? result;
}

/// <summary>A player of the social network.</summary>
public sealed class FBInfo
{
    public string id = "";
    public string name = "";
    public string email = "";
}

/// <summary>One friend.</summary>
public sealed class FBFriend
{
    public string id = "";
    public string name = "";

    public FBFriend() { }

    public FBFriend(string id, string name)
    {
        this.id = id;
        this.name = name;
    }
}

/// <summary>The list of friends.</summary>
public sealed class FBFriendQuery
{
    public List<FBFriend> data = [];
}

/// <summary>A friend who does not play yet.</summary>
public sealed class InvitableFriendModel
{
    public string fbID = "";
    public string fbName = "";
}

/// <summary>The player of a score row.</summary>
public sealed class UserScoreInfo
{
    public string name = "";
    public long id;
}

/// <summary>One row of the social network's own score list.</summary>
public sealed class UserScoreElement
{
    public UserScoreInfo user = new();
    public int score;
}

/// <summary>The social network's own score list.</summary>
public sealed class AllUserScore
{
    public List<UserScoreElement> data = [];
}

/// <summary>Puts the higher score first.</summary>
public sealed class CustomSortScore : IComparer<UserScoreElement>
{
    public int Compare(UserScoreElement? x, UserScoreElement? y) => Nullable.Compare(y?.score, x?.score);
}
