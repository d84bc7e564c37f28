using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A needle that turns clockwise from a zero mark by a ratio of the dial's angle, up to a cap.</summary>
public class DialController : Component
{
    /// <summary>The needle's pivot. Without a local rotation the needle points at the zero mark.</summary>
    internal Transform _needleAnchor = null!;

    /// <summary>The offset in the world from the needle's pivot to the zero mark.</summary>
    private Vector3 _zeroOffset;
    private float _startRatioRotation;
    private float _endRatioRotation;

    /// <summary>The highest ratio that the needle may show.</summary>
    public float RatioCap { get; set; }

    /// <param name="startPosition">
    /// World position of the zero mark. Measure it and the caps with <see cref="Transform.AtFullSize"/> if the dial may
    /// still grow from nothing.
    /// </param>
    public void Init(Vector3 startPosition, float startRatioRotation, float endRationRotation)
    {
        _needleAnchor.LocalRotation = Quaternion.Identity;
        _zeroOffset = startPosition - _needleAnchor.Position;
        (_startRatioRotation, _endRatioRotation) = (startRatioRotation, endRationRotation);
    }

    /// <summary>
    /// Returns the ratio at which the needle points at an anchor. The anchor must be within 180 degrees of the zero
    /// mark.
    /// </summary>
    public float CalculateRatioCap(Transform capAnchor)
    {
        var pivot = _needleAnchor.Position;
        var zero = _zeroOffset.NormalizedOrZero().XY();
        var anchor = (capAnchor.Position - pivot).NormalizedOrZero().XY();
        var lengths = zero.Length() * anchor.Length();
        if (lengths < 1e-15f)
        {
            return 0;
        }

        var cosine = Math.Clamp(Vector2.Dot(zero, anchor) / lengths, -1, 1);
        return float.RadiansToDegrees(MathF.Acos(cosine)) / _endRatioRotation;
    }

    public void UpdateNeedleRatio(float ratio) =>
        _needleAnchor.LocalRotation = Rotations.About(
            Vector3.UnitZ,
            MathF.Min(ratio, RatioCap) * (_startRatioRotation - _endRatioRotation)
        );
}
