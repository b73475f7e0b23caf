using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The bar over the lanes that fills as tiles are hit. Three stars stand on it and, where the song may go on without end, three
/// crowns. It follows <see cref="StarCrownManager"/>, which awards them.
/// </summary>
public sealed partial class StarCrownBar : Component
{
    private const int Stars = 3;
    private const float HitSeconds = 0.1f;

    /// <summary>World units that the bar is shorter than the lanes are wide: with crowns, and with stars only.</summary>
    private const float MarginWithCrowns = 1.3f;
    private const float MarginWithStars = 4;

    /// <summary>Games that were begun with new songs before the endless mode opens.</summary>
    private const int SongsBeforeEndless = 3;

    public UiImage FillProgress = null!;
    public UiImage BackgroundProgress = null!;

    /// <summary>Stars, then crowns.</summary>
    public UiImage[] StarPoints = [];

    /// <summary>Rings around the points that a lost game has not reached; a light there would look like a won star.</summary>
    public Node[] RemainEffects = [];
    public Particles ReachStarEffect = null!;
    public Particles ReachCrownEffect = null!;

    // Lights at the start and at the end of the fill
    public Node? HeadProgressEffect;
    public Node TrailProgressEffect = null!;

    /// <summary>All that is seen of the bar.</summary>
    public UiCanvas view = null!;

    public Sprite NormalStar = null!;
    public Sprite ActiveStar = null!;
    public Sprite NormalCrown = null!;
    public Sprite ActiveCrown = null!;

    private readonly List<float> percentSegments = [];
    private GamePlayCore game = null!;
    private int currentStar;
    private int totalRemovedTiles;
    private float fillFrom;
    private float fillTo;
    private float fillSeconds;
    private float fillAge;
    private bool isTimed;

    /// <summary>The bar of the current scene.</summary>
    public static StarCrownBar? Instance { get; private set; }

    /// <summary>The song ends after its first loop, and the bar shows stars only.</summary>
    public bool bDisableEndlessMode { get; private set; } = true;

    public override void OnCreate()
    {
        Instance = this;
        view.Node.Active = false;
    }

    public override void OnStart()
    {
        if (!ConfigManager.Instance.configsFrb.enableStarCrownBar || GlobalService.Instance.IsChallengeMode) return;
        game = GamePlayCore.Instance;
        StarCrownManager.onTileRemoved += OnTileRemoved;
        UntilDestroyed(() => StarCrownManager.onTileRemoved -= OnTileRemoved);
        StarCrownManager.onTileRemovedForSync += OnTileRemovedForSync;
        UntilDestroyed(() => StarCrownManager.onTileRemovedForSync -= OnTileRemovedForSync);
        StarCrownManager.onStarChange += OnStarChange;
        UntilDestroyed(() => StarCrownManager.onStarChange -= OnStarChange);
        StarCrown3DController.OnRunEffectComplete += LightCurrentPoint;
        UntilDestroyed(() => StarCrown3DController.OnRunEffectComplete -= LightCurrentPoint);
        TileStart.onBeginStartInCheckpoint += ShowCrowns;
        UntilDestroyed(() => TileStart.onBeginStartInCheckpoint -= ShowCrowns);
        game.OnGameSetUp += Show;
        game.OnGameStart += ShowForLoop;
        game.OnLoseGame += ShowLoss;
        game.OnEndGame += Hide;
        game.OnContinueGame += HideLoss;
        game.OnEndTrialTheme += Hide;
        this.Listen(MessageBusType.SkipCheckPointOnboardingDone, OnPresentationLeft, Until.Destroyed);
        Init();
    }

    public override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    /// <summary>How full the bar is with the tiles that were hit since a star, 0 to 1.</summary>
    public float GetPercentByStar(int star)
    {
        var points = StarCrownManager.Instance.pointToNextStar;
        if (star + 1 >= points.Length || star >= percentSegments.Count) return 1;
        var tiles = points[star + 1] - points[star];
        var share = tiles > 0 ? Math.Clamp((float)totalRemovedTiles / tiles, 0, 1) : 1;
        var from = star == 0 ? 0 : percentSegments[star - 1];
        return from + share * (percentSegments[star] - from);
    }

    public void UpdateProgress(float value, bool tween) => Fill(value, tween ? HitSeconds : 0);

    /// <summary>Lets the fill run; the points that it passes are awarded on the way, but count for nothing else.</summary>
    public void UpdateProgress(float from, float to, float duration)
    {
        SetFill(from);
        Fill(to, duration);
        isTimed = true;
    }

    public override void OnFrame()
    {
        if (fillAge >= fillSeconds) return;
        fillAge += Clock.Delta;
        SetFill(fillFrom + (fillTo - fillFrom) * Math.Min(1, fillAge / fillSeconds));
        if (isTimed) AwardPassedPoints();
    }

    private void Fill(float value, float seconds)
    {
        (fillFrom, fillTo, fillAge, fillSeconds, isTimed) = (FillProgress.FillAmount, value, 0, seconds, false);
        if (seconds <= 0) SetFill(value);
    }

    private void SetFill(float value)
    {
        FillProgress.FillAmount = value;
        if (HeadProgressEffect.Alive()) HeadProgressEffect.Active = value > 0;
        TrailProgressEffect.Active = value is > 0 and < 1;
        TrailProgressEffect.Rect!.AnchoredPosition = new Vector2(FillProgress.Rect.Width * value, 0);
    }

    private void AwardPassedPoints()
    {
        var passed = percentSegments.FindLastIndex(point => point <= FillProgress.FillAmount + 1e-4f) + 1;
        while (currentStar < passed) StarCrownManager.Instance.UpdateStar(currentStar + 1, false);
    }

    private void OnTileRemoved()
    {
        totalRemovedTiles++;
        UpdateProgress(GetPercentByStar(currentStar), tween: true);
    }

    private void OnTileRemovedForSync() => totalRemovedTiles--;

    private void OnStarChange(int star, bool manual)
    {
        (currentStar, totalRemovedTiles) = (star, 0);
        if (!StarCrown3DController.IsAnimStarCrown3D)
        {
            LightCurrentPoint();
            if (star >= 1 && star <= percentSegments.Count) Burst(star);
        }

        if (manual) OnTileRemoved();
    }

    private void LightCurrentPoint()
    {
        if (currentStar >= 1 && currentStar <= StarPoints.Length)
            StarPoints[currentStar - 1].Sprite = currentStar > Stars ? ActiveCrown : ActiveStar;
    }

    private void Burst(int star)
    {
        var effect = star > Stars ? ReachCrownEffect : ReachStarEffect;
        effect.Node.Position = StarPoints[star - 1].Node.Position;
        effect.Play();
    }
}
