/*
 * Marks one tab in a bar laid out to match the numbers in the message, then reports the answer.
 * OnSet stores the pass flag, reads the numbers and hands them to InitPos. Both answers close the
 * popup, run their own callback from the message and log the action; OK also announces the tap on
 * the daily mix's tab.
 */
using System.Globalization;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Points at the daily mix's tab, once per install. The data's text reads "tabs|index|tab width|shift".</summary>
public sealed class PopupTutorialMainMenu : StateView
{
    public const string PassKey = "PREF_PASS_TUTORIAL_DAILYMIX_MAINMENU";

    public List<Node> ListPos = [];
    public Node PosTab = null!;

    private MsgTransformPos? _message;

    public override void OnSet(object? data)
    {
        LogV2.Log("Current PASS = " + Prefs.GetInt(PassKey));
        if (Prefs.GetInt(PassKey) == 1)
        {
            LogV2.Log("Skip the second time open in cache stageView");
            Close();
        }

        Prefs.SetInt(PassKey, 1);
        Prefs.Save();
        _message = data as MsgTransformPos;
        var culture = CultureInfo.InvariantCulture;
        // Exactly four parts are needed, with an index inside the tabs; anything else skips the
        // layout. "5|2|120|0" gives five tabs of 120 with the third one marked. The invariant
        // culture keeps the point as decimal sign in any language.
        if (_message?.ValueString.Split('|') is [var a, var b, var c, var d]
            && int.TryParse(a, culture, out var tabs) && int.TryParse(b, culture, out var index) && index >= 0 && index < tabs
            && float.TryParse(c, culture, out var width) && float.TryParse(d, culture, out var shift))
            InitPos(tabs, index, width, shift);
    }

    public void InitPos(int tabs, int index, float tabWidth, float shift)
    {
        var bar = ListPos[0].Parent!;
        // Five tabs of 120 make a bar of 600. Missing tabs are copied from the first, but surplus
        // ones are not removed.
        bar.Rect!.Width = tabWidth * tabs;
        while (ListPos.Count < tabs) ListPos.Add(ListPos[0].Copy(bar));
        // As a child of the tab, the mark takes its shift from there.
        PosTab.SetParent(ListPos[index]);
        PosTab.Rect!.AnchoredPosition = new Vector2(shift, 0);
        PosTab.Active = true;
    }

    public void InitWorldPos(Vector2 position) => PosTab.WorldPosition = position;

    public void SetPositionTabHighLight(string? text) => PosTab.Active = !string.IsNullOrEmpty(text);

    [Bindable]
    public void OnOkClicked()
    {
        Close();
        Prefs.SetInt("PREF_CLICK_TUTORIAL_DAILYMIX_MAINMENU", 1);
        Prefs.Save();
        Helpers.Callback(_message?.CallbackYes);
        MessageBus.Annouce(new Message(MessageBusType.OnClickDailyMixTab));
        AnalyticsHelper.LogNormalAnalytic("dailymix_tutorial_show", "action", "click");
    }

    [Bindable]
    public void OnCloseClicked()
    {
        Close();
        Helpers.Callback(_message?.CallbackNo);
        AnalyticsHelper.LogNormalAnalytic("dailymix_tutorial_show", "action", "close");
    }

    /// <summary>
    /// The back key counts as a refusal, with its callback and log entry.
    /// </summary>
    public override void OnKeyBack() => OnCloseClicked();
}
