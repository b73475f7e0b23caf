/*
 * Keeps working components in four ordered lists, one for pending starts and three for frame
 * callbacks. Activation adds a component when it is enabled and removes it when it is disabled,
 * possibly from inside a callback of a running pass. Each list therefore gathers additions apart
 * and blanks removed entries, and Settle applies both before the next pass. A component gets no
 * frame callback until RunStarts has marked it as started.
 */
namespace Starlume.Engine;

/// <summary>The enabled components that have frame callbacks, in order. Changes during a pass take effect in the next one.</summary>
internal static class FrameLists
{
    private static readonly FrameList Starting = new();
    private static readonly FrameList Fixed = new();
    private static readonly FrameList Every = new();
    private static readonly FrameList Late = new();

    public static void Add(Component component)
    {
        var kind = ComponentKind.Of(component);
        // A component that is disabled and enabled again after its start is not queued for OnStart
        // a second time.
        if (!component.IsStarted) Starting.Add(component, kind.Order);
        if (kind.HasFixedStep) Fixed.Add(component, kind.Order);
        if (kind.HasFrame) Every.Add(component, kind.Order);
        if (kind.HasLateFrame) Late.Add(component, kind.Order);
    }

    public static void Remove(Component component)
    {
        var kind = ComponentKind.Of(component);
        if (!component.IsStarted) Starting.Remove(component);
        if (kind.HasFixedStep) Fixed.Remove(component);
        if (kind.HasFrame) Every.Remove(component);
        if (kind.HasLateFrame) Late.Remove(component);
    }

    public static void RunStarts()
    {
        // What a start wakes starts in the same frame, before anybody's frame callback.
        while (Starting.TakeFirst() is { } component)
        {
            // Set before OnStart, so that disabling or enabling the component in there leaves
            // Starting alone.
            component.IsStarted = true;
            component.Guard(static c => c.OnStart());
        }
    }

    public static void RunFixed() => Fixed.Run(static c => c.OnFixedStep());
    public static void RunFrames() => Every.Run(static c => c.OnFrame());
    public static void RunLate() => Late.Run(static c => c.OnLateFrame());

    private sealed class FrameList
    {
        private readonly List<(Component? Component, int Order)> _entries = [];
        private readonly List<(Component? Component, int Order)> _added = [];
        private bool _holes;

        public void Add(Component component, int order) => _added.Add((component, order));

        public void Remove(Component component)
        {
            var added = IndexOf(_added, component);
            if (added >= 0)
            {
                // It has not been merged yet, so no running pass depends on its index.
                _added.RemoveAt(added);
                return;
            }

            var index = IndexOf(_entries, component);
            if (index < 0) return;
            // Taking the entry out would shift those behind it and make a running pass skip one.
            _entries[index] = (null, 0);
            _holes = true;
        }

        public Component? TakeFirst()
        {
            // Settling before each take lets a component woken by a start go ahead of waiting ones
            // with a higher order.
            Settle();
            if (_entries.Count == 0) return null;
            var first = _entries[0].Component;
            _entries.RemoveAt(0);
            return first;
        }

        public void Run(Action<Component> callback)
        {
            Settle();
            // Additions wait in _added, so this pass does not reach them; blanked entries and
            // components not yet started are passed over.
            for (var i = 0; i < _entries.Count; i++)
                if (_entries[i].Component is { IsStarted: true } component) component.Guard(callback);
        }

        private static int IndexOf(List<(Component? Component, int Order)> list, Component component)
        {
            for (var i = 0; i < list.Count; i++)
                if (list[i].Component == component) return i;
            return -1;
        }

        private void Settle()
        {
            // Blanks go first, because their order of 0 would mislead the search for a place
            // below.
            if (_holes) _entries.RemoveAll(static e => e.Component == null);
            _holes = false;
            foreach (var (component, order) in _added)
            {
                var index = _entries.Count;
                while (index > 0 && _entries[index - 1].Order > order) index--;
                // The new entry goes behind those of equal order: 0 added to -5, 0, 10 lands at
                // index 2.
                _entries.Insert(index, (component, order));
            }

            _added.Clear();
        }
    }
}
