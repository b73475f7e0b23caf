/*
 * Turns a MainMenuState into the visibility of the top and bottom bars and the lower edge of the
 * content area. A message reaches InitState only when it changes the state, while a direct
 * InitState applies it again.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows and hides the home's two bars on request.</summary>
public sealed class LayoutController : Component
{
    public MenuAnimItem animTop = null!;
    public MenuAnimItem animBot = null!;
    public ContentSceneController ctrlScene = null!;

    public MainMenuState currentState { get; set; } = MainMenuState.None;

    public override void OnEnable() => this.Listen(MessageBusType.SetMainMenuState, OnSetState);

    public void InitState(MainMenuState state)
    {
        currentState = state;
        RefreshPanelState();
    }

    public void RefreshPanelState()
    {
        // The starting None is refused too, so a state must be set before the first refresh.
        if (currentState is not (MainMenuState.HideAll or MainMenuState.ShowTopBar or MainMenuState.ShowBottomBar or MainMenuState.ShowAll))
        {
            LogV2.LogError("Fail to set State MainMenu, currentState : " + currentState);
            return;
        }

        var showsBottom = currentState is MainMenuState.ShowBottomBar or MainMenuState.ShowAll;
        animTop.SetActiveLocal(currentState is MainMenuState.ShowTopBar or MainMenuState.ShowAll);
        if (currentState == MainMenuState.HideAll) animBot.SetActive(false);
        else animBot.SetActiveLocal(showsBottom);
        // The area leaves room for the bar only while it shows: an inset of 85 for ShowAll, 0 for
        // ShowTopBar.
        ctrlScene.SetStateHideBottom(!showsBottom);
    }

    private void OnSetState(Message message)
    {
        if (message.data is not MainMenuState state) LogV2.LogError("obj null, set state layout error");
        else if (state != currentState) InitState(state);
    }
}
