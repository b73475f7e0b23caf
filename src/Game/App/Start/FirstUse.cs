using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Prepares, on worker threads while the window opens, what is slow on first use: the tables of the text layout, the shape of the
/// configuration, the first pictures. Nothing depends on it.
/// </summary>
public static class FirstUse
{
    public static void Prepare()
    {
        Background.Run(UiText.Prepare);
        Background.Run(static () => JsonMapper.General.TryRead("{}", out GameConfigFirebase? _, out _));
        Background.Run(static () => BuiltIn.Load<Sprite>("backdrop"));
    }
}
