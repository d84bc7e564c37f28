using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Scrolls a button into view when it is selected while it lies outside of the screen.</summary>
public sealed class TUIAutoScroller : Component
{
    internal Ease _easeType = Ease.OutQuad;
    internal float _animationDuration = 0.5f;

    /// <summary>Pixels that a button may stick out of the screen.</summary>
    internal float _edgePadding = 100;

    /// <summary>The buttons that existed when this component was created.</summary>
    private List<ITUIButton> _buttons = [];
    private TUIScrollArea? _scroller;

    protected override void OnCreate()
    {
        base.OnCreate();
        _scroller = GetComponentInChildren<TUIScrollArea>();
        _buttons = SceneObject.GetComponentsInChildren<ITUIButton>(includeInactive: true);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _buttons.ForEach(button => button.Selected += OnButtonSelected);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _buttons.ForEach(button => button.Selected -= OnButtonSelected);
    }

    /// <param name="padding">Pixels that must be free around the rectangle; if negative, it may stick out.</param>
    public static bool IsRectOnScreen(Canvas? canvas, RectTransform? rectTransform, float padding)
    {
        ArgumentNullException.ThrowIfNull(canvas = canvas.OrNull(), nameof(canvas));
        ArgumentNullException.ThrowIfNull(rectTransform = rectTransform.OrNull(), nameof(rectTransform));
        Span<Vector3> corners = stackalloc Vector3[4];
        rectTransform.GetWorldCorners(corners);
        var min = canvas.WorldToScreen(corners[SelectableExtensions.BottomLeftCornerIndex]) - new Vector2(padding);
        var max = canvas.WorldToScreen(corners[SelectableExtensions.TopRightCornerIndex]) + new Vector2(padding);
        return min.X >= 0 && min.Y >= 0 && max.X <= Screen.Width && max.Y <= Screen.Height;
    }

    public void OnButtonSelected(ITUIButton button)
    {
        // While the keys are used, the event system already keeps the selected control in view.
        if (
            !EventSystem.IsUsingKeys
            && button is Component { Transform: RectTransform rect }
            && SceneObject.GetComponentInParent<Canvas>() is { } canvas
            && !IsRectOnScreen(canvas, rect, -_edgePadding)
        )
        {
            ScrollToPosition(rect);
        }
    }

    public void ScrollToPosition(Transform target)
    {
        if (_scroller != null)
        {
            Tweens.Kill(this);
            Tweens
                .Float(
                    _scroller.NormalizedPosition,
                    GetVerticalNormalizedPosition(target),
                    _animationDuration,
                    OnScrollUpdated,
                    this
                )
                .SetEase(_easeType)
                .SetId(this);
        }
    }

    public float GetVerticalNormalizedPosition(Transform target) =>
        _scroller.OrNull()?.Content.OrNull()?.RectIn(null) is { Height: > 0 } content
            ? Math.Clamp((target.Position.Y - content.Y) / (0.75f * content.Height), 0, 1)
            : 0;

    private void OnScrollUpdated(float ratio) => _scroller.OrNull()?.NormalizedPosition = ratio;
}
