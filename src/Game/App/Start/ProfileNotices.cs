using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Tells the player, once in a run each, that the saved game could not be read and that it cannot be written.</summary>
public sealed class ProfileNotices : SingletonMono<ProfileNotices>
{
    private static bool _isSaveErrorTold;

    /// <summary>Why the last save failed, when there was no chance to tell the player in the game; null otherwise.</summary>
    public static string? UntoldSaveError => _isSaveErrorTold ? null : ProfileFile.SaveError;

    /// <summary>A notice never interrupts a song or another popup.</summary>
    private static bool CanShow =>
        SceneManager.Instance is { CurrentScene: Scenes.MergeSceneUI_3 or Scenes.ResultUI }
        && SSSceneManager.Instance is { m_IsBusy: false }
        && !Overlays.Any;

    public void Watch()
    {
        Node.Keep();
        StartRoutine(Steps());
    }

    private static IEnumerator Steps()
    {
        yield return Wait.Until(static () => PlayerDataService.Instance.IsInit() && CanShow);
        if (ProfileFile.Lost != null) Show("ui.profile_lost");
        else if (ProfileFile.IsRestored) Show("ui.profile_restored");
        else if (Prefs.WereLost) Show("ui.preferences_lost");

        yield return Wait.Until(static () => ProfileFile.SaveError != null && CanShow);
        _isSaveErrorTold = true;
        Show("ui.profile_not_saved");
    }

    private static void Show(string key) => SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
    {
        type = MessagePopupType.Ok,
        title = Localization.Get("325"),
        content = Localization.Get(key),
    });
}
