namespace Starlume;

/// <summary>Experience as an item.</summary>
public class ItemExpData(string itemType) : ItemBaseData(itemType)
{
    /// <summary>Given as it is, never doubled.</summary>
    public bool NeedForce;
    public bool IsX2;

    /// <summary>The levels reached with it.</summary>
    public List<int> result = [];
}
