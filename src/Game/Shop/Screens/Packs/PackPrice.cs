using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The buy button of a song pack, wherever one is offered. A price in money buys by itself; the others raise <see cref="Clicked"/>.
/// </summary>
public sealed class PackPrice : Component
{
    /// <summary>0 diamonds, 1 money, 2 VIP, 3 nothing to buy.</summary>
    public UiStates states = null!;

    public BtnIapUGUI btnIap = null!;
    public UiText diamonds = null!;
    public UiText vip = null!;

    /// <summary>Shown with a price in money.</summary>
    public Node? noCharge;

    [Authored] public Signal Clicked { get; } = new();

    /// <summary>What the button asks for; FREE while it is hidden.</summary>
    public TypesPack Kind { get; private set; } = TypesPack.FREE;

    /// <summary>What this player has to give for the pack; FREE once it is owned.</summary>
    public static TypesPack KindOf(ConfigSongPackItem pack) =>
        VipSubcriptionCtrl.CanUnlockPack ? TypesPack.VIP
        : PlayerDataService.Instance.IsBoughtPack(pack.id) || (pack.TypeP == TypesPack.VIP && PlayerDataService.Instance.GetVipPass())
            ? TypesPack.FREE
        : pack.TypeP;

    public void Show(ConfigSongPackItem pack, TypesPack kind, string diamondPrefix = "x")
    {
        Kind = kind;
        if (kind == TypesPack.CASH) btnIap.SellPack(pack.priceIAP);
        diamonds.Text = diamondPrefix + pack.priceDiamond;
        vip.Key = VipSubcriptionCtrl.CanUnlockPack ? "596" : "802";
        states.Set(kind switch { TypesPack.DIAMOND or TypesPack.NONE => 0, TypesPack.CASH => 1, TypesPack.VIP => 2, _ => 3 });
        noCharge.IfAlive()?.Active = kind == TypesPack.CASH;
    }

    [Bindable]
    public void OnClick() => Clicked.Raise();
}
