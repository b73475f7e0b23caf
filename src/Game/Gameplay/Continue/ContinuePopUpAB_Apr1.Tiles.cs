using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>In a test the ways on are tiles on the board in place of a sheet of buttons.</summary>
public sealed partial class ContinuePopUpAB_Apr1
{
    public ReviveTile reviveTile = null!;
    public ReviveTile reviveTileOnlyForVIP = null!;
    public NextRankHint nextRank = null!;

    /// <summary>The tile is seen; with its place and that of the board's view.</summary>
    public static event Action<Vector2, Vector2>? OnShowPopup;

    /// <summary>The ways on are tiles.</summary>
    public static bool IsActiveABReviveTile() => ContinueChoices.IsIn(ABName.AB_CONTINUE_TILE);

    private void TapReviveTile()
    {
        if (TypeOfTile == "normal") ShowVideoReward();
        else ContinueGameFreeForVip();
    }

    /// <summary>What the tile offers: a game that is lost soon after its start goes on for free.</summary>
    private static string TypeOfTile
    {
        get
        {
            var player = PlayerDataService.Instance;
            if (MegaChestController.freeReviveCount >= 1) return "extra_revive";
            if (Counter.time_played < ContinueChoices.FreeSeconds) return "free";
            return player.GetVipPass() || player.GetUnlimitlifeNoLimmit() || ContinueChoices.IsTutorialRevive ? "vip" : "normal";
        }
    }

    private void ShowTiles()
    {
        var failed = GamePlayLoseLogic.Instance.GetLowestTile();
        var isBig = failed is BigTile;
        var lane = isBig || !failed.Alive() ? 0 : failed.lane;
        // The tile stands clear of the pair's other one.
        if (failed?.noteData.type == NoteDataType.Dual_Multi) lane = lane == 2 ? 0 : lane == 1 ? 3 : lane;
        nextRank.Show(Song);
        var type = TypeOfTile;
        reviveTile.OnClicked = TapReviveTile;
        reviveTile.OnBGClicked = BackgroundTap;
        reviveTileOnlyForVIP.OnClicked = NonVipContinueGameFreeForVip;
        reviveTile.Refresh(type, lane, showProgress: true, MegaChestController.freeReviveCount);
        reviveTileOnlyForVIP.Node.Active = false;
        if (type == "normal" && GlobalService.ENABLE_SUBSCRIPTION && CheckShow2ButtonState(numContinue))
            reviveTileOnlyForVIP.Refresh("vip", isBig ? 3 : LaneChooser.Partner(lane), showProgress: false);
        OnShowPopup?.Invoke(reviveTile.Node.WorldPosition, GamePlayCore.Instance.cam.Node.WorldPosition);
    }
}
