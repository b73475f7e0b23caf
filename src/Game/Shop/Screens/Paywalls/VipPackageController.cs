using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the paywall's choice of plans.</summary>
public sealed class VipPackageController : Component
{
    public static VipPackageController Instance { get; private set; } = null!;

    public override void OnEnable() => Instance = this;

    public void UpdateSelectedPackage(VipScreenSubscription row) => row.SelectPackage();
}
