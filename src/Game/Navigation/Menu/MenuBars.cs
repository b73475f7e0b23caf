using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The menu frame's bottom bar. On a notched screen it marks the open tab by its background instead of the selection bar.
/// </summary>
public sealed class MenuButtonBarX : Component
{
    private const float Lit = 0.5f;
    private const float Dim = 0.3f;
    private const float FadeSeconds = 0.3f;

    /// <summary>Uses the notched layout on every screen.</summary>
    public bool AlwaysActive;

    public NotchScreenOrientaton GameOrientation = NotchScreenOrientaton.Portrait;

    /// <summary>The buttons that are shown.</summary>
    public MenuBtnControll SongList = null!;
    public MenuBtnControll Social = null!;
    public MenuBtnControll Online = null!;

    /// <summary>Buttons of an earlier layout, which are hidden.</summary>
    public MenuBtnControll? btnSearchConl;
    public MenuBtnControll? btnOnlineConl;
    public MenuBtnControll? btnSonglistConl;

    /// <summary>Each has the states "Idle" and "IsActive".</summary>
    public UiStates SongListAnimator = null!;
    public UiStates AnimSocialAnimator = null!;
    public UiStates AnimOnlineAnimator = null!;

    /// <summary>Pairs: a node of the normal layout, then one of the notched layout.</summary>
    public List<Node> SongListGos = [];
    public List<Node> SocialGos = [];
    public List<Node> OnlineGos = [];

    public UiImage ActiveBarGo = null!;
    public UiImage SongListBackground = null!;
    public UiImage SocialBackground = null!;
    public UiImage OnlineBackground = null!;

    public bool IsNotchScreen { get; private set; }

    public override void OnStart()
    {
        IsNotchScreen = AlwaysActive || NotchScreenUtils.IsNotchScreen(GameOrientation);
        foreach (var pair in new[] { SongListGos, SocialGos, OnlineGos }) MenuTopBarX.ShowLayout(pair, IsNotchScreen);
        ActiveBarGo.Enabled = !IsNotchScreen;
        ActiveBarGo.Node.Active = true;
        foreach (var button in new[] { btnSearchConl, btnOnlineConl, btnSonglistConl }) button.IfAlive()?.Node.Active = false;
        foreach (var button in new[] { SongList, Social, Online }) button.Node.Active = true;
    }

    public void SetTab(MergeSceneType tab)
    {
        if (!IsNotchScreen
            || tab is not (MergeSceneType.SONGLIST or MergeSceneType.SOCIAL or MergeSceneType.ONLINE or MergeSceneType.SEARCH)) return;
        SongListAnimator.Set(State(MergeSceneType.SONGLIST));
        AnimSocialAnimator.Set(State(MergeSceneType.SOCIAL));
        AnimOnlineAnimator.Set(State(MergeSceneType.ONLINE));
        SetAlphaBackground(
            tab == MergeSceneType.SONGLIST ? Lit : Dim,
            tab == MergeSceneType.SOCIAL ? Lit : Dim,
            tab is MergeSceneType.ONLINE or MergeSceneType.SEARCH ? Lit : Dim);

        string State(MergeSceneType own) => tab == own ? "IsActive" : "Idle";
    }

    [Bindable] public void OnSongListClick() => SetTab(MergeSceneType.SONGLIST);
    [Bindable] public void OnSocialClick() => SetTab(MergeSceneType.SOCIAL);
    [Bindable] public void OnOnlineClick() => SetTab(MergeSceneType.ONLINE);
    [Bindable] public void OnSearchClick() => SetTab(MergeSceneType.SEARCH);

    public void SetAlphaBackground(float songList, float social, float online)
    {
        SongListBackground.FadeTo(songList, FadeSeconds);
        SocialBackground.FadeTo(social, FadeSeconds);
        OnlineBackground.FadeTo(online, FadeSeconds);
    }
}

/// <summary>The menu frame's top bar: it shows the level group that suits the screen.</summary>
public sealed class MenuTopBarX : Component
{
    /// <summary>For a screen without a notch, for one with a notch, and one that is never shown.</summary>
    public List<Node> GroupLevelGos = [];

    public NotchScreenOrientaton GameOrientation = NotchScreenOrientaton.Portrait;

    public bool IsNotchScreen { get; private set; }

    public override void OnStart()
    {
        IsNotchScreen = NotchScreenUtils.IsNotchScreen(GameOrientation);
        ShowLayout(GroupLevelGos, IsNotchScreen);
    }

    internal static void ShowLayout(List<Node> layouts, bool hasNotch)
    {
        foreach (var (index, node) in layouts.Index()) node.Active = index == (hasNotch ? 1 : 0);
    }
}
