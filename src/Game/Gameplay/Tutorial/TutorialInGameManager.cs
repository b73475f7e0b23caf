using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The practice of a single tap before the first game: a figure tells how good each try was, and a perfect one starts the song.
/// </summary>
public sealed class TutorialInGameManager : Component
{
    private const int PerfectState = 3;

    public SpriteRenderer tapArea = null!;
    public UiImage tileHuman = null!;

    /// <summary>Has the clips "phase1" and "phaseHide"; the second calls <see cref="ChangeHint"/>.</summary>
    public ClipPlayer anim = null!;

    // For each state: before the first try, poor, great, perfect.
    public Sprite[] stateSprite = [];
    public Node[] stateObj = [];
    public Node arrow = null!;

    /// <summary>For a poor tap and for a perfect one.</summary>
    public AudioClip[] clips = [];
    public TileTutorial tileTur = null!;

    public HitPrecision hitStatus { get; private set; } = HitPrecision.BAD;

    private static GamePlayCore Game => GamePlayCore.Instance;

    public override void OnDisable() => TileTutorial.OnTutorialHit -= OnHit;

    [Bindable]
    public void SetupTutorial()
    {
        Node.Active = true;
        TileTutorial.OnTutorialHit -= OnHit;
        TileTutorial.OnTutorialHit += OnHit;
        StartRoutine(Begin());
    }

    [Bindable]
    public void ChangeHint()
    {
        var state = hitStatus switch { HitPrecision.PERFECT => PerfectState, HitPrecision.GREAT => 2, _ => 1 };
        tileHuman.Sprite = stateSprite[state];
        for (var i = 0; i < stateObj.Length; i++) stateObj[i].Active = i == state;
        if (state != PerfectState) return;
        Tween.Call(this, 1.5f, () =>
        {
            Node.Active = false;
            Game.StartGame();
        });
    }

    private IEnumerator Begin()
    {
        yield return Wait.Seconds(0.5);
        tileTur.Setup();
        var line = Game.perfectLine.WorldPosition.Y;
        tapArea.Node.Active = true;
        tapArea.Size = new Vector2(Game.tileSizeX, Game.tileSizeY);
        tapArea.Node.WorldPosition = new Vector2(Game.LaneX(0), line - Game.tileSizeY / 2);
        arrow.WorldPosition = Game.cam.WorldToScreen(new Vector2(Game.LaneX(0) + Game.tileSizeX / 2, line));
        anim.Play("phase1");
        yield return Wait.Seconds(1);
        arrow.Active = true;
        tileTur.Play();
    }

    private void OnHit(float y)
    {
        var distance = Math.Abs(y - Game.perfectLine.WorldPosition.Y);
        hitStatus = distance <= Game.getDistantPerfect ? HitPrecision.PERFECT
            : distance <= Game.getDistantGreat ? HitPrecision.GREAT
            : distance <= Game.getDistantGood ? HitPrecision.GOOD : HitPrecision.BAD;
        var isPerfect = hitStatus == HitPrecision.PERFECT;
        AudioEffectManager.Instance.PlaySound(clips[isPerfect ? 1 : 0]);
        if (isPerfect) tileTur.StopLoop();
        if (isPerfect && GlobalService.Instance.IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN Tutorial_tap_successfully");
        anim.Play("phaseHide");
    }
}
