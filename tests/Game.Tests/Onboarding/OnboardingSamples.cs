/*
 * Sets up the onboarding screens as named samples, each with an action that brings the game to the
 * state to be shown. Arrival, Lesson and LostTile build the samples that share a route, while the
 * others spell out their own steps. HasArrived, BeginFirstSong and WaitForLesson are also used by
 * the tests of the first run, so a change to them affects both. Waits in seconds let an animation
 * reach the wanted moment, and waits on a condition cover steps of unknown length.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Onboarding;

internal sealed class OnboardingSamples : ISamples
{
    public Sample[] All =>
    [
        Arrival("welcome", FirstRunVariant.Configured, game => game.Run(1)),
        Arrival("song-list", FirstRunVariant.SongList, game => game.Run(0.5)),
        Arrival("animated-welcome", FirstRunVariant.AnimatedWelcome, game =>
        {
            game.Tap("Greet");
            game.Run(5);
        }),
        Arrival("scene", FirstRunVariant.Scene, game => game.Run(6.5)),
        Arrival("greeting", FirstRunVariant.Greeting, game => game.Run(7)),
        Lesson("taps-and-holds", LessonSheet.Basics, 3.4),
        Lesson("slides", LessonSheet.Slides, 1.7),
        Lesson("pairs", LessonSheet.Pairs, 2.1),
        Lesson("big-tiles", LessonSheet.BigTiles, 3.4),
        Arrival("first-miss", FirstRunVariant.Configured, game =>
        {
            BeginFirstSong(game);
            game.Until(() => SceneTree.Find<TutorialImprov>()!._tutRevive.Node.ActiveInHierarchy);
            game.Settle();
        }),
        Arrival("phases", FirstRunVariant.Configured, game =>
        {
            // The flag has to be set before the song begins, because the flow reads it on the way
            // in.
            FirstRun.Flow.phases = true;
            BeginFirstSong(game);
            game.Run(3);
        }),
        Arrival("tap-practice", FirstRunVariant.Configured, game =>
        {
            FirstRun.HasTapPractice = true;
            game.Tap("Play");
            // The pattern also covers the time before the tile exists: a null result does not
            // match, so the wait goes on until a tile is present and has fallen below -3.
            game.Until(() => SceneTree.Find<TileTutorial>() is { Node.Y: < -3 });
        }),
        new("Onboarding/tile-hint", game =>
        {
            var core = game.PlaySong();
            game.Until(() => core.isEnded);
            var lost = core.lastDieTile!;
            lost.noteData.inCompanionPhase = true;
            // FindAll returns a new list, so tiles can be given back while looping. The lost tile
            // is kept and its lane is cleared of others, which leaves it alone under the hint.
            foreach (var tile in core.activeTiles.FindAll(tile => tile != lost && tile.lane == lost.lane)) core.ReuseTile(tile);
            GlobalService.Instance.music_tut = LessonSheet.Pairs;
            game.Run(2);
        }),
        LostTile("slide-hint", TileLessons.Slider, tile => tile is SlideTile),
        new("Onboarding/replay", game =>
        {
            PlayerDataService.Instance.SetTutorialState(true);
            game.LoadSong();
            WaitForLesson(game);
            game.Tap("GotIt");
        }),
        new("Onboarding/highlight-shaped", game =>
        {
            var star = UiCanvas.Create("Sample", 40).Node.AddRect<UiImage>("Star").At(new(0.5f), Vector2.Zero, new(200, 200));
            star.Sprite = SceneTree.Find<StarRow>()!.star;
            star.Node.Angle = 20;
            OnboardingManager.Instance.Append(star.Node, Localization.Get("315"), (int)OnboardingManager.TOOLTIPPOS.TOP, unmaskScale: 1.4f);
            game.Settle();
        }),
        new("Onboarding/highlight", game =>
        {
            OnboardingManager.Instance.AppendVip(GameDriver.Find("Play"), null, Localization.Get("315"),
                (int)OnboardingManager.TOOLTIPPOS.BOTTOM,
                haveExit: true, title: OnboardingManager.Title.VIPBENEFIT);
            game.Settle();
        }),
        new("Onboarding/list-pointer", game =>
        {
            ForceTutorialUI.Open(null);
            game.Settle();
            GameDriver.Find<ForceTutorialUI>().SetPosPointTutorial(new Vector2(200, 0), 2);
        }) { StaysOpen = true },
        new("Onboarding/permission", game => game.Open(Scenes.ComfimPermission)) { Leave = game => game.Tap("Later") },
        new("Onboarding/permission-settings", game => game.Open(Scenes.GotoPermissionSetting)) { Leave = game => game.Tap("OpenSettings") },
    ];

    /// <summary>
    /// Both parts are needed: the start must be over and the onboarding scene must be open before a
    /// control on it can be used.
    /// </summary>
    public static bool HasArrived => GameStart.IsOver && GameDriver.IsOpen(Scenes.OnBoarding);

    /// <summary>From the welcome, through the lesson, to a running song.</summary>
    public static void BeginFirstSong(GameDriver game)
    {
        game.Tap("Play");
        WaitForLesson(game);
        game.Tap("GotIt");
        game.Until(game.TapStartTile);
    }

    /// <summary>
    /// The sheet appears before its button accepts input, so waiting for the sheet alone would let
    /// the following tap on GotIt be lost.
    /// </summary>
    public static void WaitForLesson(GameDriver game) =>
        game.Until(() => SceneTree.Find<LessonSheet>() is { gotIt.Interactable: true }, 60);

    private static Sample Arrival(string name, FirstRunVariant variant, Action<GameDriver> show) =>
        new("Onboarding/" + name, show)
        {
            Prepare = _ => FirstRun.Variant = variant,
            Until = () => HasArrived,
            MayCut = ["title", "artist"],
        };

    private static Sample LostTile(string name, TileLessons kind, Func<TileBase, bool> isLost) => new("Onboarding/" + name, game =>
    {
        // Clears the bit of this one kind out of 7 and leaves the others as learned, so a single
        // lesson comes up before the song. A kind with the value 2, for example, would leave 5.
        Prefs.SetInt(GameConsts.LessonsKey, 7 & ~(int)kind);
        game.LoadSong();
        WaitForLesson(game);
        game.Tap("GotIt");
        game.Until(game.TapStartTile);
        var core = GamePlayCore.Instance;
        // Just the tiles chosen by isLost are missed, which makes one of them the tile that ends
        // the run and gets the hint.
        new Gameplay.ScriptedPlayer(game.Host, core) { Skips = tile => isLost(tile) }.PlayUntil(() => core.isEnded);
        game.Until(() => GameDriver.CanReach("TileHint"));
        game.Run(1.1);
    });

    private static Sample Lesson(string name, int lesson, double seconds) => new("Onboarding/lesson-" + name, game =>
    {
        // Opens the sheet directly on a loaded song, so the sample does not depend on which
        // lessons are stored as learned; seconds picks the moment of the animation.
        game.LoadSong().tutImprov.ShowTut(lesson, null);
        game.Run(seconds);
    });
}
