/*
 * Offers one option per sort criterion and stores the one the player taps. OnSet calls RenderUI,
 * which copies the template where an option is missing and gives each option a fresh view model. A
 * tap runs the callback from CreateViewModel, which sets the manager's current criterion and
 * closes the popup.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Lets the player choose what the player boards are sorted by.</summary>
public sealed class LeaderboardSortSelectionPopup : StateView
{
    /// <summary>The inactive option that is copied for each criterion.</summary>
    public LeaderboardSortSelectionItem option = null!;

    private readonly List<LeaderboardSortSelectionItem> _items = [];

    public static LeaderboardSortCriteria[] GetAvailableSortCriteria() => Enum.GetValues<LeaderboardSortCriteria>();

    public override void OnSet(object? data) => RenderUI();

    public void RenderUI()
    {
        foreach (var (index, criteria) in GetAvailableSortCriteria().Index())
        {
            // Options are added in index order and kept, so the first call makes four copies and a
            // later one only refills them.
            if (index == _items.Count) _items.Add(option.Node.Copy(option.Node.Parent).Need<LeaderboardSortSelectionItem>());
            _items[index].Node.Name = criteria.ToString();
            _items[index].Node.Active = true;
            _items[index].ViewModel = CreateViewModel(criteria);
        }
    }

    public LeaderboardSortSelectionItemViewModel CreateViewModel(LeaderboardSortCriteria criteria)
    {
        var (manager, look) = (LeaderboardSortSelectionManager.Instance, SortCriterion.Of(criteria));
        return new(look, look.Label, criteria == manager.CurrentSortCriteria, () =>
        {
            // The setter saves the choice and raises OnSortCriteriaChanged, also for an unchanged
            // criterion, before the popup closes.
            manager.CurrentSortCriteria = criteria;
            Close();
        });
    }
}

/// <param name="Text">A text key.</param>
public readonly record struct LeaderboardSortSelectionItemViewModel(SortCriterion Icon, string Text, bool IsSelected, Action? OnSelect);

/// <summary>One option of the sort popup.</summary>
public sealed class LeaderboardSortSelectionItem : Component
{
    public UiImage icon = null!;
    public UiText label = null!;
    public Node selected = null!;

    public LeaderboardSortSelectionItemViewModel ViewModel
    {
        get;
        set
        {
            field = value;
            RenderUI();
        }
    }

    public void RenderUI()
    {
        ViewModel.Icon.ShowOn(icon);
        label.SetKey(ViewModel.Text);
        selected.Active = ViewModel.IsSelected;
    }

    [Bindable]
    public void OnSelect()
    {
        // Marked directly, because IsSelected was worked out at the last RenderUI and a tap does
        // not recompute it.
        selected.Active = true;
        ViewModel.OnSelect?.Invoke();
    }
}
