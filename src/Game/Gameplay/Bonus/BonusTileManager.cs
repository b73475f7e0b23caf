using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Chooses where a game's three event boxes appear (one before the third star, one before each of the first two crowns), keeps them
/// with their tiles, and counts those that are pressed.
/// </summary>
public sealed class BonusTileManager : Component
{
    private const int MostBoxes = 3;
    private const int CoinsInBox = 20;
    private const int EarliestTile = 5;

    public TileBonus[] tileBonus = [];

    /// <summary>The counter, which a collected box flies to.</summary>
    public EventBoxInGameController topAddBonus = null!;

    /// <summary>Fly from a pressed box, to show what is in it.</summary>
    public Particles coins = null!;

    public static event Action<TileBonus>? OnTileBonus_Hit;

    public bool isActiveBonusBox { get; private set; }

    /// <summary>The <see cref="TileBase.globalIndex"/> of each box's tile.</summary>
    public List<int> cacheIndexRandom { get; } = [];

    /// <summary>Boxes placed so far.</summary>
    public int currBonusIndex { get; private set; }

    public override void OnEnable()
    {
        var game = GamePlayCore.Instance;
        OnTileBonus_Hit += OnHit;
        game.OnTile_Setup += OntileSetupTileEvent;
        game.OnChangePosTileForSync += OnChangePosTileForSync;
        game.OnRemoveTileForSync += OnRemoveTileForSync;
        UntilDisabled(() =>
        {
            OnTileBonus_Hit -= OnHit;
            game.OnTile_Setup -= OntileSetupTileEvent;
            game.OnChangePosTileForSync -= OnChangePosTileForSync;
            game.OnRemoveTileForSync -= OnRemoveTileForSync;
        });
    }

    /// <summary>Decides whether this game has boxes. The stars' milestones must be known.</summary>
    public void OnSetupBonusTile()
    {
        isActiveBonusBox = ConfigManager.Instance.configsFrb.isActiveBoxEvent
            && GlobalService.Instance.PlayMode == GAME_PLAY_MODE.NORMAL && StarCrownManager.Instance is { totalNote: > 0 };
        if (isActiveBonusBox) ActiveBonusBoxEvent();
    }

    public void ActiveBonusBoxEvent()
    {
        var points = StarCrownManager.Instance.pointToNextStar;
        cacheIndexRandom.Clear();
        cacheIndexRandom.AddRange(Rand.Range(EarliestTile, points[3]), Rand.Range(points[3], points[4]), Rand.Range(points[4], points[5]));
    }

    /// <summary>Opens the boxes of a finished game and returns their coins, which the caller pays.</summary>
    public static int ClaimBoxes()
    {
        var boxes = GlobalService.Instance.BoxEventInGame;
        GlobalService.Instance.BoxEventInGame = 0;
        if (boxes > 0) AnalyticsHelper.LogNormalAnalytic("EventBox_Claim");
        return boxes * CoinsInBox;
    }

    internal static void TellHit(TileBonus box) => OnTileBonus_Hit?.Invoke(box);

    /// <summary>A chosen tile that cannot have a box ends the event for this game.</summary>
    private void OntileSetupTileEvent(TileBase tile)
    {
        if (!isActiveBonusBox || currBonusIndex >= MostBoxes || tile.globalIndex != cacheIndexRandom[currBonusIndex]) return;
        if (tile.noteData is not { inCompanionPhase: false, type: NoteDataType.Single or NoteDataType.Multi or NoteDataType.Multi_Sfx })
            return;
        if (UseCurrencyWithConfig.IsRemoveCurrency || GamePlayCore.Instance.IsInHoldTile(tile)) return;
        Array.Find(tileBonus, static box => !box.Node.Active)?.Setup(tile);
        currBonusIndex++;
    }

    private void OnChangePosTileForSync(TileBase tile)
    {
        foreach (var box in tileBonus) box.CheckMeForChangeFos(tile);
    }

    private void OnRemoveTileForSync(TileBase tile)
    {
        foreach (var box in tileBonus) box.CheckMeRemove(tile);
    }

    private void OnHit(TileBonus tileHit)
    {
        Counter.bonusTileHit = Math.Min(MostBoxes, Counter.bonusTileHit + 1);
        GlobalService.Instance.BoxEventInGame = Counter.bonusTileHit;
        AudioEffectManager.Instance.PlayHitCoin();
        var place = tileHit.bonusSprite.Node.WorldPosition;
        coins.Node.WorldPosition = place;
        coins.Emit(CoinsInBox);
        topAddBonus.PlayAnimation(GamePlayCore.Instance.cam.WorldToScreen(place));
    }
}
