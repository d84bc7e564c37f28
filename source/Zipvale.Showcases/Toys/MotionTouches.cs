using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Forwards touches to the balls and animals beneath them.</summary>
internal sealed class MotionTouches : PlayfulCamera
{
    protected override void Answer(Vector2 pixel)
    {
        var touched = Find(pixel);
        if (touched != null)
        {
            touched.GetComponent<EaseRunner>().OrNull()?.Answer();
            touched.GetComponent<Acrobat>().OrNull()?.Answer();
        }
    }
}
