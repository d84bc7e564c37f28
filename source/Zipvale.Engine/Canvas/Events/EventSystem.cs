namespace Zipvale.Engine;

/// <summary>
/// Routes touches, mouse and keys to the controls of all canvases, and holds the selection. If there are several event
/// systems, the one activated last is current: the others cancel their presses, and none accepts a press that began
/// before it became current.
/// </summary>
public class EventSystem : Component
{
    private static readonly List<EventSystem> s_active = [];
    private static EventSystem? s_running;

    private readonly PointerInput _pointer;
    private readonly KeyNavigation _keys;
    private SceneObject? _selected;

    static EventSystem() => Application.WorldEmptied += static () => IsUsingKeys = false;

    public EventSystem() => (_pointer, _keys) = (new PointerInput(this), new KeyNavigation(this));

    public static EventSystem? Current => s_active.Count > 0 ? s_active[^1] : null;

    /// <summary>All event systems that are enabled and active.</summary>
    public static IReadOnlyList<EventSystem> All => s_active;

    /// <summary>
    /// Whether the player uses the keys: true from the first arrow key, Enter or Space until the next tap, click or
    /// turn of the wheel, across screens. Meanwhile some control is always selected, is in view, and shows its focus
    /// mark.
    /// </summary>
    public static bool IsUsingKeys { get; private set; }

    /// <summary>Pixels that a press must move to become a drag.</summary>
    public int DragThreshold { get; set; } = 10;

    /// <summary>Selected on the system's first frame.</summary>
    public SceneObject? FirstSelected { get; set; }

    /// <summary>Candidates for the keys' first selection; if none is usable, the control at the upper left.</summary>
    public List<Selectable> FirstByKeys { get; set; } = [];

    public SceneObject? Selected => _selected.OrNull();

    internal Selectable? SelectedControl => Selected?.GetComponent<Selectable>();

    /// <summary>Deselects what was selected, then selects the object, if any.</summary>
    public void Select(SceneObject? target)
    {
        if (target == _selected)
        {
            return;
        }

        var former = SelectedControl;
        _selected = target;
        if (former is { IsActiveAndEnabled: true })
        {
            former.OnDeselect();
        }

        if (target == _selected && SelectedControl is { IsActiveAndEnabled: true } control)
        {
            control.OnSelect();
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        s_active.Add(this);
    }

    protected override void Start()
    {
        base.Start();
        if (FirstSelected != null)
        {
            Select(FirstSelected);
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_active.Remove(this);
        LetGo();
    }

    internal static void RunFrame()
    {
        if (!ReferenceEquals(s_running, Current))
        {
            s_running.OrNull()?.LetGo();
            s_running = Current;
        }

        if (s_running is not { } system)
        {
            return;
        }

        system._pointer.Step();
        if (system == Current)
        {
            system._keys.Step();
        }
    }

    /// <summary>
    /// While the keys are used, makes sure that a control is selected, and scrolls it into view. This runs after the
    /// layout, so that no frame is drawn without a focus mark.
    /// </summary>
    internal static void KeepSelectionInView()
    {
        if (!IsUsingKeys || Current?._keys.EnsureSelection() is not { } control)
        {
            return;
        }

        for (var above = control.Transform.Parent; above is not null; above = above.Parent)
        {
            if (above.GetComponent<ScrollArea>() is { IsActiveAndEnabled: true } area)
            {
                area.Reveal(control.RectTransform);
            }
        }
    }

    /// <summary>Takes the selection and the pointer from a control that has been disabled.</summary>
    internal static void Forget(Selectable control)
    {
        foreach (var system in s_active)
        {
            system._pointer.Forget(control);
            if (system._selected == control.SceneObject)
            {
                system._selected = null;
            }
        }
    }

    internal void UseKeys(bool isUsingKeys)
    {
        IsUsingKeys = isUsingKeys;
        SelectedControl?.RefreshState();
    }

    private void LetGo()
    {
        _pointer.Cancel();
        _keys.Cancel();
        Select(null);
    }
}
