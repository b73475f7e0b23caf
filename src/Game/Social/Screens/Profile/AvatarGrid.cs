/*
 * Builds avatar cells over several frames and joins two grids into one numbered set with a single
 * selection. Each grid runs a routine that replaces its cells and raises OnRenderUICompleted when
 * the last one is made. The group waits until both grids are complete, then gives ids and unlock
 * types to the cells, listens to their clicks and selects the player's current avatar. Every
 * selection ends in OnItemSelected, from which listeners learn the chosen cell.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>One set of avatar cells, four to a row. They are built over several frames.</summary>
public sealed class AvatarGrid : Component
{
    private const int Columns = 4;
    private const int CellsPerFrame = 10;

    public int _count;
    public UiGrid grid = null!;
    public Template cell = null!;

    private readonly List<AvatarSelectItem> _items = [];
    private int _builtCount = -1;

    public IReadOnlyList<AvatarSelectItem> Items => _items;
    public bool IsRenderUICompleted { get; private set; }
    public Signal OnRenderUICompleted { get; } = new();

    public override void OnStart() => Initialize();

    /// <summary>The width is final only after the first layout.</summary>
    public override void OnRectChange() => grid.Cell = new Vector2((Node.Rect!.Width - (Columns - 1) * grid.Spacing.X) / Columns);

    /// <summary>
    /// Can be called again after _count has changed; an equal count starts no build. _builtCount
    /// begins at -1, so even a count of zero runs once and reports completion.
    /// </summary>
    public void Initialize()
    {
        OnRectChange();
        if (_count != _builtCount) StartRoutine(Build());
    }

    private IEnumerator Build()
    {
        // Recorded at the start, so an Initialize call in the middle of the build starts no second
        // routine for the same count.
        _builtCount = _count;
        IsRenderUICompleted = false;
        foreach (var item in _items) item.Node.Destroy();
        _items.Clear();
        for (var i = 0; i < _count; i++)
        {
            _items.Add(cell.Build(grid.Node).Need<AvatarSelectItem>());
            // Pauses after cells 0, 10, 20 and so on: 12 cells are made as 1, then 10, then 1.
            if (i % CellsPerFrame == 0) yield return null;
        }

        IsRenderUICompleted = true;
        OnRenderUICompleted.Raise();
    }
}

/// <summary>Numbers the cells of the free and the special set, and keeps one of them selected.</summary>
public sealed class AvatarSelectGroup : Component
{
    public AvatarGrid _basicSet = null!;
    public AvatarGrid _specialSet = null!;

    private readonly List<AvatarSelectItem> _items = [];

    public AvatarSelectItem? SelectedItem { get; private set; }
    public Signal<AvatarSelectItem> OnItemSelected { get; } = new();

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public override void OnEnable()
    {
        Listen(_basicSet.OnRenderUICompleted, Assemble);
        Listen(_specialSet.OnRenderUICompleted, Assemble);
        // Both grids may have finished before this was enabled, and their signals would then have
        // been missed.
        Assemble();
    }

    public void CheckAndSelectAvatar()
    {
        // An id that no cell carries falls back to the first cell.
        if (_items.Count > 0) SelectAvatar(_items.Find(item => item.AvatarId == Profile.avatarId).IfAlive() ?? _items[0]);
    }

    public void SelectAvatar(AvatarSelectItem item)
    {
        SelectedItem.IfAlive()?.IsSelected = false;
        item.IsSelected = true;
        SelectedItem = item;
        OnItemSelected.Raise(item);
    }

    private void Assemble()
    {
        if (!_basicSet.IsRenderUICompleted || !_specialSet.IsRenderUICompleted) return;
        _items.Clear();
        foreach (var item in _basicSet.Items) Add(item, UnlockType.Free);
        foreach (var item in _specialSet.Items) Add(item, UnlockType.RewardedAd);
        CheckAndSelectAvatar();
        if (SelectedItem is { } chosen) UiFocus.Select(chosen.Node);
    }

    private void Add(AvatarSelectItem item, UnlockType kind)
    {
        _items.Add(item);
        // The count is read after the add, so ids start at 1 and run on through both sets: after 8
        // basic cells the first special one is avatar_9. The profile stores these ids, so a change
        // to the size of the basic set shifts the special ones.
        item.AvatarId = "avatar_" + _items.Count;
        item.Node.Name = item.AvatarId;
        // The id has to be set by now, because the setter stores the type under it.
        item.UnlockType = Profile.unlockedAvatars.ContainsKey(item.AvatarId) ? UnlockType.Free : kind;
        Listen<AvatarSelectItem>(item.OnClick, SelectAvatar);
    }
}
