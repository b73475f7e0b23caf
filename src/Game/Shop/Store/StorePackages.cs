namespace Starlume;

/// <summary>The plans of membership; the values are those of their <see cref="StorePackage"/>.</summary>
public enum VIPSUBCRIPTION_TYPE { NONE = 0, WEEK = 35, MONTH = 36, YEAR = 37, MONTH_KID_MODE = 69 }

/// <summary>Names of the packages that have no <see cref="StorePackage"/> value.</summary>
public static class StorePackageString
{
    public const string REMOVE_ADS = "nopopupads";
    public const string FREE_REVIVE = "freerevive";
    public const string PLAYALLSONGS = "playallsongs";
    public const string VIP_WEEKLY = "weekbundle:weeklybundle";
    public const string VIP_MONTHLY = "monthbundle2:monthlysubscription";
    public const string REMOVE_ADS_DISCOUNT = "day0_remove_ads_dec2023";
}

/// <summary>What the name of a package says about it.</summary>
public static class StorePackages
{
    public static StorePackage ToEnum(string name, StorePackage fallback = StorePackage.none) => AbTestModel.ToEnum(name, fallback);

    /// <summary>The package that is sold in its place during a sale; <see cref="StorePackage.none"/> if there is none.</summary>
    public static StorePackage SaleTwin(this StorePackage package) => ToEnum($"{package}_{IAPManager.SALE}");

    /// <summary>The regular package of a sale package; <see cref="StorePackage.none"/> if there is none.</summary>
    public static StorePackage WithoutSale(this StorePackage package) => ToEnum(IAPManager.tranlateionPacsafe(package.ToString()));

    /// <summary>The weekend sale is open and lists this sale package.</summary>
    public static bool IsOnSale(this StorePackage salePackage) =>
        GlobalService.Instance.CheckOpenSaleIap() && ConfigManager.Instance.configsFrb.CheckSalePack(salePackage.ToString());

    /// <summary>The plan that a package name or a product id stands for.</summary>
    public static VIPSUBCRIPTION_TYPE PlanOf(string id) =>
        id.Contains("kidmode") ? VIPSUBCRIPTION_TYPE.MONTH_KID_MODE
        : id.Contains("week") ? VIPSUBCRIPTION_TYPE.WEEK
        : id.Contains("month") ? VIPSUBCRIPTION_TYPE.MONTH
        : id.Contains("year") ? VIPSUBCRIPTION_TYPE.YEAR
        : VIPSUBCRIPTION_TYPE.NONE;
}
