using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Shields stand between a miss and the end of the game.</summary>
public sealed partial class GamePlayCore
{
    public ShieldActivation? shield;

    /// <summary>Shields are part of this game.</summary>
    private bool abtestShield;

    /// <summary>The player was revived by an advertisement; the next tap begins with a shield.</summary>
    private bool justFinishContinue;

    public bool isActiveShield() => abtestShield && shield is { IsShieldActive: true };

    /// <summary>Gives the game its shields, where its mode has any.</summary>
    public void CheckShieldGameplay()
    {
        if (!shield.Alive() || GlobalService.Instance.PlayMode is not (GAME_PLAY_MODE.NORMAL or GAME_PLAY_MODE.DAILY_QUEST)) return;
        abtestShield = true;
        shield.Setup();
    }

    /// <summary>Members have shields in place of continues, also those who join on the waiting board.</summary>
    private void CheckShieldsBeforeStart()
    {
        if (!HasBegun) CheckShieldGameplay();
    }

    public void HideShieldGameplay() => shield.IfAlive()?.HideShieldUI();

    /// <summary>The back key: asks whether to leave the game. A battle cannot be left this way.</summary>
    public void ShowQuitShield()
    {
        if (GlobalService.Instance.PlayMode != GAME_PLAY_MODE.ONLINE) shield.IfAlive()?.QuitGameplay();
    }

    public void JustFinishRewardAd() => justFinishContinue = true;

    private void StartOnetimeShield()
    {
        if (!(justFinishContinue || MegaChestController.waitShowShield) || !abtestShield || !shield.Alive()) return;
        justFinishContinue = false;
        shield.SetupShieldOneTime();
        shield.ActivateShield();
    }

    /// <summary>A shield takes the miss. None is spent on a kind of tile that the player is just learning.</summary>
    private bool CheckShieldStatus(TileBase tile) =>
        abtestShield && shield.Alive() && Counter.time_played > ContinueChoices.FreeSeconds
        && (shield.IsShieldActive || !CheckCorrectLoseTileMusicTut(tile)) && shield.ActivateShield();

    /// <summary>A tile that was missed under a shield counts as played, but ends the streak.</summary>
    private void BreakByShield(TileBase tile, Vector2 position)
    {
        if (shield is not { IsNewGameplay: true }) tile.Hit(syncLine.WorldPosition);
        // A slide takes no press that far from its beginning.
        if (!tile.isHit) tile.ShieldHit(position);
        Counter.current_perfect_streak = 0;
        CheckFeverModeCond();
    }
}
