using Starlume.Engine;

namespace Starlume;

/// <summary>Whether the player's game has coins and diamonds. As a component it hides their widgets when it has not.</summary>
public sealed class UseCurrencyWithConfig : Component
{
    private static int? _option;

    public List<Node> targets = [];

    public static bool IsRemoveCurrency =>
        (_option ??= AbtestController.Instance.GetOptionAb(ABName.AB_REMOVE_ALL_CURRENCY)) >= 0
        || ConfigManager.Instance.configsFrb is { defaultConfig.removeAllCurrency: true };

    public void Refresh()
    {
        foreach (var target in targets) target.Active = !IsRemoveCurrency;
    }
}
