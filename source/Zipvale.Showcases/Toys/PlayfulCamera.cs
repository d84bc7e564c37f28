using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Base of components on a camera that react to touches anywhere in its picture.</summary>
internal abstract class PlayfulCamera : Component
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

    protected abstract void Answer(Vector2 pixel);

    /// <summary>Returns the nearest object with a collider at a pixel, or null.</summary>
    protected SceneObject? Find(Vector2 pixel) =>
        Physics.Cast(GetComponent<Camera>()!.ScreenToRay(pixel), out var hit) ? hit.Collider.SceneObject : null;
}
