namespace Starlume;

// The generation before the older engine. What is left of it are the operations by which its battle screen, the tutorial and the
// testers' commands reach it; all else is the older engine's.

/// <summary>The oldest engine's game: it begins with fewer notes, and a continue leaves the board as it is.</summary>
public sealed class DororIduduzizuGamePlay : DororIduduzizuGamePlaySyncOp3
{
    protected override int NotesAtStart => 6;
    protected override List<float>? ContinueFractions => ConfigManager.Instance.configs.valueContinue;

    public override void ContinueGame(bool afterPausing)
    {
        if (!afterPausing) numContinue++;
        AwaitTap();
    }

    protected override void ReportStart(bool isOnline)
    {
        if (GlobalService.Instance.IsInTutorialForNewUser)
            AnalyticsHelper.LogNormalAnalytic("FN Song Start Tutorial", "From", "Option_Smooth");
        else AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", isOnline ? "Online" : "Single");
    }
}

/// <summary>The oldest engine's board.</summary>
public sealed class InGameUIController : InGameUIControllerSyncOp3
{
    public static new InGameUIController Instance => (InGameUIController)InGameUIControllerSyncOp3.Instance;
}

/// <summary>The oldest engine's short note.</summary>
public class NoteSimple : NoteSimpleSyncOp3;
