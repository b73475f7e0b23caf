using Starlume.Engine;

namespace Starlume;

/// <summary>The shipped avatars and flags, with a fallback for a name that has no picture.</summary>
public sealed class ResourcesManager : SingletonMono<ResourcesManager>
{
    public const string AVATAR = "avatar";
    public const string FLAG = "flag-pemsa";
    public const string LANGUAGES = "languages";

    public Sprite? GetAvatar(string? avatarId) => Find(AVATAR, avatarId).IfAlive() ?? Find(AVATAR, "avatar_default");

    public Sprite? GetCountryFlag(string? country) => Find(FLAG, country).IfAlive() ?? Find(FLAG, "unknown");

    public Sprite? GetLanguageFlag(string? language) => Find(LANGUAGES, language).IfAlive() ?? Find(FLAG, "unknown");

    /// <summary>Without a fallback. Only shipped pictures are found, so the name may come from a server.</summary>
    public static Sprite? Find(string folder, string? name) =>
        BuiltIn.Has($"{folder}/{name}") ? BuiltIn.Load<Sprite>($"{folder}/{name}") : null;
}
