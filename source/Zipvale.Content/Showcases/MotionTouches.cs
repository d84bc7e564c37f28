/*
 * Casts a ray from the camera through each new touch or mouse press and tells the object it hits
 * to answer.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Showcases;

/// <summary>Hands touches to the balls and animals beneath them.</summary>
internal sealed class MotionTouches : Component
{
    protected override void Update()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Began)
            {
                Answer(touch.Position);
            }
        }

        if (Input.MouseWentDown())
        {
            Answer(Input.MousePosition);
        }
    }

    /// <summary>
    /// Needs a Camera on the same object. A hit object may carry either component, both or neither;
    /// a missing one is skipped.
    /// </summary>
    private void Answer(Vector2 pixel)
    {
        if (Physics.Cast(GetComponent<Camera>()!.ScreenToRay(pixel), out var hit))
        {
            hit.Collider.GetComponent<EaseRunner>().OrNull()?.Answer();
            hit.Collider.GetComponent<Acrobat>().OrNull()?.Answer();
        }
    }
}
