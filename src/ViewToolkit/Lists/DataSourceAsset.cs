using System.Numerics;
using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>The items of a <see cref="FastScrollRect"/>.</summary>
public interface IDataSource
{
    int GetItemCount();
    object? GetAt(int index);
    CellLayout GetCellLayout(int index);
}

/// <summary>The component on a cell's root. Cells are reused, so it must set everything that it shows.</summary>
public interface ICell
{
    void SetData(int dataIndex, object? data);
}

/// <summary>The size and the template of a kind of cell.</summary>
[AuthoredRecord]
public sealed class CellLayout
{
    public Vector2 size;

    /// <summary>An inactive node with an <see cref="ICell"/>, which is copied for each cell.</summary>
    public Node? template;

    /// <summary>Equal for layouts with the same size and template.</summary>
    public string Id => $"{(size.X.GetHashCode() ^ (size.Y.GetHashCode() << 2)) + RuntimeHelpers.GetHashCode(template)}";
}

/// <summary>Holds cell layouts. Override <see cref="GetCellLayout"/> to give items different ones.</summary>
public class DataCellProvider : Component
{
    public List<CellLayout> cells = [new()];

    public virtual CellLayout GetCellLayout(int index) => cells[0];
}

/// <summary>A data source that templates can name and fill with cell layouts. It also works without a node.</summary>
public abstract class DataSourceAsset : DataCellProvider, IDataSource
{
    public const string EVENT_DATA_CHANGED = "EVENT_DATA_CHANGED";

    public abstract int GetItemCount();
    public abstract object? GetAt(int index);
}

/// <summary>A data source over a list. Tell the view after changing <see cref="Data"/>.</summary>
public class DataSourceAssetT<T> : DataSourceAsset
{
    public List<T> Data { get; } = [];

    public override int GetItemCount() => Data.Count;
    public override object? GetAt(int index) => Data[index];
}

/// <summary>Source code patterns from which a tool can generate a cell and its data source. The list never reads them.</summary>
public sealed class FSRPatternScripts
{
    public const string AssetFilter = "t:FSRPatternScripts";

    public string cellScript = "";
    public string listAssetScript = "";
}
