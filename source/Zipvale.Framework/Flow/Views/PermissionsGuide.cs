using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Places four texts and an arrow around the system's permission popup, asks for the camera permission, and closes
/// after the answer.
/// </summary>
public class PermissionsGuide : View
{
    private static readonly Vector3 s_arrowOffset = new(-20, -40, 0);

    /// <summary>An arrow whose upper end points to the popup's OK button.</summary>
    internal SceneObject? Arrow;
    internal BoxCollider TopText = null!;
    internal BoxCollider LeftText = null!;
    internal BoxCollider RightText = null!;
    internal BoxCollider BottomText = null!;

    private bool _isAnswered;

    protected override void OnCreate()
    {
        base.OnCreate();
        PlaceTexts(Permissions.NativePopupBounds, CameraManager.Instance.GUICamera!);
        if (Arrow != null)
        {
            PointAt(Arrow.Transform, Permissions.NativeOkButtonBounds);
        }

        if (FlowManager.IsInstanceNull)
        {
            OnViewLoaded([]);
        }
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (Permissions.GetDeviceStatus(PermissionMediaType.Camera) == PermissionStatusType.Unknown)
        {
            Request(PermissionMediaType.Camera);
        }
        else
        {
            OnPermissionsComplete();
        }
    }

    public virtual void RequestMicPermission() => Request(PermissionMediaType.Mic);

    /// <summary>The device calls this by name, whatever the answer was.</summary>
    public virtual void OnPermissionsComplete()
    {
        _isAnswered = true;
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.TriggerAction("CLOSE");
        }
    }

    /// <summary>Closes at once if the answer came earlier, when the flow accepted no action.</summary>
    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (_isAnswered)
        {
            OnPermissionsComplete();
        }
    }

    private void Request(PermissionMediaType mediaType) =>
        Permissions.RequestPermission(mediaType, SceneObject.Name, nameof(OnPermissionsComplete));

    private void PlaceTexts(Bounds popup, Camera camera)
    {
        var (min, max) = (camera.ViewportToWorld(Vector3.Zero), camera.ViewportToWorld(new Vector3(1, 1, 0)));
        Place(TopText, 0, (popup.Max.Y + max.Y) / 2, max.X - min.X, max.Y - popup.Max.Y);
        Place(LeftText, (popup.Min.X + min.X) / 2, 0, popup.Min.X - min.X, popup.Size.Y);
        Place(RightText, (popup.Max.X + max.X) / 2, 0, max.X - popup.Max.X, popup.Size.Y);
        Place(BottomText, 0, (popup.Min.Y + min.Y) / 2, max.X - min.X, popup.Min.Y - min.Y);

        static void Place(BoxCollider box, float x, float y, float width, float height)
        {
            box.Transform.Position = box.Transform.Position with { X = x, Y = y };
            box.Size = new Vector3(MathF.Abs(width), MathF.Abs(height), 1);
        }
    }

    private static void PointAt(Transform arrow, Bounds button)
    {
        arrow.Position = (button.Min + s_arrowOffset) with { Z = arrow.Position.Z };
        var way = button.Center - arrow.Position;
        arrow.EulerAngles = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)));
    }
}
