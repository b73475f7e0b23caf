using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

/// <summary>
/// The menu frame before <see cref="MenuSceneUGUI"/>: counters at the top, tab buttons at the bottom, and a hint at the battles.
/// </summary>
public sealed class MainMenuController : MenuFrame
{
    public const string triggerShowAll = "showall";
    public const string triggerHideAll = "hideall";
    public const string triggerShowTopBar = "showtopbar";
    public const string triggerHideTopBar = "hidetopbar";
    public const string normalMenu = "normal";

    private const float HintDelay = 1;

    /// <summary>One state for each of the names above.</summary>
    public UiStates menuAnimator = null!;

    /// <summary>A veil that lifts once the menu is shown.</summary>
    public UiImage BGSmooth = null!;

    // The hint at the battles: a shade above and below the entry, and a hand.
    public Node goOnboardingOnline = null!;
    public Node tfTop = null!;
    public Node tfBot = null!;
    public Node tfHand = null!;
    public OnboadingAnimation onboardingAnm = null!;

    public static string GetStateMenuTrigger(MainMenuState state) => state switch
    {
        MainMenuState.HideAll => triggerHideAll,
        MainMenuState.ShowTopBar => triggerShowTopBar,
        _ => triggerShowAll,
    };

    public override void OnEnable()
    {
        base.OnEnable();
        RegisterEvent();
        UntilDisabled(UnRegisterEvent);
        OnUserDataChanged();
    }

    public override void OnEnableFS()
    {
        base.OnEnableFS();
        menuAnimator.Set(normalMenu, animated: false);
        goLifeCountdown2.Active = false;
        SetSonglist(SceneManager.Instance.CurrentScene.GetName().Contains("MergeSceneUI"));
        BGSmooth.FadeTo(0, 1).Delay(0.25f).OnDone(() => BGSmooth.Node.Active = false);
    }

    /// <param name="data">A screen that the frame opens once it stands.</param>
    public override void OnSet(object? data)
    {
        base.OnSet(data);
        if (data is Scenes next) OpenLater(next);
    }

    public void SetMenuState(MainMenuState state) => menuAnimator.Set(GetStateMenuTrigger(state));

    /// <summary>Presses a tab button.</summary>
    public void SwitchTab(bool isSonglist) => (isSonglist ? btnSonglistConl : btnSocialConl).IfAlive()?.OnClick();

    /// <summary>Marks a tab as the open one.</summary>
    public void SetMenuBtn(MergeSceneType type)
    {
        if (type == MergeSceneType.SONGLIST) btnSonglistConl.IfAlive()?.SetActive();
        else if (type == MergeSceneType.SOCIAL) btnSocialConl.IfAlive()?.SetActive();
    }

    public void SetSonglist(bool isSongList)
    {
        if (isSongList) SetMenuBtn(MergeSceneType.SONGLIST);
    }

    /// <summary>Hides the frame.</summary>
    public void DelayedDisable(float delay) => Tween.Call(this, delay, () => Node.Active = false);

    [Bindable] public void GoHome() => OnSet(Scenes.MergeSceneUI_3);

    public void ChangeToMainGame() => StartGame(Scenes.GamePlay);
    public void ChangeToMainGameReplay() => StartGame(Scenes.GamePlayOnline, "replay");

    /// <summary>Leaves the part between two heights clear and points at a third; all are places in the world.</summary>
    public void ActiveOnboardingOnline(Vector2 top, Vector2 bot, Vector2 end)
    {
        tfTop.WorldPosition = tfTop.WorldPosition with { Y = top.Y };
        tfBot.WorldPosition = tfBot.WorldPosition with { Y = bot.Y };
        tfHand.WorldPosition = tfHand.WorldPosition with { Y = end.Y };
        goOnboardingOnline.Active = true;
        Tween.Call(this, HintDelay, onboardingAnm.PlayAnimation);
    }

    [Bindable]
    public void OffOnboardingOnline() => goOnboardingOnline.Active = false;
}
