/*
 * Checks the rules of the VIP membership and of the shop's purchase controls against a started
 * game. Each test creates its own GameDriver before it touches anything else and disposes it when
 * the method ends. From then on the test works through the game's singletons: it sets
 * configuration flags, player data or the clock, calls the shop code directly, and reads the
 * outcome back from the player, the popup layer or the labels.
 */
using Starlume.Engine;
using static Starlume.StorePackage;

namespace Starlume.Game.Tests.Shop;

public sealed class VipGateTests
{
    /// <summary>
    /// Looked up anew on each use, so it follows the instance that the running game holds.
    /// </summary>
    private static GameConfigFirebase Config => ConfigManager.Instance.configsFrb!;
    private static PlayerDataService Player => PlayerDataService.Instance;

    [Fact]
    public void The_shipped_gate_is_open_and_without_offers_the_caller_goes_on_at_once()
    {
        using var game = new GameDriver();
        Assert.True(VipSubcriptionCtrl.CanShowIntro() && VipSubcriptionCtrl.GetFlagConfigVip("intro_vip"));
        Assert.False(VipSubcriptionCtrl.CanShowVipByContextual || UnaskedOffers.IsOn);
        Assert.Equal(Scenes.VipSubPopup5, VipSubcriptionCtrl.GetPopupOption());
        Assert.Equal([35], new[] { 35, 1, 9 }.Where(VipSubcriptionCtrl.CanUnlockSong));

        Config.enableIAP = false;
        // The counter is compared right after the call, with no frame run in between, so onClose
        // has to be called once before OpenVipSubPopup returns, and no overlay may be left.
        var closes = 0;
        VipSubcriptionCtrl.OpenVipSubPopup("song", "menu", onClose: () => closes++);
        Assert.Equal((1, false), (closes, Overlays.Any));

        Assert.Equal(VIP_subscription_1month, VipSubcriptionPopUp.GetCurrentPackageSubscription());
        Prefs.SetInt(VipSubcriptionCtrl.PrefShownSessionMaintain, 1);
        Assert.Equal(35, VipSubcriptionPopUp.GetCurrentPackageSubscriptionIndex(VipSubcriptionPopUp.GetCurrentPackageSubscription()));
        // The test group alone must not change the weekly package. The Japanese price needs the
        // language as well, so the language is set only after the first check.
        AbtestController.Instance.listAllAbtestModel.Add(new() { abName = "AB_VIP_JP_PACKAGE", focusOp = 1 });
        Assert.Equal(VIP_subscription_1week_template, VipSubcriptionPopUp.GetWeeklySubscription());
        Localization.Language = "Japanese";
        Assert.Equal(VIP_subscription_1week_600jp, VipSubcriptionPopUp.GetWeeklySubscription());
    }

    [Fact]
    public void A_member_collects_a_video_reward_once_in_24_hours()
    {
        using var game = new GameDriver();
        var now = Clock.UtcNow;
        // The lambda captures the variable, not its value, so each later assignment to now moves
        // the game's clock.
        Clock.WallClock = () => now;
        (Config.globalConfig.SLa_rewardvideo_VIP, Config.videoAdsRewardRuby) = (false, 2);
        Assert.True(VipSubcriptionCtrl.IsEnableRewardVideoVIP);
        IAPManager.Instance.BuyVipPass();
        Assert.True(!VipSubcriptionCtrl.IsEnableRewardVideoVIP && VipSubcriptionCtrl.CanCollectDiamondByRewardVideo);
        var before = Player.GetRuby();
        VipSubcriptionCtrl.CollectDiamond(true);
        Assert.Equal(before + 5, Player.GetRuby());
        // 24 - 21.5 leaves 2.5 hours, which are reported as 3, so a started hour counts in full.
        // Three more hours make 24.5 and open the reward again.
        now = now.AddHours(21.5);
        Assert.Equal((false, 3), (VipSubcriptionCtrl.CanCollectDiamondByRewardVideo, VipSubcriptionCtrl.HoursToDiamonds));
        now = now.AddHours(3);
        Assert.True(VipSubcriptionCtrl.CanCollectDiamondByRewardVideo);
        // A saved time that cannot be read as a date must block the reward, not grant it or throw.
        Prefs.SetString("last_time_collect_diamond_vip", "soon");
        Assert.False(VipSubcriptionCtrl.CanCollectDiamondByRewardVideo);
    }

    [Fact]
    public void A_price_button_shows_the_sale_sells_the_twin_and_hides_its_prices_once_owned()
    {
        using var game = new GameDriver();
        Config.offSale_Christmas = true;
        var (usual, old, sale, percent) = (Label(), Label(), Label(), Label());
        var button = new BtnIapUGUI
        {
            typePackage = songpack_popular_pack1,
            typePackageSale = songpack_popular_pack1_sale,
            lblcost = usual,
            lblcostOld = old,
            lblcostSale = sale,
            lbsale = percent,
            tagSale = percent.Node,
        };
        new Node("Button").Add(button);
        Assert.Equal(["$1.99"], Shown());
        // The button is already on its node, so the changed flag shows only after RefeshUI.
        Config.testingWeeklySale_Christmas = true;
        button.RefeshUI();
        // The texts alone don't tell whether $1.99 now stands in the usual or the old label. From
        // $1.99 to $0.99 is about half, hence -50%.
        Assert.Equal(["$1.99", "$0.99", "-50%"], Shown());
        button.buyPackage();
        game.Run(0.1);
        Assert.Empty(Shown());
        // The record with id 1 must now carry the sale mark, which shows that the purchase went to
        // the sale package and not to the usual one.
        Assert.True(ConfigManager.Instance.configSongPack!.GetPackById(1)!.isSale);

        // Builds a new query per call, so each assertion sees the labels as they are at that
        // moment; labels on inactive nodes are left out.
        IEnumerable<string> Shown() =>
            new[] { usual, old, sale, percent }.Where(label => label.Node.Active).Select(label => label.ShownText);
        static UiText Label() => new Node("Label").GetOrAdd<UiText>();
    }

    [Fact]
    public void The_monthly_plan_covers_both_blocks_of_the_profile()
    {
        using var game = new GameDriver();
        // Both blocks come from one template and differ only in the product passed to InitData.
        var (week, month) = (Block(StorePackageString.VIP_WEEKLY), Block(StorePackageString.VIP_MONTHLY));
        Assert.Equal("$1.99/week", week.priceText.ShownText);
        // The weekly plan is bought first because the monthly one disables both buttons; the other
        // way round, the state with only the weekly plan held would never be seen.
        foreach (var (bought, held) in new[] { (week, (true, false)), (month, (true, true)) })
        {
            bought.buyBtn.Click.Raise();
            week.RefreshUI();
            // The block that was not clicked is refreshed too, since its button depends on what
            // was bought through the other one.
            month.RefreshUI();
            Assert.Equal(held, (!week.buyBtn.Interactable, !month.buyBtn.Interactable));
        }

        static IapProductUserProfile Block(string package)
        {
            var block = Template.TryFind("Shop/ProfilePlan")!.Build().Need<IapProductUserProfile>();
            block.InitData(IAPManager.Instance.GetItemIAPModel(package));
            return block;
        }
    }
}
