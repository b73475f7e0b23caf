using Starlume.Engine;

namespace Starlume;

// Popups that want the player's attention queue here; the home screen lets them in one at a time.
public sealed partial class SceneManager
{
    private const string CACHE_LISTPOPUP_SHOW = "zel@griffel-net-pemsa";

    /// <summary>An earlier version left these in its file. They come when they are due, or wait behind a button.</summary>
    private static readonly Scenes[] NoLongerQueued =
        [Scenes.PopularSongPopup, Scenes.BattleRankingPromotePopup, Scenes.IAPsale, Scenes.DailyRewardPopUp, Scenes.GiftPopUp];

    private static List<ModelPopUpShowWithFlow> listPopUpStack = [];

    /// <summary>Queues a popup. One that waits under the same flow stays, with the new data and callback.</summary>
    public void RegisterPopupFlowShow(Scenes scene, StackPopUpShowFlow flow, object? data = null, Action? callback = null)
    {
        if (listPopUpStack.Find(entry => entry.flow == flow) is { } waiting) (waiting.data, waiting.callback) = (data, callback);
        else listPopUpStack.Add(new ModelPopUpShowWithFlow(scene, flow, data, callback));
    }

    /// <summary>The flow of the next popup; null when none waits.</summary>
    public StackPopUpShowFlow? NextPopupFlow => listPopUpStack.MinBy(entry => entry.flow)?.flow;

    /// <summary>Opens the next popup; false when none waits.</summary>
    public bool ShowPopUpWithFlow()
    {
        if (listPopUpStack.MinBy(entry => entry.flow) is not { } next) return false;
        OpenPopup(next.scene, next.data);
        Helpers.Callback(next.callback);
        listPopUpStack.Remove(next);
        SavePopupFlow(pauseStatus: true);
        return true;
    }

    /// <summary>Takes the last entry of a popup out of the queue.</summary>
    public void RemovePopupFlowShow(Scenes popup)
    {
        var index = listPopUpStack.FindLastIndex(entry => entry.scene == popup);
        if (index >= 0) listPopUpStack.RemoveAt(index);
    }

    public void CompletedPopupFlow(StackPopUpShowFlow popupStack)
    {
        var index = listPopUpStack.FindIndex(entry => entry.flow == popupStack);
        if (index >= 0) listPopUpStack.RemoveAt(index);
        SavePopupFlow(pauseStatus: true);
    }

    /// <summary>Quitting before the queue was loaded must not overwrite its file.</summary>
    public override void OnAppPause(bool paused) => SavePopupFlow(paused && isInitialized);

    internal static void SavePopupFlow(bool pauseStatus)
    {
        if (!pauseStatus) return;
        LogV2.Log("save popup flow: " + JsonMapper.General.Write(listPopUpStack));
        GenericSaveLoad.SaveObjectToFile(listPopUpStack, CACHE_LISTPOPUP_SHOW);
    }

    private void LoadPopupFlow()
    {
        listPopUpStack = GenericSaveLoad.LoadObjectFromFile<List<ModelPopUpShowWithFlow>>(CACHE_LISTPOPUP_SHOW) ?? [];
        listPopUpStack.RemoveAll(static entry => entry == null || !Enum.IsDefined(entry.scene));
        Array.ForEach(NoLongerQueued, RemovePopupFlowShow);
    }
}
