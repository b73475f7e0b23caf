using System.Globalization;
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume;

/// <summary>Prices that are derived from a price text and keep its currency sign.</summary>
public static partial class PriceText
{
    private const float WeeksInMonth = 4.285714f;
    private const float WeeksInYear = 52.142857f;

    /// <summary>Multiplies the amount in a price; a text without one stays as it is.</summary>
    public static string Scale(string price, float factor, string format)
    {
        price = price.Replace(',', '.');
        var amount = Amount().Match(price).Value;
        return float.TryParse(amount, CultureInfo.InvariantCulture, out var value)
            ? price.Replace(amount, (value * factor).ToString(format, CultureInfo.InvariantCulture))
            : price;
    }

    /// <summary>What a week of a plan costs.</summary>
    public static string PerWeek(StorePackage plan)
    {
        var weeks = StorePackages.PlanOf(plan.ToString()) switch
        {
            VIPSUBCRIPTION_TYPE.MONTH or VIPSUBCRIPTION_TYPE.MONTH_KID_MODE => WeeksInMonth,
            VIPSUBCRIPTION_TYPE.YEAR => WeeksInYear,
            _ => 1,
        };
        return Scale(IAPManager.Instance.GetCurrentPriceItem(plan), 1 / weeks, "#,0.##");
    }

    public static void SetStruck(this UiText label, string price) => label.SetMarkup("<s>{0}</s>", price);

    [GeneratedRegex(BtnIapUGUI.priceNumberRegex)]
    private static partial Regex Amount();
}
