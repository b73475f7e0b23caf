namespace Starlume;

/// <summary>Stub of the text that explains missions.</summary>
public static class QuestInfoPopup
{
    public static void Show() => SceneManager.Instance.TryOpenPopup(Scenes.QuestInfo);
}
