/*
 * Shows one of two texts, for a player who is out or for a finished room, and offers two ways out
 * of the battle. Both first take the screen out of the room, then lead home or to the room scene.
 * Enabling the panel sets needAds and asks for a full ad.
 */
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz.Online;

/// <summary>The small result of the oldest battle screen.</summary>
public sealed class ResultOnlineController : Component
{
    public UiText lbStatusGame = null!;
    public Node btnClose = null!;
    public OnlMainGameController olnController = null!;

    public override void OnEnable()
    {
        SceneManager.Instance.needAds = true;
        AdHelper.Instance.StartCoroutine_ShowFullAds(null, "result_online");
    }

    public override void OnDisable()
    {
        if (World.IsRunning) SceneManager.Instance.needAds = false;
    }

    /// <summary>The player is out; the others still play.</summary>
    public void Setup()
    {
        AnalyticsHelper.LogOnline("MP Player Finish", "");
        Node.Active = true;
        lbStatusGame.SetKey("191");
    }

    public void OnFinish()
    {
        // The winner comes here without Setup, so the panel has to be switched on here too.
        Node.Active = true;
        lbStatusGame.SetKey("192");
        // Setup does not touch this button; the finish switches it on.
        btnClose.Active = true;
    }

    [Bindable]
    public void CloseResult()
    {
        LogV2.Log("[ResultOnline][CloseResult] call leave room");
        olnController.LeaveRoom();
        BattleNotice.GoHome();
        AnalyticsHelper.LogNormalAnalytic("MP Result Exit");
    }

    [Bindable]
    public void OnReplay()
    {
        LogV2.Log("[ResultOnline][OnReplay] call leave room");
        olnController.LeaveRoom();
        SceneManager.Instance.OpenScene(Scenes.RoomPlayer);
        AnalyticsHelper.LogNormalAnalytic("MP Result replay");
        AnalyticsHelper.LogNormalAnalytic("MP Player Battle", "From", "Battle_From_Replay");
    }
}
