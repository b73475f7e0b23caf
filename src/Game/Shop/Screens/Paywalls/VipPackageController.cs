using Starlume.Engine;

namespace Starlume;

/// <summary>The choice among the paywall's plans. Each showing of the list starts on the default plan.</summary>
public sealed class VipPackageController : Component
{
    public VipSubcriptionPopUp vipPopup = null!;
    public VipScreenSubscription defaultVipPackage = null!;
    public List<VipScreenSubscription> rows = [];

    /// <summary>The selector of the list that was shown last.</summary>
    public static VipPackageController Instance { get; private set; } = null!;

    public VipScreenSubscription? currentVipPackage { get; private set; }

    public override void OnEnable()
    {
        Instance = this;
        UpdateSelectedPackage(defaultVipPackage);
    }

    public override void OnDisable()
    {
        if (World.IsRunning && vipPopup.Node.ActiveInHierarchy) UpdateSelectedPackage(defaultVipPackage);
    }

    /// <summary>Makes the row of this plan the default.</summary>
    public void Prefer(StorePackage plan) => defaultVipPackage =
        rows.Find(row => StorePackages.PlanOf(row.GetSelectedPackageType().ToString()) == StorePackages.PlanOf(plan.ToString()))
            ?? defaultVipPackage;

    public void UpdateSelectedPackage(VipScreenSubscription row)
    {
        currentVipPackage.IfAlive()?.DeselectPackage();
        currentVipPackage = row;
        row.SelectPackage();
        VipSubcriptionPopUp.currentPackageSubscription = row.GetSelectedPackageType();
    }
}
