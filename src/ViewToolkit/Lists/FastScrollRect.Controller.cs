/*
 * Lays out the items of a list and shows them with a limited number of reused cells. Build
 * measures the items, groups them by layout and sizes the content; FinishBuild creates the cells
 * in a later frame and calls Bind. Bind finds the items in view by binary search and gives each
 * one a cell from the pool of its group. While _layoutFrame is set, the pools do not match the
 * previews, so Bind does nothing. Positions are kept as distances from the start of the list and
 * get their sign and pivot offset only in Place.
 */
using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

public sealed partial class FastScrollRect
{
    /// <summary>Where an item stands, as a distance along the axis, and its rank among the items of its layout.</summary>
    private readonly record struct CellPreview(float Position, int GroupIndex, Group Group);

    /// <summary>One created cell and the item that it shows.</summary>
    private sealed record WrapperItem(UiRect Rect, ICell Cell)
    {
        /// <summary>
        /// Starts at -1, which matches no item, so the first Show does not take the cell for up to
        /// date.
        /// </summary>
        public int DataIndex { get; set; } = -1;
    }

    /// <summary>The items that share a layout, and their cells.</summary>
    private sealed record Group(CellLayout Layout)
    {
        /// <summary>
        /// Data indices in ascending order; CellPreview.GroupIndex is a position in this list.
        /// </summary>
        public List<int> Items { get; } = [];
        public List<WrapperItem> Pool { get; } = [];
    }

    /// <summary>The layout and the cells of one initialisation.</summary>
    private sealed class Controller(FastScrollRect list)
    {
        /// <summary>
        /// The settings here are copied once, so a later change of orientation, direction, spacing
        /// or alignment takes effect only with a new controller.
        /// </summary>
        private readonly int _axis = (int)list.Orientation;
        private readonly int _direction = (int)list.Direction;
        private readonly float _spacing = list.Spacing;
        private readonly bool _stretches = list._childrenAligment == Stretch;
        private readonly Vector2 _anchor = AnchorOf(list);
        private readonly UiRect _view = list.Node.MakeRect();
        private readonly UiRect _content = list.Scroll.Content.MakeRect();
        private readonly float _firstMargin = list.first.IfAlive()?.Rect?.Size[(int)list.Orientation] ?? 0;
        private readonly float _lastMargin = list.last.IfAlive()?.Rect?.Size[(int)list.Orientation] ?? 0;
        private readonly List<CellPreview> _dataPreviews = [];
        private readonly List<Group> _groups = [];
        /// <summary>
        /// Kept apart from the pools because Build drops the groups while their nodes live on until
        /// FinishBuild destroys them.
        /// </summary>
        private readonly List<Node> _cells = [];
        private IDataSource? _source;
        /// <summary>
        /// The items bound last; End is exclusive.
        /// </summary>
        private (int First, int End) _bound;

        /// <summary>The frame in which the content was laid out, while its cells are still to be created.</summary>
        private int? _layoutFrame;

        private int Across => 1 - _axis;

        public void Build(IDataSource source)
        {
            _source = source;
            _dataPreviews.Clear();
            _groups.Clear();
            list.Scroll.Stop();

            // Keyed by what an id is made of, since ids are hashes and may collide.
            var groups = new Dictionary<(Vector2, Node?), Group>();
            // With a first margin of 20, spacing 5 and items of 100 and 50, the items stand at 25
            // and 130 and the length is 180. A last margin of 30 makes it 180 + 5 + 30 = 215.
            var distance = _firstMargin > 0 ? _firstMargin + _spacing : 0;
            var length = _firstMargin;
            for (int i = 0, count = source.GetItemCount(); i < count; i++)
            {
                var layout = (list.DataSource.IfAlive() ?? source).GetCellLayout(i);
                // FinishBuild divides by this length, so zero must not get through.
                if (layout.size[_axis] <= 0 || !layout.template.Alive())
                    throw new InvalidOperationException($"The cell layout of item {i} of {list} needs a template and a length above 0.");
                if (!groups.TryGetValue((layout.size, layout.template), out var group))
                {
                    group = new Group(layout);
                    groups[(layout.size, layout.template)] = group;
                    _groups.Add(group);
                }

                _dataPreviews.Add(new CellPreview(distance, group.Items.Count, group));
                group.Items.Add(i);
                length = distance + layout.size[_axis];
                distance = length + _spacing;
            }

            if (_lastMargin > 0) length += _spacing + _lastMargin;
            LayOutContent(length);
            _layoutFrame = Clock.Frame;
        }

        public void Rebuild()
        {
            if (_source != null) Build(_source);
        }

        /// <summary>Creates the cells in the frame after the layout, when the view has its final size.</summary>
        public void FinishBuild()
        {
            if (_layoutFrame is not { } frame || frame == Clock.Frame) return;
            _layoutFrame = null;
            DestroyCells();
            foreach (var group in _groups)
            {
                // One more than fits, because a scrolled view cuts cells at both ends: a view of
                // 300 with cells of 100 and no spacing touches four cells when it starts at 50. It
                // also gives every group at least one cell, which the modulo in Bind relies on.
                var visible = (int)MathF.Ceiling(Math.Max(0, _view.Size[_axis]) / group.Layout.size[_axis]) + 1;
                foreach (var index in group.Items.Take(visible + Math.Max(0, list.Redundancy))) CreateCell(group, index);
            }

            // No real range starts below 0, so this forces the next Bind to run.
            _bound = (-1, -1);
            Bind();
        }

        /// <summary>
        /// Also cancels a pending FinishBuild and leaves Rebuild without a source, so the list
        /// stays empty until the next Build.
        /// </summary>
        public void Clear()
        {
            _source = null;
            _layoutFrame = null;
            _dataPreviews.Clear();
            _groups.Clear();
            DestroyCells();
            LayOutContent(_firstMargin + _lastMargin);
        }

        /// <summary>
        /// The index must belong to a laid out item. Only the content moves; cells follow at the
        /// next Bind.
        /// </summary>
        public void GotoCell(int dataIndex)
        {
            list.Scroll.Stop();
            _content.AnchoredPosition = Vector(_dataPreviews[dataIndex].Position * -_direction, _content.AnchoredPosition[Across]);
        }

        /// <summary>Gives the items in view their cells. Cells out of view stay where they are until they are needed.</summary>
        public void Bind()
        {
            if (_layoutFrame != null) return;
            var length = _content.Size[_axis];
            // A content shorter than the view is all in view, at whichever end the scroll view keeps it.
            var start = length <= _view.Size[_axis] ? 0 : _content.AnchoredPosition[_axis] * -_direction;
            var end = start + _view.Size[_axis];
            if (list.first.Alive()) list.first.Active = start <= _firstMargin && end >= 0;
            if (list.last.Alive()) list.last.Active = start <= length && end >= length - _lastMargin;

            // The first item is the last one that starts at or before the view, as it may reach
            // into it. With positions 0, 110 and 220 and a view from 110 to 220, the range is 1 to
            // 2, so only item 1 is bound.
            var range = (Math.Max(CountBefore(start, inclusive: true) - 1, 0), CountBefore(end, inclusive: false));
            if (range == _bound) return;
            _bound = range;
            // A cell may reload the list from SetData.
            for (var i = _bound.First; i < _bound.End && _layoutFrame == null && i < _dataPreviews.Count; i++)
            {
                var preview = _dataPreviews[i];
                var pool = preview.Group.Pool;
                // Neighbouring ranks get different cells as long as no more are in view than the
                // pool holds. With four cells, rank 5 takes over cell 1, which rank 1 used before.
                Show(pool[preview.GroupIndex % pool.Count], i);
            }
        }

        private static Vector2 AnchorOf(FastScrollRect list)
        {
            var along = list.Direction == DirectionType.Forward ? 0 : 1;
            var across = list._childrenAligment switch { Left => 0, Right => 1, _ => 0.5f };
            // The vertical axis points up, so in a horizontal list Left, which is 0, must become 1
            // to mean the top.
            return list.IsVertical ? new Vector2(across, along) : new Vector2(along, 1 - across);
        }

        private Vector2 Vector(float along, float across) => _axis == Horizontal ? new(along, across) : new(across, along);

        /// <summary>
        /// A binary search that needs ascending positions; returns how many items start before the
        /// distance, or also at it when inclusive.
        /// </summary>
        private int CountBefore(float distance, bool inclusive)
        {
            var low = 0;
            for (var high = _dataPreviews.Count; low < high;)
            {
                var middle = (low + high) / 2;
                var position = _dataPreviews[middle].Position;
                if (position < distance || (inclusive && position == distance)) low = middle + 1;
                else high = middle;
            }

            return low;
        }

        /// <summary>
        /// Puts the content back at its origin, so each Build or Clear returns the list to its
        /// start.
        /// </summary>
        private void LayOutContent(float length)
        {
            Anchor(_content, stretch: true);
            _content.Pivot = _anchor;
            _content.SizeDelta = Vector(length, _stretches ? 0 : _view.Size[Across]);
            _content.AnchoredPosition = Vector2.Zero;
            PlaceEnd(list.first, 0);
            PlaceEnd(list.last, length - _lastMargin);
        }

        private void PlaceEnd(Node? node, float distance)
        {
            if (!node.Alive()) return;
            // Read before the node is moved and anchored anew, since both can change its size.
            var size = node.MakeRect().Size;
            node.SetParent(_content.Node);
            Fit(node.MakeRect(), size);
            Place(node.MakeRect(), distance);
        }

        private void CreateCell(Group group, int index)
        {
            var node = group.Layout.template!.Copy(_content.Node, copy =>
            {
                copy.Name = $"Cell {index}";
                copy.Active = true;
                Fit(copy.MakeRect(), group.Layout.size);
            });
            _cells.Add(node);
            group.Pool.Add(new WrapperItem(node.MakeRect(), node.Need<ICell>()));
            Show(group.Pool[^1], index);
        }

        private void Show(WrapperItem item, int index)
        {
            // The source may have shrunk since the layout; the screen reloads the list afterwards.
            if (item.DataIndex == index || index >= Math.Min(_dataPreviews.Count, _source?.GetItemCount() ?? 0)) return;
            // Set before SetData, so that a nested call for the same item returns early. A cell
            // that already shows an index is not given its data again, so changed data needs a
            // rebuild to show at once.
            item.DataIndex = index;
            Place(item.Rect, _dataPreviews[index].Position);
            item.Cell.SetData(index, _source!.GetAt(index));
        }

        private void Anchor(UiRect rect, bool stretch)
        {
            rect.AnchorMin = stretch ? Vector(_anchor[_axis], 0) : _anchor;
            rect.AnchorMax = stretch ? Vector(_anchor[_axis], 1) : _anchor;
        }

        private void Fit(UiRect rect, Vector2 size)
        {
            Anchor(rect, _stretches);
            // Across the axis, a stretched rectangle takes its size from its anchors, so 0 means
            // exactly as wide as the content.
            rect.SizeDelta = _stretches ? Vector(size[_axis], 0) : size;
        }

        /// <summary>
        /// Moves from the near edge to the pivot. Distance 110, length 100 and pivot 0.5 give 160
        /// with anchor 0 and direction 1, and -160 with anchor 1 and direction -1.
        /// </summary>
        private void Place(UiRect rect, float distance) =>
            rect.AnchoredPosition = Vector(distance * _direction + (rect.Pivot[_axis] - _anchor[_axis]) * rect.Size[_axis], 0);

        private void DestroyCells()
        {
            foreach (var cell in _cells) cell.Destroy();
            _cells.Clear();
        }
    }
}
