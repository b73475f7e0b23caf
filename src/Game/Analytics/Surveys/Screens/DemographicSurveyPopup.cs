namespace Starlume;

/// <summary>Hosts the demographic survey for a returning player. Closing it early keeps the pages answered so far.</summary>
public sealed class DemographicSurveyPopup : StateView
{
    private Action? _onClose;

    public override void OnSet(object? data)
    {
        _onClose = (data as NewSurveyData)?.OnCloseCb;
        SurveyController.Instance.UpdateCondition(SurveyController.Demographic, forceMax: false);
        this.Listen(MessageBusType.DoneInappSurvey, _ => Close());
    }

    public override void Close()
    {
        if (!IsOpen) return;
        base.Close();
        PlayerDataService.Instance.ForceSave(true);
        _onClose?.Invoke();
    }
}
