using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Tells the player, once in a run each, that the saved game could not be read and that it cannot be written.</summary>
public sealed class ProfileNotices : SingletonMono<ProfileNotices>
{
    private static bool _isLossTold;
    private static bool _isSaveErrorTold;

    /// <summary>
    /// Saved data could not be read, and there was no chance to tell the player in the game. The next start will not know.
    /// </summary>
    public static bool IsLossUntold => !_isLossTold && LossKey != null;

    /// <summary>Why the last save failed, when there was no chance to tell the player in the game; null otherwise.</summary>
    public static string? UntoldSaveError => _isSaveErrorTold ? null : SaveError;

    private static string? SaveError => ProfileFile.SaveError ?? Prefs.SaveError;

    private static string? LossKey =>
        ProfileFile.Lost != null ? "ui.profile_lost"
        : ProfileFile.IsRestored ? "ui.profile_restored"
        : Prefs.WereLost ? "ui.preferences_lost" : null;

    /// <summary>A notice never interrupts a song or another popup. A player who has lost everything arrives at the welcome.</summary>
    private static bool CanShow =>
        SceneManager.Instance is { CurrentScene: Scenes.MergeSceneUI_3 or Scenes.ResultUI or Scenes.OnBoarding }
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
        _isLossTold = true;
        if (LossKey is { } key) SceneManager.Instance.ShowMessage(Localization.Get(key));

        yield return Wait.Until(static () => SaveError != null && CanShow);
        _isSaveErrorTold = true;
        SceneManager.Instance.ShowMessage(Localization.Get("ui.profile_not_saved"));
    }
}
