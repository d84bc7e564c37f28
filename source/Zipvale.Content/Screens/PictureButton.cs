/*
 * Makes a flat picture work as a button by polling the pointer each frame. A press that begins on
 * the picture shows its pressed texture, and lifting the pointer over it runs the callback or the
 * flow's action. Lifting it elsewhere, or losing reach in between, only restores the picture.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>A picture that triggers an action of the flow when a finger is lifted from it.</summary>
internal sealed class PictureButton : Component
{
    internal string _picture = "";

    /// <summary>Key of the flow's action, unless <see cref="_fired"/> is set.</summary>
    internal string _action = "";

    internal Action? _fired;

    private bool _isDown;

    public static PictureButton Add(Transform parent, string name, float x, float y, string action) =>
        Picture
            .Add(parent, name + "_Up", x, y, -0.5f, 1.5f)
            .AddComponent<PictureButton>(button => (button._picture, button._action) = (name, action));

    protected override void Update()
    {
        base.Update();
        // The button must belong to the current view, so one on a screen behind another view
        // doesn't react.
        var isReachable =
            FlowManager.IsTouchInputEnabled()
            && SceneObject.GetComponentInParent<View>() == FlowManager.Instance.CurrentView;
        if (isReachable && WentDown() && Covers(Pointer()))
        {
            Show(true);
        }
        else if (_isDown && (WentUp() || !isReachable))
        {
            // The pressed state is cleared before firing, so one release can't fire twice.
            Show(false);
            if (isReachable && Covers(Pointer()))
            {
                Fire();
            }
        }
    }

    /// <summary>
    /// The first touch counts while there is one, otherwise the mouse.
    /// </summary>
    private static Vector2 Pointer() => Input.TouchCount > 0 ? Input.GetTouch(0).Position : Input.MousePosition;

    private static bool WentDown() => Input.TouchCount > 0 ? IsIn(TouchPhase.Began) : Input.MouseWentDown();

    private static bool WentUp() => Input.TouchCount > 0 ? IsIn(TouchPhase.Ended) : Input.MouseWentUp();

    private static bool IsIn(TouchPhase phase) => Input.GetTouch(0).Phase == phase;

    private void Fire()
    {
        if (_fired is not null)
        {
            _fired();
        }
        else
        {
            FlowManager.Instance.TriggerAction(_action);
        }
    }

    private void Show(bool isDown)
    {
        _isDown = isDown;
        GetComponent<MeshRenderer>()!.Material.MainTexture = Picture.Load(_picture + (isDown ? "_Press" : "_Up"));
    }

    private bool Covers(Vector2 pixel)
    {
        var place = CameraManager.Instance.GUICamera!.ScreenToWorld(new Vector3(pixel, 0));
        // The plate is one unit wide, so the local scale is the picture's size. Doubling the
        // distance compares it with the full size: at a width of 120, a point 60 from the centre
        // still counts.
        var away = Vector3.Abs(place - Transform.Position) * 2;
        return away.X <= Transform.LocalScale.X && away.Y <= Transform.LocalScale.Y;
    }
}
