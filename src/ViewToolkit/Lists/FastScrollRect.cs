using Starlume.Engine;

namespace Zelltone.Tindra;

public enum OrientationType { Horizontal, Vertical }

/// <summary>Along the axis: forward is to the right, or upwards.</summary>
public enum DirectionType { Forward = 1, Backward = -1 }

/// <summary>Where the cells of a vertical list stand.</summary>
public enum VerticalAlignmentType { Stretch, Left, Center, Right }

/// <summary>Where the cells of a horizontal list stand.</summary>
public enum HorizontalAlignmentType { Stretch, Top, Center, Bottom }

/// <summary>
/// A list of any length, shown with a fixed number of cells for each cell layout. It scrolls by the <see cref="UiScroll"/> on its
/// node, which is added if missing.
/// </summary>
public sealed partial class FastScrollRect : Component
{
    public const int Stretch = 0, Top = 1, Center = 2, Bottom = 3, Left = 1, Right = 3;
    public const int Horizontal = 0, Vertical = 1;
    public const int Forward = 1, Backward = -1;

    public DataSourceAsset? DataSource;

    /// <summary>Optional header and footer, used in place.</summary>
    public Node? first, last;

    /// <summary>Built once, for a header or footer that has no node.</summary>
    public Template? firstTemplate, lastTemplate;

    public float Spacing;
    public bool SelfInitialize = true;
    public OrientationType Orientation = OrientationType.Vertical;
    public DirectionType VerticalDirection = DirectionType.Backward;
    public DirectionType HorizontalDirection = DirectionType.Forward;
    public VerticalAlignmentType VerticalAlignment;
    public HorizontalAlignmentType HorizontalAlignment;

    /// <summary>Extra cells for each layout.</summary>
    [DynamicRange(0, 10)] public int Redundancy;

    private Controller? _fastSystem;
    private float _biggestRange;

    public UiScroll Scroll => Node.GetOrAdd<UiScroll>();

    /// <summary>The direction of the current orientation.</summary>
    public DirectionType Direction
    {
        get => IsVertical ? VerticalDirection : HorizontalDirection;
        set => (IsVertical ? ref VerticalDirection : ref HorizontalDirection) = value;
    }

    public int _childrenAligment => IsVertical ? (int)VerticalAlignment : (int)HorizontalAlignment;

    private bool IsVertical => Orientation == OrientationType.Vertical;
    private float ViewLength => Node.MakeRect().Size[(int)Orientation];

    public bool IsValid() => DataSource.Alive() && DataSource.GetItemCount() != 0;

    /// <summary>Builds the list, unless the source is missing or empty. The cells follow one frame later.</summary>
    public void Initialize()
    {
        if (!IsValid()) return;
        _fastSystem?.Clear();
        if (!first.Alive()) first = firstTemplate?.Build(Node);
        if (!last.Alive()) last = lastTemplate?.Build(Node);
        _biggestRange = ViewLength;
        Scroll.Vertical = IsVertical;
        Scroll.Horizontal = !IsVertical;
        _fastSystem = new Controller(this);
        _fastSystem.Build(DataSource!);
    }

    public void ReloadData()
    {
        if (DataSource.Alive()) ReloadData(DataSource);
    }

    /// <summary>Shows other items from the start, in the cell layouts of <see cref="DataSource"/>. The list must have been built.</summary>
    public void ReloadData(IDataSource dataSource)
    {
        if (_fastSystem == null) return;
        // The cells are made for the present view.
        _biggestRange = ViewLength;
        _fastSystem.Build(dataSource);
    }

    /// <summary>Destroys all cells and builds the list again from the current settings.</summary>
    public void ReloadView()
    {
        _fastSystem?.Clear();
        if (SelfInitialize) Initialize();
    }

    /// <summary>Jumps so that the item stands at the start of the view.</summary>
    public void GotoCell(int dataIndex) =>
        (_fastSystem ?? throw new InvalidOperationException($"{this} has not been built.")).GotoCell(dataIndex);

    public void OnDataChange(DataSourceAsset asset) => EngineLog.Warning("Data changed! Please refresh the VIEW!");

    public override void OnCreate() => Listen(Scroll.Changed, () => _fastSystem?.Bind(), Until.Destroyed);

    public override void OnStart()
    {
        if (SelfInitialize && _fastSystem == null) Initialize();
    }

    public override void OnFrame() => _fastSystem?.FinishBuild();

    public override void OnRectChange()
    {
        if (_fastSystem == null || !IsValid() || ViewLength <= _biggestRange) return;
        _biggestRange = ViewLength;
        // ReloadView would leave a list that its screen initialises empty.
        if (SelfInitialize) ReloadView();
        else _fastSystem.Rebuild();
    }
}
