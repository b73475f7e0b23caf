/*
 * Shows one diamond package as a shop row. OnEnable refreshes the price button and redraws the
 * row, and both messages it listens to run InitUI again. InitSaleOffer turns the same row into a
 * sale offer, so it sets the packages before it refreshes anything, then starts the watch for
 * sightings.
 */
using Starlume.Engine;

namespace Starlume;

[AuthoredRecord]
public sealed class StorePackageSpriteIcon
{
    public StorePackage pack;
    public Sprite Icon = null!;
}

/// <summary>A package of diamonds. Its price button buys it.</summary>
public sealed class RubyShopItem : Component, IInitSaleOffer
{
    public SendEventImp? sendEventImp;
    public Node? objX2Deal;
    public UiText txtRubyGet = null!;
    public StorePackage diamond;
    public BtnIapUGUI btnIap = null!;
    public List<StorePackageSpriteIcon> icons = [];
    public UiImage icon = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.CompletedIAPLocalization, InitUI);
        this.Listen(MessageBusType.ProductPurchased, InitUI);
        btnIap.RefeshUI();
        InitUI();
    }

    public void InitUI()
    {
        objX2Deal.IfAlive()?.Active = false;
        var amounts = RubyShopController.DiamondAmounts;
        // The package's enum number is its index in the amounts: with six amounts, number 5 shows
        // the last one and number 6 hides the row.
        if ((int)diamond < amounts.Count) txtRubyGet.Text = "x" + amounts[(int)diamond];
        else Node.Active = false;
    }

    public void InitSaleOffer(StorePackage storePackage, Node viewPort, Node targetReactive)
    {
        diamond = storePackage.WithoutSale();
        btnIap.typePackage = diamond;
        btnIap.typePackageSale = storePackage;
        btnIap.RefeshUI();
        InitUI();
        sendEventImp.IfAlive()?.Watch(viewPort, targetReactive);
        // Looks are listed by regular package; without a match the row keeps its present icon.
        if (icons.FindLast(entry => entry.pack == diamond) is { } look) icon.Sprite = look.Icon;
    }
}
