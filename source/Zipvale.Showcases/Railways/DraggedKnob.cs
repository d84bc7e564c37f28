/*
 * Lets a DraggableComponent handle the finger, holds the knob inside a rectangle round its
 * parent's origin, and tells listeners through Moved. The drag helper is registered in Start and
 * must be unregistered when the knob is destroyed.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A knob that follows a finger over the screen.</summary>
internal sealed class DraggedKnob : Component, ITouchable
{
    private const float HalfWidth = 620;
    private const float HalfHeight = 310;

    private DraggableComponent _drag = null!;

    public event Action? Moved;

    public Vector2 Place => Transform.LocalPosition.XY();

    public bool OnTouchBegan(TouchEvent evt)
    {
        Transform.ScaleTo(new Vector3(1, 1, 1), 0.15f).SetEase(Ease.OutBack);
        return true;
    }

    /// <summary>
    /// Shrinks to 0.8, so full size marks a held knob.
    /// </summary>
    public void OnTouchEnded(TouchEvent evt) =>
        Transform.ScaleTo(new Vector3(0.8f, 0.8f, 1), 0.2f).SetEase(Ease.OutBack);

    public void OnTouchMoved(TouchEvent evt)
    {
        var place = Transform.LocalPosition;
        // Limits X and Y separately and keeps Z: a knob at (700, 100) goes to (620, 100) and
        // slides along the edge.
        Transform.LocalPosition = place with
        {
            X = Math.Clamp(place.X, -HalfWidth, HalfWidth),
            Y = Math.Clamp(place.Y, -HalfHeight, HalfHeight),
        };
        // Raised after the limit, so that a listener reading Place gets a position inside the
        // rectangle.
        Moved?.Invoke();
    }

    protected override void Start()
    {
        base.Start();
        _drag = new DraggableComponent(this, CameraManager.Instance.GUICamera) { Axis = DragAxis.XyAxis };
        _drag.RegisterTouchComponent();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The helper is still null if the knob is destroyed before its Start.
        _drag?.UnregisterTouchComponent();
    }
}
