using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A backdrop with a grid of slices over it. With each phase, and with fever, the slices pop into another picture one after the
/// other, so that it sweeps across the screen.
/// </summary>
public sealed partial class SliceAnim : Component
{
    private const int Rows = 16;
    private const int Columns = 9;
    private const float FeverPace = 0.65f;
    private const float MoodDelay = 0.15f;

    /// <summary>Seconds of a tint.</summary>
    private const float timeChangeBg = 4;

    /// <summary>The phase whose picture each mood shows.</summary>
    private static readonly int[] mapIndexForBg = [0, 0, 1, 2, 4];

    /// <summary>A slice starts after <see cref="delay"/> + its distance / <see cref="decay"/> seconds.</summary>
    public float delay;
    public float decay = 10;
    public float SquareAnimDuratrion = 1;

    /// <summary>Slices grow instead of fading in.</summary>
    public bool SquareScalingAnim;
    public bool ElasticEasing = true;

    /// <summary>The whole picture of each phase.</summary>
    public Sprite[] listMainSpr = [];
    public Sprite feverBg = null!;
    public SpriteRenderer mainSpr = null!;
    public ScaleToFill scaleToFill = null!;
    public Node? groupSlice;

    /// <summary>Seconds from a change of phase until the whole picture follows.</summary>
    public float timeShowBgAgain = 2.85f;

    /// <summary>The target of all running tweens.</summary>
    private readonly object _running = new();
    private Func<float, float> _ease = Ease.OutElastic;

    /// <summary>The phase to return to after fever or a tint; -1 for none.</summary>
    public int phaseBkup { get; set; } = -1;

    /// <summary>The phase that was swept in last; -1 before the first.</summary>
    public int curPhase { get; private set; } = -1;

    /// <summary>The player's fever option leaves the fever to this backdrop.</summary>
    public bool abtestFeverMode { get; private set; }

    public override void OnCreate()
    {
        BuildGrid();
        this.Listen(MessageBusType.MoodChange, OnMoodChange, Until.Destroyed);
    }

    public override void OnDestroy() => Tween.Kill(_running);

    public void Init()
    {
        abtestFeverMode = FeverOption.Current.UsesSlicedBackground;
        phaseBkup = -1;
        curPhase = -1;
        _ease = ElasticEasing ? Ease.OutElastic : Ease.OutBack;
        ShowWhole(0);
        Node.Active = true;
        if (groupSlice.Alive()) groupSlice.Active = !GlobalService.Instance.IsMoodChangeAvailable;
        if (GamePlayCore.IsInstanceValid()) scaleToFill.mainCam = GamePlayCore.Instance.cam;
        scaleToFill.Scale();
        RunPhase(0);
    }

    public void RunPhase(int indexPhase)
    {
        var choosesThemes = AbtestController.Instance.GetOptionAb(ABName.AB_THEME_SELECTION) != -1
            && PlayerDataService.Instance.GetVipPass();
        if (choosesThemes || indexPhase == curPhase) return;
        if (indexPhase >= 1) ShowWhole(indexPhase - 1);
        SweepToPhase(indexPhase);
    }

    public void RunNewMood(int indexPhase)
    {
        ShowWhole(phaseBkup);
        SweepToPhase(indexPhase);
        GlobalService.Instance.bgIdxMoodChange = indexPhase;
    }

    public void RunBgFeverMode(bool inFever)
    {
        if (inFever)
        {
            ShowWhole(phaseBkup);
            ScenePieces.Show(groupSlice);
        }
        else
        {
            mainSpr.Sprite = feverBg;
        }

        Sweep(inFever ? feverPhase : GetPhase(phaseBkup), FeverPace);

        // A newer sweep cancels this too; otherwise a fever that came back quickly would lose its slices.
        Tween.Call(_running, (SquareAnimDuratrion + DelayOf(Rows - 1, Columns - 1)) * FeverPace, () =>
        {
            ShowWhole(phaseBkup);
            if (!inFever && groupSlice.Alive()) groupSlice.Active = false;
        });
    }

    /// <summary>Shows the whole picture of a mood.</summary>
    public void ChangeBgMainSprite(int idx)
    {
        phaseBkup = mapIndexForBg[Math.Clamp(idx, 0, mapIndexForBg.Length - 1)];
        ShowWhole(phaseBkup);
        GlobalService.Instance.bgIdxMoodChange = phaseBkup;
    }

    /// <summary>Tints all slices.</summary>
    public void ChangeBackgroundColor(Color cd)
    {
        for (var i = 0; i < Rows * Columns; i++)
        {
            var slice = sliceAnimRows[i / Columns].cols[i % Columns];
            if (phaseBkup != -1) slice.Sprite = GetPhase(phaseBkup)[i];
            slice.ColorTo(cd, timeChangeBg).Ease(_ease).For(_running);
        }

        phaseBkup = -1;
    }

    public void SetPhaseForBackup(int phase) => phaseBkup = phase;

    public Sprite[] GetPhase(int numPhase) => numPhase switch { 1 => phase1, 2 => phase2, 3 => phase3, 4 => phase4, _ => phase0 };

    /// <summary>Behind another theme, whose tiles follow that theme's moods, it stays as it is.</summary>
    public void OnMoodChange(Message message)
    {
        if (message.data is int mood && Node.ActiveInHierarchy) Tween.Call(this, MoodDelay, () => ChangeBgMainSprite(mood));
    }

    private void ShowWhole(int phase) => mainSpr.Sprite = listMainSpr[Math.Clamp(phase, 0, listMainSpr.Length - 1)];

    private float DelayOf(int row, int column) => delay + sliceAnimRows[row].dis[column] / decay;

    private void SweepToPhase(int phase)
    {
        phaseBkup = phase;
        curPhase = phase;
        Sweep(GetPhase(phase), pace: 1);
        Tween.Call(_running, timeShowBgAgain, () => ShowWhole(curPhase));
    }

    private void Sweep(Sprite[] picture, float pace)
    {
        Tween.Kill(_running);
        var seconds = SquareAnimDuratrion * pace;
        for (var i = 0; i < Rows * Columns; i++)
        {
            var slice = sliceAnimRows[i / Columns].cols[i % Columns];
            slice.Sprite = picture[i];
            slice.Color = Color.White.WithAlpha(SquareScalingAnim ? 1 : 0);
            slice.Node.Scale = SquareScalingAnim ? Vector2.Zero : Vector2.One;
            var pop = SquareScalingAnim ? slice.Node.ScaleTo(1, seconds) : slice.ColorTo(Color.White, seconds);
            pop.Delay(DelayOf(i / Columns, i % Columns) * pace).Ease(_ease).For(_running);
        }
    }
}
