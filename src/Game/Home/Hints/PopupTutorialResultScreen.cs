/*
 * Sends both buttons and any other call of Close through Answer, which closes the view, adds one
 * to the stored count, runs the matching callback and logs the action.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The result screen's hint about favourites. Either answer counts as one showing.</summary>
public sealed class PopupTutorialResultScreen : StateView
{
    private const string PassKey = "PREF_PASS_TUTORIAL_DAILYMIX_RESULTSCREEN";

    private MessageBoxDataModel? _message;

    public static void CountResultScreenPass()
    {
        Prefs.SetInt(PassKey, Prefs.GetInt(PassKey) + 1);
        Prefs.Save();
    }

    public override void OnSet(object? data) => _message = data as MessageBoxDataModel;

    [Bindable]
    public void OnOkClicked() => Answer(_message?.OnYesButtonClicked, "click");

    [Bindable]
    public void OnClose() => Answer(_message?.OnNoButtonClicked, "close");

    public override void Close() => OnClose();

    private void Answer(Action? callback, string action)
    {
        // A second tap must not count or call back again.
        if (!IsOpen) return;
        // The override of Close leads back to Answer, so the base method is needed here.
        base.Close();
        CountResultScreenPass();
        Helpers.Callback(callback);
        AnalyticsHelper.LogNormalAnalytic("favorite_tutorial_show", "action", action);
    }
}
