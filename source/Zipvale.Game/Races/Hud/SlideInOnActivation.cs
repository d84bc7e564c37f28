using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Slides its object into place whenever it is switched on.</summary>
public class SlideInOnActivation : Component
{
    private const float Duration = 0.3f;

    /// <summary>Offset from its final position to where the slide starts.</summary>
    internal Vector3 _offset;

    private Tween? _slide;

    protected override void OnActivated()
    {
        // Completing the previous slide, which may have been cut short, puts the object back in its place.
        _slide?.Kill(complete: true);
        var place = Transform.LocalPosition;
        Transform.LocalPosition = place + _offset;
        _slide = Transform.MoveLocalTo(place, Duration).SetEase(Ease.OutBack);
    }
}
