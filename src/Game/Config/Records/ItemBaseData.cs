namespace Starlume;

/// <summary>One item of a pack: its kind, and an amount, a pack id or hours.</summary>
public class ItemBaseData(string itemType)
{
    public string ItemType = itemType;
    public int Value;
    public bool Consumable;
}

public class ItemSongData(string itemType) : ItemBaseData(itemType)
{
    public List<string> SongList = [];
}

public sealed class ItemSongPackData(string itemType) : ItemSongData(itemType);
