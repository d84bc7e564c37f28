using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The base of the game's screens. On weak devices it switches on the cameras that the way here switched off.</summary>
public class ZVLView : View
{
    /// <summary>Whether changes between heavy screens pass through <see cref="BufferView"/>.</summary>
    public static bool IsLowEnd() =>
        !ApplicationServices.IsInstanceNull
        && ApplicationServices.Instance.TierService.GetTierForFeature(TierService.eFeatureID.BUFFER)
            == TierService.eDeviceTier.LOW;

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
