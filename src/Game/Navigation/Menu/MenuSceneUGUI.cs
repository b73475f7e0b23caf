using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The menu frame, a layer above the screens. Whatever opens from a game passes through it. Its bars are not there yet.
/// </summary>
public sealed class MenuSceneUGUI : SSController
{
    /// <summary>The screen that the frame opens once it stands, and the data for that screen.</summary>
    public sealed record Data(Scenes nextScene, object? data);

    public MainMenuState currentState { get; private set; } = MainMenuState.None;

    public MergeSceneType currentTab { get; private set; }

    public override void OnCreate()
    {
        base.OnCreate();
        SceneManager.Instance.RegisterMenu(this);
    }

    public override void OnSet(object? data)
    {
        if (data is Data next) StartRoutine(OpenLater(next));
    }

    /// <summary>What the bars show.</summary>
    public void SetMenuState(MainMenuState state) => currentState = state;

    /// <summary>The tab that is marked as the open one.</summary>
    public void SetMenuBtn(MergeSceneType tab) => currentTab = tab;

    /// <summary>Presses the button of a tab; those without a button of their own lead to the songs.</summary>
    public void SwitchTab(MergeSceneType type) =>
        MessageBus.Annouce(new Message(MessageBusType.SetSceneType, type is MergeSceneType.ONLINE or MergeSceneType.SOCIAL ? type : MergeSceneType.SONGLIST));

    private IEnumerator OpenLater(Data next)
    {
        yield return Wait.Until(() => IsStarted);
        yield return Wait.RealSeconds(ConfigManager.Instance.configsFrb?.TIME_WAIT_LOAD_MENU ?? 0);
        SceneManager.Instance.OpenSceneNormal(next.nextScene, next.data);
    }
}
