using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Does beside the opening of the window what takes long only the first time: the tables of the text layout, the shape of the
/// configuration, the first pictures. Nothing depends on it; who comes first simply finds it done.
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
