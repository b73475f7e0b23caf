using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a search button while the discovery tab is current.</summary>
public sealed class DiscoveryBotBtnItem : Component
{
    public UiButton SearchBtn = null!;

    public override void OnEnable() =>
        this.Listen<MergeSceneType>(MessageBusType.OnChangeSceneType, tab => SearchBtn.Node.Active = tab == MergeSceneType.DISCOVERY);

    [Bindable]
    public void OnSearchClick() => MessageBus.Annouce(new Message(MessageBusType.OnDiscoverySearch));
}

/// <summary>Jumps to the discovery tab as soon as it is touched. It hides in a home without that tab.</summary>
public sealed class SearchMenuButton : Component, IPressTarget, IClickTarget
{
    public override void OnStart()
    {
        if (Node.GetInParents<ContentSceneController>() is { } area) Node.Active = area.PageOf(MergeSceneType.DISCOVERY).Alive();
    }

    public void OnPress(Press press)
    {
        if (press.Id != Press.NoTouch) Jump();
    }

    /// <summary>For the keyboard, which does not touch.</summary>
    public void OnClick(Press press)
    {
        if (press.Id == Press.NoTouch) Jump();
    }

    private static void Jump()
    {
        AnalyticsHelper.LogSearchImpression();
        MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.DISCOVERY));
    }
}
