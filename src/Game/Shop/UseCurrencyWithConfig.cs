using Starlume.Engine;

namespace Starlume;

/// <summary>Whether the player's game has coins and diamonds. As a component it hides their widgets when it has not.</summary>
public sealed class UseCurrencyWithConfig : Component
{
    private const int Unread = -2;

    public bool refreshOnStart = true;
    public List<Node> targets = [];

    /// <summary>The player's option of the test that removes the currencies.</summary>
    public static int option { get; private set; } = Unread;

    public static bool IsRemoveCurrency
    {
        get
        {
            if (option == Unread) option = AbtestController.Instance.GetOptionAb(ABName.AB_REMOVE_ALL_CURRENCY);
            return option >= 0 || ConfigManager.Instance.configsFrb.defaultConfig.removeAllCurrency;
        }
    }

    public override void OnStart()
    {
        if (refreshOnStart) Refresh();
    }

    /// <summary>Only ever hides: a target may be hidden for another reason.</summary>
    public void Refresh()
    {
        option = Unread;
        if (IsRemoveCurrency) SetActiveAllTargets(false);
    }

    public void SetActiveAllTargets(bool active)
    {
        foreach (var target in targets)
        {
            if (target.Alive()) target.Active = active;
        }
    }
}
