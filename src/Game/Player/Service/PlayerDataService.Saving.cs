using Starlume.Engine;

namespace Starlume;

/// <summary>
/// When the profile is written: two seconds after a change, together with all that changes meanwhile, or at once on demand.
/// </summary>
public partial class PlayerDataService
{
    private const double SaveDelay = 2.0;

    /// <summary>Real time at which the pending write is due.</summary>
    private double? _saveDue;

    /// <summary>A delayed save is pending.</summary>
    private bool tween_running => _saveDue is not null;

    public override void OnFrame()
    {
        if (ProfileFile.IsWriting)
            return;
        FinishWriting();
        // Not every change is followed by a request, and none may be lost for want of one.
        if (!tween_running && IsCheckNeedSave())
            Save();
        if (_saveDue <= Clock.RealTime)
        {
            _saveDue = null;
            // In the middle of a song, too, where waiting for the disk would be seen.
            Write(waits: false);
        }
    }

    /// <summary>Frames may stand still while the window is minimised.</summary>
    public override void OnAppPause(bool paused)
    {
        if (paused)
            ForceSave(false);
    }

    /// <summary>Small changes, such as an answer in a survey, mark nothing and wait for the next save. This is the last one.</summary>
    public override void OnDestroy() => ForceSave(true);

    /// <summary>Asks for a write two seconds from now, when there is anything to write.</summary>
    public void Save()
    {
        if (tween_running)
            LogV2.Log("tween save dang chay ko goi save lan nua");
        else if (IsCheckNeedSave())
            _saveDue = Clock.RealTime + SaveDelay;
    }

    /// <summary>Starts writing the profile in the next frame, without waiting for the disk.</summary>
    public void SaveSoon()
    {
        if (playerData is null)
            return;
        playerData.is_need_save = true;
        _saveDue = Clock.RealTime;
    }

    /// <summary>Writes the profile now; unless forced, only when it changed. Afterwards all is on the disk.</summary>
    public void ForceSave(bool isForce)
    {
        FinishWriting();
        if (playerData is null || (!isForce && !playerData.is_need_save))
            return;
        Write(waits: true);
        FinishWriting();
        LogActionService.Instance.FinishWriting();
    }

    /// <summary>Writes the profile after it was matched with the server's copy.</summary>
    public void ForceSaveButNotNeedSync()
    {
        if (playerData is null)
            return;
        playerData.is_need_sync = false;
        ForceSave(true);
    }

    private void Write(bool waits)
    {
        LogV2.Log("force save local");
        playerData!.is_need_save = false;
        ProfileFile.Save(playerData, waits);
        LogActionService.Instance.Save();
    }

    /// <summary>A refused write leaves the change marked, and the next frames ask again.</summary>
    private void FinishWriting()
    {
        if (!ProfileFile.Finish() && playerData is not null)
            playerData.is_need_save = true;
    }

    public bool IsCheckNeedSave() => playerData is { is_need_save: true };
}
