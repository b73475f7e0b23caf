using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Introduces the battle ranking in two steps, on the battle page and on the first ranked result. It shows copies of the controls
/// that it points at; a click on a copy does what the control does, and ends the step.
/// </summary>
public sealed partial class BattleRankingTutorial : StateView
{
    /// <summary>Preference with the next step: 0 or 1, or 2 once both were shown.</summary>
    public const string StepKey = "PREF_BATTLE_TUT";
    public const int Done = 2;

    private const string SHOW_1 = "battleranking_tut_1_show";
    private const string CLICK_1 = "battleranking_tut_1_click";
    private const string SHOW_2A = "battleranking_tut_2a_show";
    private const string CLICK_2A = "battleranking_tut_2a_click";
    private const string SHOW_2B = "battleranking_tut_2b_show";
    private const string CLICK_2B = "battleranking_tut_2b_click";
    private const double SecondsBeforeClose = 3;

    /// <summary>Holds the copies.</summary>
    public Node parent = null!;
    public Node handObj = null!;
    public UiText introTxt = null!;
    public UiText handTxt = null!;
    public UiText congratTxt = null!;

    /// <summary>The bubbles around the texts: the first step's, and those above and below the second step's row.</summary>
    public Node intro = null!;
    public Node above = null!;
    public Node below = null!;

    /// <summary>Tells that a tap closes the tutorial.</summary>
    public Node gotObj = null!;

    private readonly List<(Node Copy, Node Control)> _copies = [];
    private UiButton? fbLoginBtn;
    private int step;
    private bool okToClose;
    private bool onRuleClicked;
    private bool dontSend;

    /// <summary>This player is in the test that shows it.</summary>
    public static bool IsDue =>
        ConfigManager.Instance.configsFrb.defaultConfig.battleRankConfig.IsEnable()
        && ConditionBattleRankingPromote.Current is { enableTutorial: true };

    private static bool IsSignedIn => FacebookManager.Instance.IsLogin();

    /// <param name="data">The controls to point at, as a list of nodes.</param>
    public override void OnSet(object? data)
    {
        foreach (var node in (Node[])[handObj, intro, above, below, gotObj]) node.Active = false;
        step = Prefs.GetInt(StepKey);
        if (data is not IReadOnlyList<Node> { Count: > 0 } controls) return;
        if (step == 0)
        {
            ShowFirstStep(controls);
        }
        else if (step == 1)
        {
            if (controls.Count != 2)
            {
                LogV2.LogError("not enough data");
                return;
            }

            ShowSecondStep(controls[0], controls[1]);
        }
        else
        {
            return;
        }

        Prefs.SetInt(StepKey, step + 1);
        Prefs.Save();
    }

    public override void OnAfterShow()
    {
        StartRoutine(WaitToClose());
        if (_copies.Count > 0) StartRoutine(RecalculatePosition());
    }

    public override void OnAfterHide() => DestroyPrefabData();

    /// <summary>For the background and the back key; nothing happens in the first seconds.</summary>
    [Bindable]
    public void ClosePopup()
    {
        if ((!okToClose && _copies.Count > 0) || onRuleClicked || !IsOpen) return;
        if (!dontSend) MessageBus.Annouce(new Message(MessageBusType.CloseBattleRankingTut));
        Close();
    }

    public override void OnKeyBack()
    {
        if (!SceneManager.Instance.GetIsLoadingShield()) ClosePopup();
    }

    public void JustClosePopup()
    {
        okToClose = true;
        ClosePopup();
    }

    /// <param name="dontSendCloseMsg">Something else follows, such as the sign-in.</param>
    public void SendEventAfterClicked(bool dontSendCloseMsg)
    {
        AnalyticsHelper.LogNormalAnalytic(step == 0 ? CLICK_1 : IsSignedIn ? CLICK_2B : CLICK_2A);
        dontSend = dontSendCloseMsg;
        JustClosePopup();
    }

    /// <summary>The tutorial stays below the rules.</summary>
    [Bindable]
    public void RuleClicked()
    {
        onRuleClicked = true;
        MessageBus.Annouce(new Message(MessageBusType.ChestRankingTap));
        BattleRankingSeasonRulePopup.Open();
        StartRoutine(WaitForRules());
    }

    private void ShowFirstStep(IReadOnlyList<Node> controls)
    {
        AnalyticsHelper.LogNormalAnalytic(SHOW_1);
        intro.Active = true;
        OnClick(AddCopy(controls[0]), () => SendEventAfterClicked(false));
        if (controls.Count > 1) OnClick(AddCopy(controls[1]), JustClosePopup);
    }

    private void ShowSecondStep(Node ownRow, Node replay)
    {
        var row = AddCopy(ownRow);
        // The row below it would shine through.
        if (row.GetInChildren<UiImage>() is { } card) card.Color = Look.Sheet;
        AnalyticsHelper.LogNormalAnalytic(IsSignedIn ? SHOW_2B : SHOW_2A);
        congratTxt.Key = IsSignedIn ? "921" : "920";
        handTxt.Key = IsSignedIn ? "970" : "919";
        if (IsSignedIn)
        {
            var button = AddCopy(replay);
            OnClick(button, () => SendEventAfterClicked(false));
        }
        else
        {
            fbLoginBtn = OnClick(row, () => SendEventAfterClicked(true));
        }
    }

    private static UiButton? OnClick(Node copy, Action action)
    {
        var button = copy.GetInChildren<UiButton>();
        button?.Click.Add(action);
        return button;
    }

    private IEnumerator WaitToClose()
    {
        yield return Wait.RealSeconds(SecondsBeforeClose);
        gotObj.Active = true;
        okToClose = true;
    }

    private IEnumerator WaitForRules()
    {
        yield return Wait.While(static () => ViewFramework.CurrentPopup == nameof(BattleRankingSeasonRulePopup));
        onRuleClicked = false;
        gotObj.Active = true;
        okToClose = true;
    }
}
