using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Scales an object while the button is down.</summary>
public class UIButtonScaleEffect : UIButtonEffect
{
    internal Vector3 _downScale = Vector3.One;

    /// <summary>Whether the down scale is the authored scale times <see cref="_scaleByFactor"/>.</summary>
    internal bool _useScaleByFactor;

    internal float _scaleByFactor = 1;

    private Vector3 _initialScale = Vector3.One;

    /// <summary>The scaled object, or null once it is destroyed.</summary>
    protected Transform? Target => ObjectToEffect == null ? null : ObjectToEffect.Transform;

    public void ResetSize() => OnButtonUp();

    protected override void OnCreate()
    {
        base.OnCreate();
        _initialScale = Target!.LocalScale.WithoutZeros();
        if (_useScaleByFactor)
        {
            _downScale = _initialScale * _scaleByFactor;
        }
    }

    protected override void OnButtonDown()
    {
        if (Target != null)
        {
            Target.LocalScale = _downScale;
        }
    }

    protected override void OnButtonUp()
    {
        if (Target != null)
        {
            Target.LocalScale = _initialScale;
        }
    }

    protected override void OnButtonFire() => OnButtonUp();

    protected override void OnButtonCancel() => OnButtonUp();
}
