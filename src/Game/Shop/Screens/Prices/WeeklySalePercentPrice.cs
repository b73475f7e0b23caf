using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the percent that a sale package saves.</summary>
public class WeeklySalePercentPrice : Component
{
    public StorePackage packOld = StorePackage.none;
    public StorePackage packNew = StorePackage.none;
    public UiText? lbPercent;

    public override void OnEnable() => SetTextValue();

    public void SetTextValue()
    {
        if (lbPercent.Alive()) lbPercent.Text = IAPManager.Instance.GetPercentWeeklySale(packOld, packNew);
    }

    /// <summary>Takes the label of its own node and the sale twin of <see cref="packOld"/>.</summary>
    public void AddAuto()
    {
        if (!lbPercent.Alive()) lbPercent = Node.Get<UiText>();
        packNew = packOld.SaleTwin();
    }
}

/// <summary>A percent label whose packages change.</summary>
public sealed class WeeklySalePercentPriceUGUI : WeeklySalePercentPrice
{
    public void ReFeshUI(StorePackage _packold, StorePackage _packNew)
    {
        (packOld, packNew) = (_packold, _packNew);
        SetTextValue();
    }
}
