/*
 * Rotates its object about the z axis, scaling by frame time so the speed doesn't depend on the
 * frame rate.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>Turns its object continuously.</summary>
internal sealed class Turning : Component
{
    internal float _degreesASecond;

    protected override void Update() => Transform.Rotate(new Vector3(0, 0, _degreesASecond * Time.DeltaTime));
}
