using Starlume.Engine;

namespace Starlume;

/// <summary>The boosters before a game and the event boxes in it.</summary>
public sealed partial class GamePlaySceneController
{
    public UIBoost uiBoost = null!;
    public BonusTileManager bonusTileManager = null!;

    private bool _usesCheckpointBooster;

    /// <summary>The checkpoint's start tile on the screen that is open; null when it has none.</summary>
    public static TileStartCheckPoint? tileStartCheckpoint => SceneTree.Find<GamePlaySceneController>()?.startTileCheckPoint;

    /// <summary>With the booster chosen, the checkpoint's tile is free and takes the place of the start tile.</summary>
    public void UseCheckpointBooster(bool isOn)
    {
        if (!startTileCheckPoint.Alive()) return;
        _usesCheckpointBooster = isOn;
        ShowCheckpointTile(LaneOfCheckpoint);
    }

    /// <summary>After the start tiles were placed or replaced: a chosen booster is spent, so its tile must stay the only way in.</summary>
    private void KeepCheckpointBooster()
    {
        if (uiBoost.isCheckpointSelected) UseCheckpointBooster(true);
    }

    /// <summary>After the stars' milestones and the checkpoint are known.</summary>
    private void SetUpExtras()
    {
        uiBoost.InitBoostUI();
        ShowTitleAndTips();
        if (PlayerDataService.Instance.isTutorialDone) bonusTileManager.OnSetupBonusTile();
    }
}
