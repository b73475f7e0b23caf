using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a mission or a daily quest with its progress. Its states put a button or a mark at the end.</summary>
public sealed class QuestRow : Component
{
    public UiImage emblem = null!;
    public UiText text = null!;
    public UiText numbers = null!;
    public UiImage fill = null!;
    public UiStates states = null!;
    public UiText level = null!;

    /// <summary>A daily quest's own rewards.</summary>
    public Node rewards = null!;
    public UiNumber diamonds = null!;
    public UiText experience = null!;

    private Action? _onClick;

    public void Show(QuestGoal goal, QuestRowState state, Action? onClick = null)
    {
        emblem.Sprite = BuiltIn.Need<Sprite>("emblems/" + goal.Emblem);
        text.SetKey(goal.Key, goal.Argument);
        numbers.Text = goal.Target > 0 ? $"{goal.Progress:N0} / {goal.Target:N0}" : "";
        fill.FillAmount = goal.IsDone ? 1 : (float)goal.Progress / Math.Max(1, goal.Target);
        states.Set((int)state, animated: false);
        _onClick = onClick;
    }

    [Bindable]
    public void OnClick() => _onClick?.Invoke();
}

/// <summary>What stands at the end of a <see cref="QuestRow"/>, in the order of its template's states.</summary>
public enum QuestRowState { Plain, Go, Claim, Done, Locked }

internal static class QuestLists
{
    /// <summary>Shows one copy of the first child for each item. The copies are reused, so a button keeps the keyboard's focus.</summary>
    public static void Fill<T>(this Node parent, IReadOnlyList<T> items, Action<Node, T> show)
    {
        while (parent.Children.Count < items.Count) parent.Children[0].Copy(parent);
        for (var i = 0; i < parent.Children.Count; i++)
        {
            parent.Children[i].Active = i < items.Count;
            if (i < items.Count) show(parent.Children[i], items[i]);
        }
    }
}
