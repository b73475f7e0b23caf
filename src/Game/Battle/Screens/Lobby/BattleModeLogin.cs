using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Connects a battle screen for one kind of match and logs the player in. The connection and the login outlive the screen, so the
/// next one that asks goes on at once.
/// </summary>
public sealed class BattleModeLogin : ClientHandler
{
    private const float SwitchSeconds = 0.15f;
    private const string LoginFailedKey = "884";
    private const string ServerRestsKey = "193";

    private Action? cbAction;

    /// <summary>A connection or a login that this component has started is pending.</summary>
    private bool callInThisScript;

    private static PlayerDataService Player => PlayerDataService.Instance;

    public override void OnDisable()
    {
        base.OnDisable();
        callInThisScript = false;
    }

    /// <param name="action">Runs once the player is logged in.</param>
    public void ConnectBattleMode(MutiplayerMode gameMode, Action action)
    {
        callInThisScript = true;
        cbAction = action;
        if (!IsConnected())
        {
            Connect(gameMode);
        }
        else if (mode != gameMode)
        {
            Close();
            StartRoutine(ConnectAgain(gameMode, action));
        }
        else if (!isLogin)
        {
            StartLogin();
        }
        else
        {
            callInThisScript = false;
            UpdateCurrentData();
            action();
        }
    }

    public override void OnConnected()
    {
        if (callInThisScript) StartLogin();
    }

    public void StartLogin()
    {
        var user = Player.CurrentBattleUser = BattleUser.Create();
        Login(user, (result, answer) =>
        {
            if (result != ResponseType.Ok)
            {
                OnConnectionError(Localization.Get(result == ResponseType.LogIn_Fail ? LoginFailedKey : ServerRestsKey),
                    SwitchSceneWithAB_MoveOnlineTo_MM);
                return;
            }

            user.sid = answer.sid;
            user.banTime = answer.banTime;
            Player.timeSinceLoginBM = (float)Clock.RealTime;
            if (!callInThisScript) return;
            callInThisScript = false;
            cbAction?.Invoke();
        });
    }

    /// <summary>Shows one error for each attempt.</summary>
    public void OnConnectionError(string text, Action action)
    {
        if (!callInThisScript) return;
        callInThisScript = false;
        BattleNotice.ShowError(text, action);
    }

    /// <summary>Takes over the results of battles since the login.</summary>
    public static void UpdateCurrentData()
    {
        if (Player.CurrentBattleUser is not { } user) return;
        user.win = Player.GetOnlineWin();
        user.lose = Player.GetOnlineLose();
        user.elo = Player.GetEloSystem();
    }

    /// <summary>Leaves the battles for the home.</summary>
    public void SwitchSceneWithAB_MoveOnlineTo_MM()
    {
        Close();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
    }

    private IEnumerator ConnectAgain(MutiplayerMode gameMode, Action action)
    {
        yield return Wait.RealSeconds(SwitchSeconds);
        ConnectBattleMode(gameMode, action);
    }
}
