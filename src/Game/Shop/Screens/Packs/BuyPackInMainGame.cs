using Starlume.Engine;

namespace Starlume;

/// <summary>The panel for one popular pack.</summary>
[AuthoredRecord]
public sealed class PopularSongObject
{
    /// <summary>The id of the pack.</summary>
    public int SongId;

    public TrialContent obj = null!;
}

/// <summary>The offer that ends a trial on the older play screen (template "Shop/BuyPackInMainGame"), inactive until it is shown.</summary>
public sealed class BuyPackInMainGame : PackTrial
{
    private const float ContentDelay = 1.5f;

    public TrialContent normal = null!;
    public List<PopularSongObject> popularObs = [];

    private TrialContent? _panel;

    public bool isShowed { get; private set; }

    /// <summary>The pack is the popular one that is on offer now.</summary>
    public bool currSongPopular { get; private set; }

    protected override bool TakesInput => isShowed;

    public override void OnDisable() => isShowed = false;

    public void ShowUIPack()
    {
        dataPack ??= PackOfCurrentSong;
        Node.Active = true;
        isShowed = true;
        if (dataPack == null)
        {
            ReturnSongList();
            return;
        }

        LogV2.Log("Trial of the pack " + dataPack.albumName);
        if (popularObs.Count > 0 && SceneTree.Find<ThemeController>()?.Node.Name.Contains("POPULAR") == true) ShowPopularPack();
        else ShowNormalPack();
        LogShown(dataPack);
        currSongPopular = ConfigManager.Instance.configSongPack?.GetPacksByGroupActive(GROUP_PACK.POPULAR).FirstOrDefault() == dataPack;
    }

    public void ShowNormalPack()
    {
        ShowHideObjs(popular: false);
        OnInit();
    }

    public void ShowPopularPack()
    {
        ShowHideObjs(popular: true);
        AnalyticsHelper.LogNormalAnalytic("popular_trial_show");
        FadeInContent();
    }

    /// <summary>Chooses the panel and hides the others.</summary>
    public void ShowHideObjs(bool popular)
    {
        _panel = popular ? popularObs[getPopularPackIndex()].obj : normal;
        foreach (var panel in popularObs.Select(entry => entry.obj).Append(normal).Where(panel => panel != _panel))
            panel.Node.Active = false;
    }

    /// <summary>The place of the pack's own panel; the first one serves all others.</summary>
    public int getPopularPackIndex() => Math.Max(popularObs.FindIndex(entry => entry.SongId == dataPack?.id), 0);

    public void OnInit()
    {
        if (dataPack != null) _panel?.ShowTrialStep(dataPack);
    }

    /// <summary>The theme is left to be seen for a moment.</summary>
    public void FadeInContent() => Tween.Call(this, ContentDelay, WhileEnabled(OnInit)).RealTime();

    public void ShowPopularPackContentEffectTitle() => _panel?.lbName.Node.PopIn();
    public void SetPrice() => _panel?.UpdatePriceWithABVipSub();
    public string GetIAPPrice() => _panel?.GetIAPPrice() ?? "";

    public override void BuyPack()
    {
        if (!isShowed || _panel?.price is not { Kind: TypesPack.CASH, btnIap: { Enabled: true } button })
        {
            base.BuyPack();
            return;
        }

        button.BuySongPack();
        button.Enabled = false;
    }

    protected override void OpenSongList() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, MergeSceneType.SONGLIST);
}
