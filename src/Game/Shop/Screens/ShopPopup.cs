using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The shop: the player's balances, a notice, and four tabs. It takes an <see cref="OpenShopData"/> or a <see cref="ShopItemType"/>,
/// and with either begins at the packages.
/// </summary>
public sealed class ShopPopup : StateView
{
    public const string LOCALIZE_PURCHASED = "324";
    public const string LOCALIZE_NotEnoughDiamond = "609";
    public const string LOCALIZE_NotEnoughCoin = "610";

    // Seconds. All are real time, since the shop also opens over a halted game.
    public const float TimeDelayBetween2Tab = 0.1f;
    public const float TimeTweenItem = 0.24f;
    public const float MaxDelayTweenItem = 0.15f;
    public const float TimeTweenShow = 0.5f;
    public const float TimeDelayFadeOut = 5;
    public const float TimeFadeOut = 0.5f;

    private const float CountSeconds = 1;
    private const float HintSeconds = 0.5f;
    private const float HintTravel = 20;

    public UiText txtNotEnough = null!;

    /// <summary>An arrow that bobs while the tab has more below.</summary>
    public UiImage imgScroll = null!;
    public UiNumber txtCoin = null!;
    public UiNumber txtRuby = null!;

    /// <summary>Both in the order of <see cref="TabShopType"/>.</summary>
    public List<TabScrollBase> tabs = [];
    public List<ButtonTabShop> tabButtons = [];

    /// <summary>Its first state is the shop without prices in money.</summary>
    public UiStates enableIAPChina = null!;
    public UseCurrencyWithConfig? useCurrencyWithConfig;

    /// <summary>Leads to single songs. They can be played from there, so it shows only over the home.</summary>
    public Node moreSongs = null!;

    /// <summary>On the first tab; at its top when the player lacks them or asked for them.</summary>
    public Node diamondRows = null!;
    public Node coinRows = null!;

    private bool _isStarted;
    private TabShopType? _waitingTab;
    private Routine? _delayMove;
    private float? _hintY;
    private bool _showsHint;

    public TabShopType CurTabShopType { get; private set; } = TabShopType.Packages;

    /// <summary>Where the next tab that is shown scrolls to, 1 being the top; -1 once a tab has done so.</summary>
    public float CachePosScrollTabDisplay { get; set; } = 1;

    public ButtonTabShop tfTabPackages => tabButtons[0];

    private static PlayerDataService Player => PlayerDataService.Instance;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.CoinChanged, OnChangedCoin);
        this.Listen(MessageBusType.DiamondChanged, OnChangedRuby);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        txtCoin.Value = Player.GetCoin();
        txtRuby.Value = Player.GetRuby();
        moreSongs.Active = SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3 && Overlays.All.Count() == 1;
        PressButton(CurTabShopType);
    }

    public override void OnStart() => StartRoutine(StartUp());

    public override void OnSet(object? data)
    {
        CachePosScrollTabDisplay = 1;
        if (data is OpenShopData { notify.Length: > 0 } open) showNotify(open.notify);
        var wanted = (data as OpenShopData)?.type ?? data as ShopItemType?;
        // Coins cost diamonds.
        if (wanted is ShopItemType.Diamond or ShopItemType.Coin) diamondRows.SiblingIndex = 0;
        if (wanted is ShopItemType.Coin) coinRows.SiblingIndex = 0;
        if (data != null) BringUp(TabShopType.Packages);
        if (!ConfigManager.Instance.configsFrb.defaultConfig.enableIAPChina) enableIAPChina.Set(0, animated: false);
        useCurrencyWithConfig.IfAlive()?.Refresh();
    }

    public override void OnLateFrame()
    {
        var hasMore = TabOf(CurTabShopType).scrollRect is { Position.Y: > 0.5f } scroll
            && scroll.Content.Rect!.Height > scroll.Node.Rect!.Height;
        if (hasMore != _showsHint) setShow(hasMore);
    }

    [Bindable] public void showTabPackages() => setShowTab(TabShopType.Packages, isForce: false);
    [Bindable] public void showTabCurrentcies() => setShowTab(TabShopType.Currencies, isForce: false);
    [Bindable] public void showTabItems() => setShowTab(TabShopType.Items, isForce: false);
    [Bindable] public void showTabOffer() => setShowTab(TabShopType.Offer, isForce: false);

    /// <summary>The way back leads here.</summary>
    [Bindable] public void OpenSongShop() => ShopTabController.Open();

    /// <param name="isForce">At once, without a slide.</param>
    public void setShowTab(TabShopType typeWillDisplay, bool isForce)
    {
        if (typeWillDisplay == CurTabShopType) return;
        PressButton(typeWillDisplay);
        StopRoutine(_delayMove);
        var (leaving, arriving) = (TabOf(CurTabShopType), TabOf(typeWillDisplay));
        var isForward = typeWillDisplay > CurTabShopType;
        CurTabShopType = typeWillDisplay;
        if (isForce)
        {
            ShowOnly(arriving);
            arriving.resetItemsMovePos();
            arriving.scrollTo(CachePosScrollTabDisplay < 0 ? 1 : CachePosScrollTabDisplay);
            return;
        }

        // A tab that was chosen a moment ago has not arrived yet.
        if (leaving.Node.Active) Move(leaving, isForward, from: 0);
        _delayMove = StartRoutine(Arrive(arriving, isForward));
    }

    public void showNotify(string text)
    {
        var group = txtNotEnough.Node.GetOrAdd<UiGroup>();
        Tween.Kill(group);
        txtNotEnough.Text = text;
        txtNotEnough.Node.Active = true;
        group.Alpha = 0;
        Fade(1, TimeTweenShow).OnDone(() => Fade(0, TimeFadeOut).Delay(TimeDelayFadeOut).OnDone(() => txtNotEnough.Node.Active = false));

        Tween Fade(float goal, float seconds) => Tween.To(group, () => group.Alpha, alpha => group.Alpha = alpha, goal, seconds).RealTime();
    }

    /// <summary>Shows or hides the scroll hint.</summary>
    public void setShow(bool isShow)
    {
        _showsHint = isShow;
        var hint = imgScroll.Node;
        var rest = _hintY ??= hint.Y;
        Tween.Kill(imgScroll);
        var fade = imgScroll.FadeTo(isShow ? 1 : 0, HintSeconds).RealTime();
        if (!isShow)
        {
            fade.OnDone(() => Tween.Kill(hint));
            return;
        }

        Tween.Kill(hint);
        hint.Y = rest;
        hint.MoveYTo(rest - HintTravel, HintSeconds).Loop(-1, yoyo: true).RealTime();
    }

    private static void Move(TabScrollBase tab, bool isForward, int from)
    {
        if (isForward) tab.MoveTabToLeft(from, isActive: from != 0);
        else tab.MoveTabToRight(from, isActive: from != 0);
    }

    private static IEnumerator Arrive(TabScrollBase tab, bool isForward)
    {
        yield return Wait.RealSeconds(TimeDelayBetween2Tab);
        Move(tab, isForward, from: isForward ? 1 : -1);
    }

    private static void Count(UiNumber label, long from, long to)
    {
        Tween.Kill(label);
        Tween.Between(label, 0, 1, CountSeconds, share => label.Value = (long)Math.Round(double.Lerp(from, to, share))).RealTime();
    }

    private static void OnProductPurchased()
    {
        if (Player.IsVipSubcriptionPurchase) MessageBus.Annouce(new Message(MessageBusType.VipPassPurchased));
    }

    private void OnChangedCoin() => Count(txtCoin, Player.GetOldCoin(), Player.GetCoin());

    private void OnChangedRuby()
    {
        if (txtRuby.Value < Player.GetRuby()) AudioEffectManager.Instance.PlayRubyEffect();
        Count(txtRuby, txtRuby.Value, Player.GetRuby());
    }

    private TabScrollBase TabOf(TabShopType type) => tabs[(int)type - 1];

    private IEnumerator StartUp()
    {
        foreach (var column in tabs.SelectMany(static tab => tab.VerticalLayouts)) Layout.Now(column.Node);
        yield return Wait.EndOfFrame;
        ShowOnly(TabOf(CurTabShopType));
        _isStarted = true;
        if (_waitingTab is { } tab) BringUp(tab);
    }

    private void BringUp(TabShopType type)
    {
        if (!_isStarted) _waitingTab = type;
        else if (type == CurTabShopType) TabOf(type).scrollTo(CachePosScrollTabDisplay);
        else setShowTab(type, isForce: true);
    }

    private void ShowOnly(TabScrollBase shown)
    {
        foreach (var tab in tabs) tab.Node.Active = tab == shown;
    }

    private void PressButton(TabShopType type)
    {
        for (var i = 0; i < tabButtons.Count; i++) tabButtons[i].setPressed(i == (int)type - 1);
    }
}
