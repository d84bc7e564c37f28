using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Scales an object while the button is pressed.</summary>
public sealed class ScaleButtonEffect : TUIButtonEffect
{
    /// <summary>The transform that is scaled; by default this object's own.</summary>
    internal Transform? TransformToAffect;
    internal Vector3 _downScale = Vector3.One;
    internal bool _useScaleByFactor;
    internal float _scaleByFactor = 1;

    [Stored]
    private readonly LayoutValue _scale = new();
    private bool _isDown;

    protected override void OnCreate()
    {
        base.OnCreate();
        TransformToAffect = TransformToAffect != null ? TransformToAffect : Transform;
        // A copy of a pressed button is not pressed.
        TransformToAffect.LocalScale = _scale.Take(TransformToAffect.LocalScale);
        if (_useScaleByFactor)
        {
            _downScale = _scale.Original.WithoutZeros() * _scaleByFactor;
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (_isDown)
        {
            // A button that is hidden while it is pressed reports no release.
            Scale(isDown: false);
        }
    }

    protected override void OnButtonPressed(ITUIButton button) => Scale(isDown: true);

    protected override void OnButtonReleased(ITUIButton button) => Scale(isDown: false);

    protected override void OnButtonSelected(ITUIButton button) => Scale(isDown: false);

    protected override void OnButtonDeselected(ITUIButton button) => Scale(isDown: false);

    private void Scale(bool isDown)
    {
        _isDown = isDown;
        _scale.Replacement = isDown ? _downScale : null;
        TransformToAffect.OrNull()?.LocalScale = isDown ? _downScale : _scale.Original.WithoutZeros();
    }
}
