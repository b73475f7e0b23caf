using Starlume.Engine;

namespace Starlume;

/// <summary>A result that is about to be posted.</summary>
public interface IResultShareRequest
{
    /// <summary>The address of the picture.</summary>
    string image { get; }
    string link { get; }
    string title { get; }
    string description { get; }
    Texture? texture { get; set; }
}

/// <summary>Stub of sharing: nothing is posted.</summary>
public static class SocialPost
{
    public static void FBShare(IResultShareRequest request) => LogV2.Log("Share: " + request.title);

    public static void EndProgress() { }
}
