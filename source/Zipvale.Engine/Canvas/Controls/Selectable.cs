using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Base of all controls: follows pointer and selection, shows its state on a graphic, and finds the next control for
/// the arrow keys. Overrides of the handlers must call the base first.
/// </summary>
public class Selectable : CanvasBehaviour, IHoverHandler, IPressHandler
{
    /// <summary>How long a control looks pressed after a key has pressed it, in real seconds.</summary>
    private const float KeyPressSeconds = 0.1f;

    [Stored]
    private bool _interactable = true;
    private bool _isHovered;
    private bool _isPressed;
    private bool _isSelected;
    private Tween? _keyPress;

    public event Action<ControlState>? StateChanged;

    /// <summary>
    /// Whether the control itself is enabled; <see cref="IsInteractable"/> also depends on the groups around it.
    /// </summary>
    public virtual bool Interactable
    {
        get => _interactable;
        set
        {
            _interactable = value;
            RefreshState();
        }
    }

    /// <summary>The graphic that shows the state by its tint and, if it is an image, by its sprite.</summary>
    public Graphic? TargetGraphic { get; set; }

    public ColorBlock Colors
    {
        get;
        set
        {
            if (Replace(ref field, value) && IsActiveAndEnabled)
            {
                ShowState(State, isInstant: false);
            }
        }
    } = ColorBlock.Default;

    public StateSprites Sprites
    {
        get;
        set
        {
            if (Replace(ref field, value) && IsActiveAndEnabled)
            {
                ShowState(State, isInstant: false);
            }
        }
    }

    public Navigation Navigation { get; set; } = new(NavigationMode.Automatic);

    /// <summary>An object that is active only while this control is selected and the player uses the keys.</summary>
    public SceneObject? FocusMark { get; set; }

    public ControlState State { get; private set; }

    /// <summary>Whether the control and all groups around it are enabled.</summary>
    public bool IsInteractable => _interactable && AreGroupsInteractable;

    internal static List<Selectable> Active { get; } = [];

    /// <summary>False while a group around the control lets pointers pass through.</summary>
    internal bool IsInReach => AllGroups(static group => group.BlocksRaycasts);

    /// <summary>False if the control has been scrolled out of a list's window.</summary>
    internal bool IsInView
    {
        get
        {
            for (var above = Transform.Parent; above is not null; above = above.Parent)
            {
                if (above.GetComponent<ScrollArea>() is { IsActiveAndEnabled: true } area && !area.Shows(RectTransform))
                {
                    return false;
                }
            }

            return true;
        }
    }

    internal bool TakesKeys => _interactable && KeepsSelection;

    /// <summary>Like <see cref="TakesKeys"/>, but also while the control itself is disabled.</summary>
    internal bool KeepsSelection =>
        IsActiveAndEnabled
        && Navigation.Mode != NavigationMode.None
        && AreGroupsInteractable
        && IsInReach
        && Canvas is { IsActiveAndEnabled: true };

    private bool AreGroupsInteractable => AllGroups(static group => group.Interactable);

    /// <summary>Selects the control in the current event system, if there is one.</summary>
    public void Select() => EventSystem.Current.OrNull()?.Select(SceneObject);

    public virtual void OnPointerEnter(PointerEvent pointer) => SetFlag(ref _isHovered, true);

    public virtual void OnPointerExit(PointerEvent pointer) => SetFlag(ref _isHovered, false);

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (IsInteractable)
        {
            Select();
        }

        SetFlag(ref _isPressed, true);
    }

    public virtual void OnPointerUp(PointerEvent pointer) => SetFlag(ref _isPressed, false);

    public virtual void OnPointerClick(PointerEvent pointer) { }

    public virtual void OnSelect() => SetFlag(ref _isSelected, true);

    public virtual void OnDeselect() => SetFlag(ref _isSelected, false);

    /// <summary>Called when Enter or Space is pressed on the control.</summary>
    public virtual void OnSubmit()
    {
        _keyPress?.Kill();
        // This tween has no id, because controls cancel their own animations by id.
        _keyPress = Tweens.Delay(KeyPressSeconds, EndKeyPress, this).SetId(null).SetUnscaled();
        RefreshState();
    }

    /// <summary>
    /// Called when an arrow key is pressed on the control. Selects the neighbour; returns false if there is none.
    /// </summary>
    public virtual bool OnMove(MoveDirection direction)
    {
        var next = FindNeighbour(direction);
        next.OrNull()?.Select();
        return next != null;
    }

    public Selectable? FindNeighbour(MoveDirection direction)
    {
        var isSideways = direction is MoveDirection.Left or MoveDirection.Right;
        return Navigation.Mode switch
        {
            NavigationMode.Explicit => FollowLinks(direction),
            NavigationMode.Automatic => FindNearest(direction),
            NavigationMode.Horizontal when isSideways => FindNearest(direction),
            NavigationMode.Vertical when !isSideways => FindNearest(direction),
            _ => null,
        };
    }

    /// <summary>Shows a state on the <see cref="TargetGraphic"/>. Called at every change of state.</summary>
    protected virtual void ShowState(ControlState state, bool isInstant)
    {
        if (TargetGraphic == null)
        {
            return;
        }

        TargetGraphic.CrossFade(Colors[state] * Colors.Multiplier, isInstant ? 0 : Colors.FadeDuration);
        if (TargetGraphic is CanvasImage image)
        {
            image.OverrideSprite = Sprites[state];
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Active.Add(this);
        _isSelected = EventSystem.Current.OrNull()?.Selected == SceneObject;
        Enter(StateNow(), isInstant: true);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Active.Remove(this);
        EventSystem.Forget(this);
        _keyPress?.Kill();
        (_isHovered, _isPressed, _isSelected, _keyPress) = (false, false, false, null);
        Enter(StateNow(), isInstant: true);
    }

    internal void RefreshState()
    {
        if (!IsActiveAndEnabled)
        {
            return;
        }

        if (StateNow() is var state && state != State)
        {
            Enter(state, isInstant: false);
        }
        else
        {
            ShowFocus();
        }
    }

    private ControlState StateNow() =>
        !IsInteractable ? ControlState.Disabled
        : _isPressed || _keyPress is not null ? ControlState.Pressed
        : _isHovered ? ControlState.Highlighted
        : _isSelected ? ControlState.Selected
        : ControlState.Normal;

    private void Enter(ControlState state, bool isInstant)
    {
        State = state;
        ShowFocus();
        ShowState(state, isInstant);
        Listeners.Notify(StateChanged, state);
    }

    private void ShowFocus() => FocusMark.OrNull()?.SetActive(_isSelected && EventSystem.IsUsingKeys);

    private void SetFlag(ref bool flag, bool value)
    {
        flag = value && IsActiveAndEnabled;
        RefreshState();
    }

    private void EndKeyPress()
    {
        _keyPress = null;
        RefreshState();
    }

    private bool AllGroups(Func<CanvasGroup, bool> allows)
    {
        for (var transform = Transform; transform is not null; transform = transform.Parent)
        {
            if (transform is RectTransform { Group: { } group } && !allows(group))
            {
                return false;
            }
        }

        return true;
    }

    private static bool IsBelow(Selectable control, Transform ancestor)
    {
        for (var above = control.Transform.Parent; above is not null; above = above.Parent)
        {
            if (ReferenceEquals(above, ancestor))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Follows the links in a direction, past controls that cannot be used now.</summary>
    private Selectable? FollowLinks(MoveDirection direction)
    {
        var next = Navigation.LinkTo(direction);
        for (var left = Active.Count; left > 0 && next != null && !next.TakesKeys; left--)
        {
            next = next.Navigation.LinkTo(direction);
        }

        return next != null && next.TakesKeys ? next : null;
    }

    private Selectable? FindNearest(MoveDirection direction)
    {
        // The rows to which a list can still scroll come before the controls around it.
        for (var above = Transform.Parent; above is not null; above = above.Parent)
        {
            if (
                above.GetComponent<ScrollArea>() is { IsActiveAndEnabled: true } area
                && area.CanStep(direction)
                && FindNearest(direction, above) is { } row
            )
            {
                return row;
            }
        }

        return FindNearest(direction, within: null);
    }

    private Selectable? FindNearest(MoveDirection direction, Transform? within)
    {
        var along = direction is MoveDirection.Left or MoveDirection.Right ? 0 : 1;
        var sign = direction is MoveDirection.Up or MoveDirection.Right ? 1 : -1;
        var own = RectTransform.RectIn(null);
        Selectable? ahead = null,
            behind = null;
        var (aheadScore, behindScore) = (float.PositiveInfinity, float.PositiveInfinity);
        foreach (var other in Active)
        {
            if (other == this || !other.TakesKeys || within is not null && !IsBelow(other, within))
            {
                continue;
            }

            var box = other.RectTransform.RectIn(null);
            var offset = box.Center - own.Center;
            var gap = Vector2.Abs(offset) - (box.Size + own.Size) / 2;
            // Distance to the side weighs more than distance ahead. Of equally near controls, the one more in line
            // wins.
            var aside = 4 * MathF.Max(gap[1 - along], 0) + 0.01f * MathF.Abs(offset[1 - along]);
            if (gap[along] < -1)
            {
                continue;
            }

            if (offset[along] * sign > 0 && aside + gap[along] < aheadScore)
            {
                (ahead, aheadScore) = (other, aside + gap[along]);
            }
            else if (offset[along] * sign < 0 && aside - gap[along] < behindScore)
            {
                (behind, behindScore) = (other, aside - gap[along]);
            }
        }

        return ahead != null || !Navigation.WrapsAround || within is not null ? ahead : behind;
    }
}
