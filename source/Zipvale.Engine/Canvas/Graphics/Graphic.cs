using System.Numerics;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>What a canvas draws in a rectangle; an object has one at most.</summary>
public abstract class Graphic : CanvasBehaviour
{
    private readonly List<Quad> _quads = [];
    private Rect _reach;
    private int? _builtAt;
    private Tween? _fade;
    private Color _fadeTarget;

    public Color Color
    {
        get;
        set => SetForDrawing(ref field, value);
    } = Color.White;

    /// <summary>A factor for the colour, by which controls show their state.</summary>
    public Color Tint
    {
        get;
        private set => SetForDrawing(ref field, value);
    } = Color.White;

    /// <summary>
    /// Replaces the canvas's own material. The shader must include "Include/Canvas", or rectangle masks do not clip the
    /// graphic.
    /// </summary>
    public Material? Material
    {
        get;
        set => SetForDrawing(ref field, value);
    }

    /// <summary>Whether pointers hit the graphic.</summary>
    public bool IsRaycastTarget
    {
        get;
        set => SetForDrawing(ref field, value);
    } = true;

    internal ReadOnlySpan<Quad> Quads
    {
        get
        {
            Refresh();
            return CollectionsMarshal.AsSpan(_quads);
        }
    }

    /// <summary>The box around all vertices, which may lie outside the rectangle.</summary>
    internal Rect Reach
    {
        get
        {
            Refresh();
            return _reach;
        }
    }

    /// <summary>
    /// Fades the <see cref="Tint"/> to a colour; sets it immediately if the duration is 0 or the graphic is inactive.
    /// </summary>
    public void CrossFade(Color tint, float seconds, bool ignoresTimeScale = true, bool includesAlpha = true)
    {
        tint = includesAlpha ? tint : tint.WithAlpha(Tint.A);
        if (_fade is { IsAlive: true } && _fadeTarget == tint && seconds > 0)
        {
            return;
        }

        _fade?.Kill();
        _fade = null;
        if (seconds <= 0 || !IsActiveAndEnabled || Tint == tint)
        {
            Tint = tint;
            return;
        }

        StartFade(tint, seconds, ignoresTimeScale);
    }

    /// <summary>Adds the vertices. An override may move those that the base has added.</summary>
    protected abstract void BuildQuads(List<Quad> quads);

    /// <summary>Requests new vertices before the next frame is drawn.</summary>
    protected void MarkShapeChanged()
    {
        _builtAt = null;
        Canvas.MarkChanged();
    }

    /// <summary>Sets a field on which the vertices and the layout size depend; a change updates both.</summary>
    protected void SetForShape<T>(ref T field, T value)
    {
        if (Replace(ref field, value))
        {
            MarkShapeChanged();
            MarkLayoutChanged();
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        RectTransform.Graphic = this;
        MarkShapeChanged();
        MarkLayoutChanged();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        RectTransform.Graphic = null;
        Canvas.MarkChanged();
        CanvasLayout.MarkMeasured(RectTransform);
    }

    protected override void OnResized()
    {
        base.OnResized();
        MarkShapeChanged();
    }

    private void StartFade(Color tint, float seconds, bool isUnscaled)
    {
        _fadeTarget = tint;
        _fade = Tweens
            .Color(() => Tint, value => Tint = value, tint, seconds, this)
            .SetEase(Ease.Linear)
            .SetUnscaled(isUnscaled);
    }

    private void Refresh()
    {
        if (_builtAt == TextGenerator.Revision)
        {
            return;
        }

        _builtAt = TextGenerator.Revision;
        _quads.Clear();
        BuildQuads(_quads);
        var (min, max) = (Vector2.PositiveInfinity, Vector2.NegativeInfinity);
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(_quads))
        {
            min = Vector2.Min(
                Vector2.Min(min, Vector2.Min(quad.LowerLeft, quad.UpperLeft)),
                Vector2.Min(quad.UpperRight, quad.LowerRight)
            );
            max = Vector2.Max(
                Vector2.Max(max, Vector2.Max(quad.LowerLeft, quad.UpperLeft)),
                Vector2.Max(quad.UpperRight, quad.LowerRight)
            );
        }

        _reach = _quads.Count == 0 ? default : Rect.FromMinMax(min, max);
    }
}
