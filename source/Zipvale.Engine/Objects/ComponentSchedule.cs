namespace Zipvale.Engine;

/// <summary>
/// The lists of components that run in each frame, in the order of their activation. A list may change while it is
/// iterated: added components get their first step in the next frame, removed ones get no more steps.
/// </summary>
internal static class ComponentSchedule
{
    private static readonly Dictionary<Type, Wants> s_wants = [];
    private static readonly Queue<Component> s_starting = new();
    private static readonly StepList s_updates = new(static c => c.UpdateSlot, static (c, slot) => c.UpdateSlot = slot);
    private static readonly StepList s_lateUpdates = new(
        static c => c.LateUpdateSlot,
        static (c, slot) => c.LateUpdateSlot = slot
    );
    private static readonly StepList s_immediateDraws = new(
        static c => c.DrawSlot,
        static (c, slot) => c.DrawSlot = slot
    );

    [Flags]
    private enum Wants
    {
        Nothing = 0,
        Start = 1,
        Update = 2,
        LateUpdate = 4,
        ImmediateDraw = 8,
    }

    public static void Add(Component component)
    {
        var wants = WantsOf(component.GetType());
        if (!component.HasStarted)
        {
            if ((wants & Wants.Start) != 0)
            {
                s_starting.Enqueue(component);
            }
            else
            {
                component.HasStarted = true;
            }
        }

        if ((wants & Wants.Update) != 0)
        {
            s_updates.Add(component);
        }

        if ((wants & Wants.LateUpdate) != 0)
        {
            s_lateUpdates.Add(component);
        }

        if ((wants & Wants.ImmediateDraw) != 0)
        {
            s_immediateDraws.Add(component);
        }
    }

    public static void Remove(Component component)
    {
        s_updates.Remove(component);
        s_lateUpdates.Remove(component);
        s_immediateDraws.Remove(component);
    }

    /// <summary>Runs every `Start` that is due, also of components that a `Start` creates.</summary>
    public static void RunStarts()
    {
        while (s_starting.TryDequeue(out var component))
        {
            // A component that was deactivated meanwhile is queued again on activation.
            if (component is { IsActiveAndEnabled: true, HasStarted: false })
            {
                component.HasStarted = true;
                component.Guard(Component.Hook.Start);
            }
        }
    }

    public static void RunUpdates() => s_updates.Run(Component.Hook.Update);

    public static void RunLateUpdates() => s_lateUpdates.Run(Component.Hook.LateUpdate);

    public static void RunImmediateDraws() => s_immediateDraws.Run(Component.Hook.ImmediateDraw);

    private static Wants WantsOf(Type type)
    {
        if (s_wants.TryGetValue(type, out var wants))
        {
            return wants;
        }

        wants =
            (Overrides(type, "Start") ? Wants.Start : 0)
            | (Overrides(type, "Update") ? Wants.Update : 0)
            | (Overrides(type, "AfterFrameUpdate") ? Wants.LateUpdate : 0)
            | (Overrides(type, "OnImmediateDraw") ? Wants.ImmediateDraw : 0);
        s_wants[type] = wants;
        return wants;
    }

    private static bool Overrides(Type type, string hook)
    {
        const System.Reflection.BindingFlags Instance =
            System.Reflection.BindingFlags.Instance
            | System.Reflection.BindingFlags.Public
            | System.Reflection.BindingFlags.NonPublic;
        return type.GetMethod(hook, Instance, Type.EmptyTypes)!.DeclaringType != typeof(Component);
    }

    /// <summary>A list that may change during iteration: removed components leave a gap that is closed later.</summary>
    private sealed class StepList(Func<Component, int> slotOf, Action<Component, int> setSlot)
    {
        private readonly List<Component?> _components = [];
        private int _gaps;

        public void Add(Component component)
        {
            setSlot(component, _components.Count);
            _components.Add(component);
        }

        public void Remove(Component component)
        {
            var slot = slotOf(component);
            if (slot >= 0)
            {
                _components[slot] = null;
                setSlot(component, -1);
                _gaps++;
            }
        }

        public void Run(Component.Hook hook)
        {
            CloseGaps();
            var count = _components.Count;
            for (var i = 0; i < count; i++)
            {
                // A component that was activated in this frame may still wait for its Start.
                if (_components[i] is { HasStarted: true } component)
                {
                    component.Guard(hook);
                }
            }
        }

        private void CloseGaps()
        {
            if (_gaps == 0)
            {
                return;
            }

            var kept = 0;
            for (var i = 0; i < _components.Count; i++)
            {
                if (_components[i] is { } component)
                {
                    setSlot(component, kept);
                    _components[kept++] = component;
                }
            }

            _components.RemoveRange(kept, _components.Count - kept);
            _gaps = 0;
        }
    }
}
