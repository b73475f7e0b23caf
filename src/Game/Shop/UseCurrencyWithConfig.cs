namespace Starlume;

/// <summary>Whether the player's game has coins and diamonds.</summary>
public static class UseCurrencyWithConfig
{
    private static int? _option;

    public static bool IsRemoveCurrency =>
        (_option ??= AbtestController.Instance.GetOptionAb(ABName.AB_REMOVE_ALL_CURRENCY)) >= 0
        || ConfigManager.Instance.configsFrb is { defaultConfig.removeAllCurrency: true };
}
