/*
 * Fills a column with one item per promotion when the popup is set, and adds up the heights of the
 * accepted ones to size the list or show the empty notice instead.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Lists all promotions, the clicked ones too.</summary>
public sealed class CrossPromotionPopup : StateView
{
    private const float MostHeight = 720;

    /// <summary>Inactive; copied once <see cref="arrayItem"/> is used up.</summary>
    public ItemCrossPromotion itemCross = null!;

    public Node content = null!;
    public List<ItemCrossPromotion> arrayItem = [];
    public Node scroll = null!;
    public Node empty = null!;
    public Node note = null!;

    public override void OnSet(object? data)
    {
        var height = 0f;
        foreach (var (index, entry) in CrossPromotionsManager.GetAllData().Index())
        {
            // With 3 items at hand, the fourth entry gets a copy of itemCross under content.
            var item = arrayItem.ElementAtOrDefault(index) ?? itemCross.Node.Copy(content).Need<ItemCrossPromotion>();
            // Init refuses an entry with too few fields; its item is hidden and adds no height.
            item.Node.Active = item.Init(entry);
            if (item.Node.Active) height += item._size + content.Need<UiColumn>().Spacing;
        }

        scroll.Rect!.Height = Math.Min(height, MostHeight);
        scroll.Active = height > 0;
        note.Active = height > 0;
        empty.Active = height == 0;
        LogV2.Log("CrossPromotionPopup start");
    }

    [Bindable]
    public void OnClickClose() => Close();
}
