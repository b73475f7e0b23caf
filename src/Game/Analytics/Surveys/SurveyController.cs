namespace Starlume;

/// <summary>What a survey's view is opened with: the survey's name, and what follows once the player is through with it.</summary>
public sealed record NewSurveyData(string type, Action? OnCloseCb = null);

/// <summary>Opens the first survey that is due, when the home or the result screen asks.</summary>
public sealed class SurveyController : MonoSingleton<SurveyController>
{
    /// <summary>The configured survey of this name paces the demographic survey, which has its questions elsewhere.</summary>
    public const string Demographic = "demographic";

    public const string DemographicView = "DemographicSurveyPopup";

    /// <summary>The preference that is 1 once the first-run survey is done or skipped.</summary>
    public const string DoneKey = "HAS_COMPLETED_SURVEY";

    /// <summary>Read on first use.</summary>
    public ConfigSurveyPayment Config
    {
        get
        {
            var surveys = ConfigManager.Instance.configSurveyPopup ??= new();
            if (surveys.Items == null) surveys.Init();
            return surveys;
        }
    }

    public bool IsInitialized => ConfigManager.Instance.configSurveyPopup is { Items: not null };

    /// <summary>Calls <paramref name="onClose"/> after the survey, or at once when none is due. A child is not asked.</summary>
    public void CheckShowSurvey(Action? onClose = null)
    {
        var due = ABTestManager.Instance.IsInKidMode ? null
            : Config.Items!.Keys.FirstOrDefault(name => HasQuestions(name) && Config.CheckCondition(name));
        if (due == null) onClose?.Invoke();
        else if (due == Demographic) ViewFramework.OpenPopup(DemographicView, new NewSurveyData(due, onClose));
        else SceneManager.Instance.OpenPopup(Scenes.SurveyPaymentPopup, new NewSurveyData(due, onClose));
    }

    public ConfigSurveyItem? GetPopupDataByEnum(string name) => Config.GetPopupDataByEnum(name);
    public void UpdateCondition(string name, bool forceMax) => Config.UpdateCondition(name, forceMax);

    private bool HasQuestions(string name) => name == Demographic
        ? PlayerDataService.Instance.GetPlayerData().demographicData.Count == 0
        : GetPopupDataByEnum(name)?.questions is { Count: > 0 };
}
