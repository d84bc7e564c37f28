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

    [Stored]
    private readonly LayoutValue _scale = new();

    /// <summary>The scaled object, or null once it is destroyed.</summary>
    protected Transform? Target => ObjectToEffect == null ? null : ObjectToEffect.Transform;

    public void ResetSize() => OnButtonUp();

    protected override void OnCreate()
    {
        base.OnCreate();
        // A copy of a pressed button is not pressed.
        Target!.LocalScale = _scale.Take(Target.LocalScale);
        if (_useScaleByFactor)
        {
            _downScale = _scale.Original.WithoutZeros() * _scaleByFactor;
        }
    }

    protected override void OnButtonDown()
    {
        if (Target != null)
        {
            Target.LocalScale = _downScale;
            _scale.Replacement = _downScale;
        }
    }

    protected override void OnButtonUp()
    {
        if (Target != null)
        {
            Target.LocalScale = _scale.Original.WithoutZeros();
            _scale.Replacement = null;
        }
    }

    protected override void OnButtonFire() => OnButtonUp();

    protected override void OnButtonCancel() => OnButtonUp();
}
