/*
 * Shows the artists as tappable items and tells how many are picked. On enable, SingerList fills
 * its existing items from the data asset, then passes their signals on through its own; IntroPopup
 * listens there and reads the count to unlock its page.
 */
using Starlume.Engine;

namespace Starlume;

[AuthoredRecord]
public sealed class SingerItemData
{
    public string name = "";
    public Sprite? avatar;
}

/// <summary>The artists that the intro offers.</summary>
[AuthoredRecord]
public sealed class SingerItemDataAsset
{
    public List<SingerItemData> Value = [];
}

/// <summary>An artist that can be picked.</summary>
public sealed class SingerItem : Component
{
    public UiImage singerImage = null!;
    public UiText singerName = null!;
    public UiStates itemVS = null!;

    public Signal<SingerItem> OnItemSelected { get; } = new();
    public SingerItemData? itemData { get; private set; }
    /// <summary>
    /// The visual state is the only record of a pick, so setting itemVS elsewhere changes the count
    /// too.
    /// </summary>
    public bool IsPicked => itemVS.Index == 1;

    public void Init(SingerItemData data)
    {
        itemData = data;
        singerImage.Sprite = data.avatar;
        singerName.Text = data.name;
        itemVS.Set(0);
    }

    [Bindable]
    public void OnItemClicked()
    {
        // Toggled before the signal is raised, since IntroPopup counts the picks while handling
        // it.
        itemVS.Set(IsPicked ? 0 : 1);
        if (IsPicked) AnalyticsHelper.LogNormalAnalytic("Intro04_singerpick", "singername", singerName.Text);
        OnItemSelected.Raise(this);
    }
}

/// <summary>The intro's choice of artists. Picks are reported as events and not stored.</summary>
public sealed class SingerList : Component
{
    public SingerItemDataAsset dataAsset = new();
    public List<SingerItem> items = [];

    public Signal<SingerItem> OnItemSelected { get; } = new();
    public int NumberOfPickedItem => items.Count(static item => item.IsPicked);

    public override void OnEnable()
    {
        Refresh();
        foreach (var item in items) Listen(item.OnItemSelected, OnItemSelected.Raise);
    }

    public void Refresh()
    {
        // Zip ends with the shorter list: with 6 items and 4 artists, the last 2 items are left
        // untouched. Init also clears the pick of each item it reaches.
        foreach (var (item, data) in items.Zip(dataAsset.Value)) item.Init(data);
    }
}
