/*
 * Decides where a new player lands. OnSet takes the variant from the scene's data, or from
 * FirstRun, and builds its template; for None it ends the first run and opens the home scene. Only
 * the greeting hands control back, through a callback that starts the first main song or goes
 * home.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The screen on which a new player arrives. It shows one <see cref="FirstRunVariant"/>, which its data may name.</summary>
public sealed class FirstRunScreen : SSController
{
    public Node canvas = null!;

    /// <summary>
    /// The song list handles both the genre buttons and the automatic start, so either one selects
    /// it.
    /// </summary>
    private static FirstRunVariant Configured =>
        FirstRun.Flow.genreSelect || TutorialOnboarding.AutoStartSong != null ? FirstRunVariant.SongList : FirstRunVariant.Welcome;

    public override void OnCreate() => IsCache = false;

    public override void OnSet(object? data)
    {
        var variant = data as FirstRunVariant? ?? FirstRun.Variant;
        if (variant == FirstRunVariant.None)
        {
            FirstRun.MarkAllTaught();
            FirstRun.Finish();
            SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
            return;
        }

        FirstRun.PassSurvey();
        // Configured has to be resolved before the build, because the variant's name is part of
        // the template's path: SongList loads "Onboarding/SongList".
        if (variant == FirstRunVariant.Configured) variant = Configured;
        var view = Template.Find($"Onboarding/{variant}").Build(variant == FirstRunVariant.Scene ? Node : canvas);
        if (view.Get<TutorialScreenShot>() is { } greeting) greeting.onShowMeStartGame = LeaveGreeting;
    }

    public override void OnShow() => SmoothSwichScene.Instance.Show(false);

    public override void OnKeyBack() => SceneManager.Instance.QuitGame();

    /// <summary>The greeting leads into the first song, unless the player has cancelled the tutorial.</summary>
    private static void LeaveGreeting()
    {
        // A skipped greeting has stored 1 here before it calls back, so it falls through to the
        // home scene, as does an empty song list.
        if (Prefs.GetInt(GameConsts.SecondLessonKey) == 0 && FirstRun.MainSongs is [var song, ..])
        {
            FirstRun.Play(song);
            return;
        }

        FirstRun.Finish();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
    }
}
