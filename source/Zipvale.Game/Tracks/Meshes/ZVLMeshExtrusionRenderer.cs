using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The track of a race: built once, while its scene loads. A prebuilt mesh in the resources under the track's
/// and the renderer's names replaces it on fast devices. If the path changes later, call <see cref="ClearMesh"/> before
/// the mesh is updated.
/// </summary>
public sealed class ZVLMeshExtrusionRenderer : MeshExtrusionRenderer
{
    internal string _meshName = "";

    private static bool HasFastDevice =>
        !ApplicationServices.IsInstanceNull
        && ApplicationServices.Instance.TierService.GetTierForFeature(TierService.eFeatureID.TRACK_DEFINITION)
            == TierService.eDeviceTier.HIGH;

    /// <summary>How finely this device's tracks are built.</summary>
    public static float DeviceDefinition => HasFastDevice ? HD_TRACK_DEFINITION : SD_TRACK_DEFINITION;

    public override void Initialize()
    {
        base.Initialize();
        if (HasFastDevice)
        {
            LoadHD();
        }
    }

    public void LoadHD() => LoadMesh("HD");

    public void LoadSD() => LoadMesh("SD");

    /// <summary>Removes the mesh, so that <see cref="TrackPathRenderer.UpdateMesh()"/> builds it again.</summary>
    public void ClearMesh() => UpdateMesh(null);

    protected override Mesh CreateMesh(int quadCount) => Mesh != null ? Mesh : base.CreateMesh(quadCount);

    private void LoadMesh(string definitionName)
    {
        var path = $"Meshes/Tracks/{SceneObject.Scene.Name}/{definitionName}/{_meshName}";
        if (_meshName.Length > 0 && Resources.Exists(path))
        {
            Resources.LoadAsync<Mesh>(path).Completed += MeshLoaded;
        }
    }

    private void MeshLoaded(AsyncOperation request)
    {
        var mesh = ((ResourceRequest<Mesh>)request).Asset;
        if (this != null && mesh != null)
        {
            UpdateMesh(mesh);
        }
    }
}
