/*
 * Builds the testers' rows that change first-run settings, skip the tutorial, or replay one
 * variant. The rows keep no state of their own: each switch or field reads and writes the shared
 * flow, configuration or permission answer directly. A replay first resets the stored progress and
 * then opens the onboarding scene with the variant as its data, which FirstRunScreen takes in
 * place of the configured one.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' way to the variants of the first run that the shipped configuration does not reach.</summary>
internal sealed class FirstRunGMRows : IGMRows
{
    /// <summary>
    /// Text that is no whole number becomes -1 in the song field. AutoStartSong accepts only ids
    /// from 0 up, so typing "abc" turns the automatic start off while the device is online.
    /// </summary>
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Player, "Skip the tutorial", static () =>
        {
            // A second skip would add two more songs to the profile's list of first plays, so both
            // states are checked.
            if (!SkipTutorial.isSkipped && !PlayerDataService.Instance.isTutorialDone) SkipTutorial.Skip();
        }),
        new GMCall(GMGroup.Player, "Forget the lessons on tiles", static () => Prefs.Delete(GameConsts.LessonsKey)),
        new GMSwitch(GMGroup.Play, "Tutorial: practice song", static () => FirstRun.Flow.phases,
            static isOn => FirstRun.Flow.phases = FirstRun.Flow.skipTutorial = isOn),
        new GMSwitch(GMGroup.Play, "Tutorial: tap practice", static () => FirstRun.HasTapPractice,
            static isOn => FirstRun.HasTapPractice = isOn),
        new GMSwitch(GMGroup.Play, "Tutorial: genre buttons", static () => FirstRun.Flow.genreSelect,
            static isOn => FirstRun.Flow.genreSelect = isOn),
        new GMField(GMGroup.Play, "Tutorial: song that starts at once",
            static () => $"{ConfigManager.Instance.configsFrb.auto_start_tutorial}",
            static text => ConfigManager.Instance.configsFrb.auto_start_tutorial = int.TryParse(text, out var id) ? id : -1),
        new GMSwitch(GMGroup.Play, "Tutorial: improved lessons", static () => TutorialImprov.IsInTest,
            static isOn => AbtestController.Instance.GetModelAb(ABName.AB_TUT_IMPROVEMENT)?.focusOp = isOn ? 0 : -1),
        new GMChoice(GMGroup.Services, "Storage permission", Enum.GetNames<ResultCodePermission>(),
            static () => (int)RuntimePermission.Answer, static index => RuntimePermission.Answer = (ResultCodePermission)index),
        .. Enum.GetValues<FirstRunVariant>().Where(static variant => variant > FirstRunVariant.None)
            .Select(static variant => new GMCall(GMGroup.Screens, $"First run: {variant}", () => Replay(variant))),
        // Over the song list of the first run its answers choose the songs.
        new GMCall(GMGroup.Screens, SurveyController.DemographicView,
            static () => ViewFramework.OpenPopup(SurveyController.DemographicView)),
        new GMCall(GMGroup.Screens, nameof(ForceTutorialUI), static () =>
        {
            // Without a list OnSet leaves the pointer and the message as they were laid out.
            ForceTutorialUI.Open(null);
            // No list is there to close the popup and its back key does nothing, so a timer has
            // to.
            Tween.Call(null, 5, static () => SSSceneManager.Instance?.ClosePopupWithName(nameof(ForceTutorialUI)));
        }),
    ];

    /// <summary>The player counts as new again, and keeps the profile.</summary>
    private static void Replay(FirstRunVariant variant)
    {
        Prefs.SetInt(GameConsts.IS_NEW_USER, 0);
        // LeaveGreeting starts the first song only while this key reads 0, and an earlier cancel
        // has stored 1.
        Prefs.Delete(GameConsts.SecondLessonKey);
        PlayerDataService.Instance.Tutorial2Step = 0;
        PlayerDataService.Instance.SetTempTutorial2Step(0);
        // Without tutorial songs the list would consist of its text row alone, so the main table
        // is put in.
        if (FirstRun.TutorialSongs.Count == 0) ConfigManager.Instance.ConfigTutorialSongData = ConfigManager.Instance.configSongData;
        SceneManager.Instance.OpenScene(Scenes.OnBoarding, variant);
    }
}
