/*
 * Sets the follow offset of the virtual camera on the same object anew in Update, from the clock
 * alone, so one turn takes _seconds.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Leads a virtual camera slowly round what it follows.</summary>
internal sealed class SlowCircle : Component
{
    internal float _distance = 118;
    internal float _seconds = 36;

    protected override void Update()
    {
        var (sine, cosine) = MathF.SinCos(Time.Now / _seconds * MathF.Tau + 0.5f);
        // Ranges from 34, where the cosine is 1, to 54 on the opposite side of the circle.
        var height = 44 - 10 * cosine;
        GetComponent<VirtualCamera>()!.FollowOffset = new Vector3(sine * _distance, height, cosine * _distance);
    }
}
