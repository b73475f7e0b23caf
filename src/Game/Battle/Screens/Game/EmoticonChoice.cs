using Starlume.Engine;

namespace Starlume;

/// <summary>A button of the emoticon picker.</summary>
public sealed class EmoticonChoice : Component
{
    public OnlineHandleManager battle = null!;
    public EmotionType emotion;

    [Bindable]
    public void Send() => battle.SendEmoticon((int)emotion);
}
