/*
 * Shows the player's level and the share of experience gathered towards the next one. Enabling the
 * component subscribes it to the login and level messages, and both lead to the same refresh,
 * which reads the profile and the level table anew. Taps pass through one check of the result
 * screen before they open anything.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The menu frame's level widget: the level, the way to the next one, and taps that open the ranking and the profile.</summary>
public sealed class levelBarUGUI : Component
{
    public UiImage progressbar = null!;
    public UiNumber lblLevel = null!;
    public Node? ecffectLevelUp;

    public ConfigUserLevelItem? configLv { get; private set; }

    /// <summary>The result screen is still counting experience, so taps are ignored.</summary>
    public bool expUping { get; private set; }

    public override void OnEnable()
    {
        expUping = true;
        ecffectLevelUp.IfAlive()?.Active = false;
        this.Listen(MessageBusType.LogedintoServer, OnResetUI);
        this.Listen(MessageBusType.UserLevelChanged, OnResetUI);
        RefeshLevelBar();
    }

    public void OnResetUI() => RefeshLevelBar();

    public void RefeshLevelBar()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        configLv = ConfigManager.Instance.configUserLevel?.GetConfigUserByLevel(profile.Level);
        var needed = configLv?.expNextToLevelUp ?? 0;
        // A level 1 profile with nothing left to earn counts as new: it is given the whole need,
        // or the bar would start full.
        if (configLv != null && profile is { Level: 1, ExpNextLevel: 0 }) profile.ExpNextLevel = needed;
        lblLevel.Value = configLv == null ? 1 : profile.Level;
        // ExpNextLevel is what is still missing: with 200 needed and 50 missing the bar stands at
        // 0.75. Without a table row the need is 0 and the bar stays empty.
        progressbar.FillAmount = needed >= 1 ? Math.Clamp(1 - (float)profile.ExpNextLevel / needed, 0, 1) : 0;
    }

    public void playEccfecLevelUp(int level)
    {
        lblLevel.Value = level;
        ecffectLevelUp.IfAlive()?.Active = false;
        ecffectLevelUp.IfAlive()?.Active = true;
    }

    [Bindable]
    public void OpenLeaderBoard()
    {
        if (TakesTap() && SceneManager.Instance.CurrentScene != Scenes.ResultUI)
            MessageBus.Annouce(new Message(MessageBusType.MenuBtnLeaderBoardClick));
    }

    [Bindable]
    public void OpenProfile()
    {
        if (TakesTap()) SceneManager.Instance.OpenPopup(Scenes.ProfilePopup);
    }

    private bool TakesTap()
    {
        // Asked anew at each tap, so the true from OnEnable holds only until the first one.
        expUping = SceneTree.Find<ResultSceneController>() is { expUping: true };
        return !expUping;
    }
}
