using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public class TUILayoutElement : LayoutElement, ITUIElement;

/// <summary>A layout element that folds: its preferred size moves between a closed and an opened one.</summary>
public sealed class TUIExpandableLayoutElement : TUILayoutElement
{
    /// <summary>On devices with at most this many megabytes of memory, elements fold without animation.</summary>
    private const int LowMemory = 1023;

    internal bool _matchContentWidth;
    internal bool _matchContentHeight;
    internal Ease _closeEaseType = Ease.InQuad;
    internal float _closeDuration = 0.25f;
    internal float _closedHeight;
    internal float _closedWidth = 300;
    internal Ease _openEaseType = Ease.OutQuad;
    internal float _openDuration = 0.25f;
    internal float _openedWidth = 300;
    internal float _openedHeight = 300;

    /// <summary>Active from the start of the opening to the end of the closing.</summary>
    internal SceneObject?[] _toggleObjects = [];

    private CanvasElementEvents? _canvasElementEvents;
    private bool _wasLayoutRebuilt;

    /// <summary>Also raised after every layout pass while the element is closed.</summary>
    public event Action? Closed;

    public event Action? OpenStarted;

    public event Action? Opened;

    protected override void OnCreate()
    {
        base.OnCreate();
        _canvasElementEvents = GetComponent<CanvasElementEvents>();
        if ((CoreServices.Get<IHardwareService>()?.SystemMemorySize ?? Device.MemoryMegabytes) <= LowMemory)
        {
            (_closeDuration, _openDuration) = (0, 0);
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _canvasElementEvents.OrNull()?.LayoutCompleted += OnLayoutCompleted;
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        ProcessLayoutRebuilds();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _canvasElementEvents.OrNull()?.LayoutCompleted -= OnLayoutCompleted;
    }

    public bool IsOpen() => PreferredHeight > 0 && PreferredHeight == _openedHeight;

    /// <summary>During an animation it may be neither open nor closed.</summary>
    public bool IsClosed() => PreferredHeight == -1 || PreferredHeight == _closedHeight;

    /// <summary>Always unfolds from the closed size, even if the element is open.</summary>
    public void Open()
    {
        Listeners.Notify(OpenStarted);
        SetToggleObjectsActive(true);
        UpdateConstraints();
        // The tween's first step may come a frame later; until then the content would show at full size.
        UpdateInterpolation(0);
        Animate(0, 1, _openDuration, _openEaseType, OnOpenCompleted);
    }

    /// <summary>Always folds from the opened size, even if the element is closed.</summary>
    public void Close() => Animate(1, 0, _closeDuration, _closeEaseType, OnCloseCompleted);

    /// <summary>Measures the content again; an open element takes the new size at once.</summary>
    public void UpdateConstraints()
    {
        var wasOpen = IsOpen();
        PreferredHeight = -1;
        if (_matchContentWidth || _matchContentHeight)
        {
            var size = GetMaxPreferredSize(SceneObject.GetComponentsInChildren<RectTransform>(), RectTransform);
            _openedWidth = _matchContentWidth ? size.X : _openedWidth;
            _openedHeight = _matchContentHeight ? size.Y : _openedHeight;
        }

        (_closedWidth, _closedHeight) = (MathF.Max(_closedWidth, 0), MathF.Max(_closedHeight, 0));
        (_openedWidth, _openedHeight) = (MathF.Max(_openedWidth, 0), MathF.Max(_openedHeight, 0));
        if (wasOpen)
        {
            UpdateInterpolation(1);
        }
    }

    public static Vector2 GetMaxPreferredSize(IEnumerable<RectTransform> rectTransforms, RectTransform root)
    {
        CanvasLayout.RebuildNow(root);
        MeasureLooseChildren(root);
        return rectTransforms
            .Select(static rect => new Vector2(
                CanvasLayout.Wanted(rect, Axis.Horizontal).Preferred,
                CanvasLayout.Wanted(rect, Axis.Vertical).Preferred
            ))
            .Aggregate(Vector2.Zero, Vector2.Max);
    }

    /// <summary>
    /// Measures the children of a rectangle that has no layout, which a layout pass leaves out, and so on down to the
    /// first layouts.
    /// </summary>
    private static void MeasureLooseChildren(RectTransform parent)
    {
        if (parent.GetComponent<LayoutController>() != null)
        {
            return;
        }

        foreach (var child in parent)
        {
            if (child is RectTransform rect && rect.SceneObject.IsActive)
            {
                CanvasLayout.RebuildNow(rect);
                MeasureLooseChildren(rect);
            }
        }
    }

    /// <param name="t">0 is closed, 1 open; both ends are met exactly.</param>
    public void UpdateInterpolation(float t)
    {
        t = Math.Clamp(t, 0, 1);
        PreferredHeight = FloatMath.Blend(_closedHeight, _openedHeight, t);
        PreferredWidth = FloatMath.Blend(_closedWidth, _openedWidth, t);
    }

    public void SetToggleObjectsActive(bool isActive)
    {
        foreach (var toggled in _toggleObjects)
        {
            toggled.OrNull()?.SetActive(isActive);
        }
    }

    private void Animate(float from, float to, float seconds, Ease ease, Action onComplete)
    {
        Tweens.Kill(this);
        Tweens.Float(from, to, seconds, UpdateInterpolation, this).SetEase(ease).SetId(this).OnComplete(onComplete);
    }

    private void OnOpenCompleted() => Listeners.Notify(Opened);

    private void OnCloseCompleted()
    {
        // Clear only a selection inside this element. A selection elsewhere on the screen is kept.
        if (
            EventSystem.Current.OrNull()?.Selected.OrNull() is { } selected
            && selected.GetComponentInParent<TUIExpandableLayoutElement>() == this
        )
        {
            TUIEventSystem.SetSelectedObject(null);
        }

        SetToggleObjectsActive(false);
        Listeners.Notify(Closed);
    }

    private void OnLayoutCompleted() => _wasLayoutRebuilt = true;

    private void ProcessLayoutRebuilds()
    {
        // An element that has just begun to open still has the closed size.
        if (_wasLayoutRebuilt && IsClosed() && !Tweens.IsTweening(this))
        {
            OnCloseCompleted();
        }

        _wasLayoutRebuilt = false;
    }
}
