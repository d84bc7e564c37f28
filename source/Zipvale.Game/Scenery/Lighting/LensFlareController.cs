/*
 * Picks one camera and one flare for a race, then sets that flare's brightness every frame.
 * TrackVFXHandler calls Init before each race to choose the pair, by whether the trains have
 * switched tracks; Update only reads it and does nothing while either is missing.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Shows the sun's flare in single-player races that are not reversed. The more the camera faces the sun, the brighter
/// the flare.
/// </summary>
public class LensFlareController : Component
{
    internal LensFlare? _leftTrackLensFlare;
    internal LensFlare? _rightTrackLensFlare;

    private LensFlare? _activeLensFlare;
    private Camera? _activeCamera;

    /// <summary>
    /// The negated dot product of the two directions is the cosine of how far the camera turns from
    /// facing the flare: 1 when they face each other, 0.5 at 60 degrees, 0 from 90 degrees on.
    /// </summary>
    public static float CalculatedFlareStrength(Camera camera, LensFlare flare) =>
        Math.Clamp(-Vector3.Dot(camera.Transform.Forward, flare.Transform.Forward), 0, 1);

    public void Init()
    {
        var status = ApplicationServices.Instance.GameStatusService;
        if (!status.IsSinglePlayer)
        {
            return;
        }

        var cameras = GameSceneServices.Instance.OrNull()?.GameCamerasController;
        var isRight = status.TrainsOnTracksSwitched;
        _activeCamera = isRight ? cameras.OrNull()?.RightCamera : cameras.OrNull()?.LeftCamera;
        _activeLensFlare = isRight ? _rightTrackLensFlare : _leftTrackLensFlare;
        _leftTrackLensFlare.OrNull()?.SceneObject.SetActive(!status.IsReversed && !isRight);
        _rightTrackLensFlare.OrNull()?.SceneObject.SetActive(!status.IsReversed && isRight);
    }

    protected override void Update()
    {
        if (_activeCamera != null && _activeLensFlare != null)
        {
            _activeLensFlare.Brightness = CalculatedFlareStrength(_activeCamera, _activeLensFlare);
        }
    }
}
