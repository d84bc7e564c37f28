using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The base of the game's screens. On weak devices it re-enables the cameras that the transition disabled.
/// </summary>
public class ZVLView : View
{
    /// <summary>Whether changes between heavy screens pass through <see cref="BufferView"/>.</summary>
    public static bool IsLowEnd() =>
        !ApplicationServices.IsInstanceNull
        && ApplicationServices.Instance.TierService.GetTierForFeature(TierService.eFeatureID.BUFFER)
            == TierService.eDeviceTier.LOW;

    /// <summary>Makes a button a little smaller on screens that are nearly square.</summary>
    public static void FitToBoxyScreen(UIButton? button)
    {
        if (button != null && GenericFunctions.DeviceType == GameEnums.eDeviceType.IPAD)
        {
            GenericFunctions.MultiplyLocalScale(button.Transform, 0.9f, 0.9f, 1);
        }
    }

    /// <summary>Shows the one of two layouts that suits the screen's shape, and hides the other.</summary>
    /// <param name="authored">Used when the scene does not have both layouts.</param>
    protected static T? ChooseLayout<T>(T? wide, T? boxy, T? authored)
        where T : Component
    {
        if (wide == null || boxy == null)
        {
            return authored;
        }

        var isBoxy = GenericFunctions.DeviceType == GameEnums.eDeviceType.IPAD;
        wide.SceneObject.SetActive(!isBoxy);
        boxy.SceneObject.SetActive(isBoxy);
        return isBoxy ? boxy : wide;
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (IsLowEnd() && GetType() != typeof(BufferView))
        {
            CameraManager.Instance.MainCamera!.IsEnabled = true;
            CameraManager.Instance.GUICamera!.IsEnabled = true;
        }
    }
}
