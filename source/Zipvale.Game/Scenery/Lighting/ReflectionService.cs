/*
 * Draws a mirrored picture of the scene for a registered camera just before that camera draws.
 * Init creates one texture and one disabled camera, and subscribes to the draw events. The handler
 * before a draw aligns the mirror camera with the drawing one, looks for the ground in its view
 * and fills the texture; the handler after a draw turns the reflection off again. All registered
 * cameras share the texture, so its content suits only the camera that is drawing. CleanUp undoes
 * Init and also forgets the registered cameras, which must then be registered again.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.TierService;

namespace Zipvale.Game;

/// <summary>
/// Mirrors the scene in water and ice. Before a race camera draws, a hidden camera draws the scene as it is mirrored in
/// the ground, into a texture that all shaders can read.
/// </summary>
public class ReflectionService : ZVLGameService
{
    public const float GROUND_RAYCAST_MAX_DISTANCE = 1000;
    public const string MIRROR_REFLECTION_TEXTURE_NAME = "_MirrorReflection";
    public const string MIRROR_CAMERA_GAME_OBJECT_NAME = "ReflectionCameraHolder";
    public const string REFLECTION_TEXTURE_ID = "_ReflectionTex";

    /// <summary>1 while the texture belongs to the rendering camera; at 0, shaders reflect only the sky.</summary>
    private const string HasReflectionId = "_HasReflection";

    /// <summary>
    /// The size for LOW is not used, because Init returns on that tier before it creates a texture.
    /// </summary>
    private static readonly Dictionary<eDeviceTier, int> s_featureStatusToTextureSize = new()
    {
        [eDeviceTier.LOW] = 0,
        [eDeviceTier.MID] = 256,
        [eDeviceTier.HIGH] = 512,
    };

    /// <summary>How far the mirror lies above the ground.</summary>
    internal float _clipPlaneOffset = 0.07f;

    /// <summary>The layers that are mirrored. The water must not be among them: it reads the texture.</summary>
    internal int _layerMask = 1 << Layers.Default;

    private readonly List<Camera> _registeredCameras = [];
    private Camera? _reflectionCamera;
    private RenderTexture? _reflectionTexture;
    private bool _isInit;
    private eDeviceTier _currentTier;
    private int _textureSize = 1024;

    private static GameCamerasController? Cameras => GameSceneServices.Instance.OrNull()?.GameCamerasController;

    /// <summary>Fills a matrix that mirrors points in a plane, given as its normal and its distance.</summary>
    public static void CalculateReflectionMatrix(out Matrix4x4 reflectionMatrix, Vector4 plane) =>
        reflectionMatrix = Matrix4x4.CreateReflection(new Plane(plane));

    /// <summary>
    /// Has no effect while the application services are missing, on a repeated call without CleanUp
    /// in between, or on the LOW tier, where no handler is attached.
    /// </summary>
    public override void Init()
    {
        if (ApplicationServices.IsInstanceNull || _isInit)
        {
            return;
        }

        _currentTier = ApplicationServices.Instance.TierService.GetTierForFeature(eFeatureID.SCALABLE_VFX);
        if (_currentTier == eDeviceTier.LOW)
        {
            return;
        }

        _textureSize = s_featureStatusToTextureSize[_currentTier];
        CreateMirrorObjects();
        if (Cameras != null)
        {
            // Removing first keeps each handler attached only once; removing one that is not
            // attached does nothing.
            Unsubscribe();
            Camera.BeforeDraw += OnCameraPreRender;
            Camera.AfterDraw += OnCameraPostRender;
        }

        _isInit = true;
    }

    public override void CleanUp()
    {
        // Shaders let go of the texture before it is destroyed.
        Shader.SetGlobalTexture(REFLECTION_TEXTURE_ID, null);
        Shader.SetGlobalFloat(HasReflectionId, 0);
        Destroy(_reflectionTexture);
        Destroy(_reflectionCamera.OrNull()?.SceneObject);
        (_reflectionTexture, _reflectionCamera) = (null, null);
        _registeredCameras.Clear();
        // The events are static: handlers left on them would keep this service in memory and go on
        // being called.
        Unsubscribe();
        _isInit = false;
    }

    /// <summary>
    /// Ignores null and cameras already in the list, so a single UnregisterCamera is enough however
    /// often a camera was registered.
    /// </summary>
    public void RegisterCamera(Camera? targetCamera)
    {
        if (targetCamera != null && !_registeredCameras.Contains(targetCamera))
        {
            _registeredCameras.Add(targetCamera);
        }
    }

    public void UnregisterCamera(Camera targetCamera) => _registeredCameras.Remove(targetCamera);

    /// <summary>
    /// Returns the mirror that is visible at the edge of a camera's view nearest to the ground, or null.
    /// </summary>
    public Transform? GetGroundTransform(Camera targetCamera)
    {
        var (x, y) = (0.5f, 0f);
        if (Cameras.OrNull()?.GetVehicleForCamera(targetCamera).OrNull() is { } vehicle)
        {
            // An upright vehicle has the ground at the bottom edge (y = 0), an overturned one at
            // the top (y = 1). The roll picks the side: 30 degrees gives x = 0, 330 gives x = 1,
            // while 5 or 185 stay in the middle.
            y = vehicle.Transform.Up.Y > 0 ? 0 : 1;
            x = vehicle.Transform.LocalEulerAngles.Z switch
            {
                > 15 and < 180 => 0,
                >= 195 => 1,
                _ => 0.5f,
            };
        }

        // The ray tests only this layer, so other colliders in between do not stop it.
        var mirrors = 1 << GameConstants.LayerRelated.REFLECTION_REBOUND_LAYER;
        return Physics.Cast(targetCamera.ViewportToRay(x, y), out var hit, GROUND_RAYCAST_MAX_DISTANCE, mirrors)
            ? hit.Collider.Transform
            : null;
    }

    /// <summary>Returns the mirror's plane in camera space.</summary>
    public Vector4 CameraSpacePlane(Camera cam, Vector3 pos, Vector3 normal, float sideSign)
    {
        var view = cam.ViewMatrix;
        // The point is transformed as a position, but the normal as a direction, which the view's
        // translation must not shift.
        var point = Vector3.Transform(pos + normal * _clipPlaneOffset, view);
        var direction = Vector3.Normalize(Vector3.TransformNormal(normal, view)) * sideSign;
        // The last component makes the plane equation zero for points on the plane: point (0, 0,
        // -5) with direction (0, 0, 1) gives 5.
        return new Vector4(direction, -Vector3.Dot(point, direction));
    }

    protected override void OnDestroyed() => CleanUp();

    private void CreateMirrorObjects()
    {
        if (Cameras == null)
        {
            return;
        }

        if (_reflectionTexture == null)
        {
            _reflectionTexture = new RenderTexture(_textureSize, _textureSize)
            {
                Name = MIRROR_REFLECTION_TEXTURE_NAME + InstanceId,
            };
        }

        if (_reflectionCamera == null)
        {
            var holder = new SceneObject(MIRROR_CAMERA_GAME_OBJECT_NAME, Transform) { IsHidden = true };
            // The camera stays disabled because UpdateReflections draws it by hand. The layers and
            // the target are read only here, so changing _layerMask later has no effect on an
            // existing mirror camera.
            _reflectionCamera = holder.AddComponent<Camera>(camera =>
            {
                (camera.IsEnabled, camera.DrawsShadows) = (false, false);
                (camera.LayerMask, camera.Target) = (_layerMask, _reflectionTexture);
            });
        }
    }

    private void OnCameraPreRender(Camera targetCamera)
    {
        if (_isInit && _registeredCameras.Contains(targetCamera) && targetCamera.IsActiveAndEnabled)
        {
            PositionCamera(targetCamera);
            UpdateReflections(targetCamera);
        }
    }

    /// <summary>
    /// Runs after any camera, so that one without a mirror in view does not show the picture made
    /// for the camera before it.
    /// </summary>
    private void OnCameraPostRender(Camera camera) => Shader.SetGlobalFloat(HasReflectionId, 0);

    private void PositionCamera(Camera targetCamera)
    {
        if (_reflectionCamera.OrNull() is not { } mirror)
        {
            return;
        }

        mirror.Transform.SetParent(targetCamera.Transform, keepWorldPlacement: false);
        (mirror.Transform.LocalPosition, mirror.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        (mirror.Near, mirror.Far) = (targetCamera.Near, targetCamera.Far);
        (mirror.IsOrthographic, mirror.OrthographicSize) = (targetCamera.IsOrthographic, targetCamera.OrthographicSize);
        (mirror.FieldOfView, mirror.Aspect) = (targetCamera.FieldOfView, targetCamera.Aspect);
    }

    private void UpdateReflections(Camera targetCamera)
    {
        if (_reflectionCamera.OrNull() is not { } mirror || GetGroundTransform(targetCamera).OrNull() is not { } ground)
        {
            return;
        }

        var (point, normal) = (ground.Position, ground.Up);
        // The offset raises the plane along its normal: for level ground at height 2 the distance
        // is -2.07, so an eye at height 5 is mirrored to -0.86.
        CalculateReflectionMatrix(
            out var reflection,
            new Vector4(normal, -Vector3.Dot(normal, point) - _clipPlaneOffset)
        );
        // Vectors are multiplied from the left, so a point is mirrored first and then seen from
        // the target camera.
        mirror.ViewMatrix = reflection * targetCamera.ViewMatrix;
        // The mirror's plane becomes the near plane, which cuts off what lies below the ground and
        // would otherwise cover the reflection. CameraSpacePlane reads the mirror's view matrix,
        // so that must be set before.
        mirror.ProjectionMatrix = Projection.WithNearPlane(
            targetCamera.ProjectionMatrix,
            CameraSpacePlane(mirror, point, normal, 1)
        );

        var eye = targetCamera.Transform.Position;
        mirror.Transform.Position = Vector3.Transform(eye, reflection);
        mirror.Transform.EulerAngles = targetCamera.Transform.EulerAngles with { X = 0 };
        // Mirroring reverses the winding of triangles, so without this the front faces would be
        // culled. The setting is global and must be put back even if drawing fails, or later
        // cameras would draw inside out.
        Graphics.InvertsCulling = true;
        try
        {
            mirror.Draw();
        }
        finally
        {
            Graphics.InvertsCulling = false;
            mirror.Transform.Position = eye;
        }

        Shader.SetGlobalTexture(REFLECTION_TEXTURE_ID, _reflectionTexture);
        // Set only after the mirror has been drawn, because OnCameraPostRender clears the flag
        // whenever a draw ends.
        Shader.SetGlobalFloat(HasReflectionId, 1);
    }

    private void Unsubscribe()
    {
        Camera.BeforeDraw -= OnCameraPreRender;
        Camera.AfterDraw -= OnCameraPostRender;
    }
}
