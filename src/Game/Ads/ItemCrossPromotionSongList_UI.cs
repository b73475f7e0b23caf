namespace Starlume;

/// <summary>Stub of the cross promotion's list item: there is nothing to promote.</summary>
public static class ItemCrossPromotionSongList_UI
{
    public static bool RanCross() => false;
}
