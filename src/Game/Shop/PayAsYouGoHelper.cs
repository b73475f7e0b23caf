using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the introductory offer: it never runs.</summary>
public sealed class PayAsYouGoHelper : Component
{
    public static bool IsActive => false;

    public static void InitABTest() { }

    public void Init() { }
}
