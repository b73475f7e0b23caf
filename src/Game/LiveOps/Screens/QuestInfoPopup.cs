namespace Starlume;

/// <summary>Explains the missions.</summary>
public sealed class QuestInfoPopup : StateView
{
    public static void Show()
    {
        AnalyticsHelper.LogNormalAnalytic("mission_info_shown");
        SceneManager.Instance.OpenPopup(Scenes.QuestInfo);
    }
}

/// <summary>Explains the word hunt.</summary>
public sealed class WordHuntInfoPopup : StateView;
