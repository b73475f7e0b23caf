using Starlume.Engine;

namespace Starlume;

// Enters the outcome, and asks a player who would give up a place.
public sealed partial class ResultOnlineControllerSyncOp3
{
    /// <summary>Whether to leave before the end.</summary>
    private StateView? _question;

    /// <summary>Enters the outcome and goes on. A player who would give up a place that is still open is asked first.</summary>
    public void OnProgressRecordWinLose(Action? action)
    {
        if (Outcome is { GivesUpPlace: true }) ShowPopUpLeave(Record);
        else Record();

        void Record()
        {
            if (Outcome?.RecordAndSaveDataOnline() == true) SendRecord(needUpdateAll: false);
            if (action == null) return;
            StopRoutine(_idle);
            action();
        }
    }

    public void ShowPopUpLeave(Action action)
    {
        if (!IsQuickMatch)
        {
            _question = ViewFramework.OpenPopup(Scenes.MessageBoxPopupNew.GetName(), new MessageBoxDataModel
            {
                title = Localization.Get("364"),
                message = Localization.Get("496"),
                messageNo = Localization.Get("264"),
                OnNoButtonClicked = static () => { },
                messageYes = Localization.Get("265"),
                OnYesButtonComplete = action,
            });
        }
        else if (FacebookManager.Instance.IsLogin())
        {
            _question = ViewFramework.OpenPopup(Scenes.MessagePopup.GetName(), new MessagePopupData
            {
                type = MessagePopupType.Confirm,
                title = Localization.Get("364"),
                content = Localization.Get("924"),
                OnConfirm = action,
            });
        }
        else
        {
            action();
        }
    }

    /// <summary>The player has signed in from the panel.</summary>
    public void LoggingFb()
    {
        SendRecord(needUpdateAll: true);
        var data = PlayerDataService.Instance.GetPlayerData();
        if (data.facebook_id.Length == 0) return;
        if (PlayerDataService.Instance.CurrentBattleUser is { } user)
            (user.user_id, user.user_name) = (data.facebook_id, data.facebook_name);
        listItem.Find(row => row.isMe)?.RefreshAvatar();
        Outcome?.AddRankPoint();
    }
}
