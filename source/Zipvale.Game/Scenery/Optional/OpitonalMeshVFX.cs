/*
 * Switches the listed objects on or off as OptionalVFX.Initialize decides; each entry must exist,
 * but the list may be empty.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Objects that only some devices show.</summary>
public class OpitonalMeshVFX : OptionalVFX
{
    internal List<Transform> _optionalMeshes = [];

    public override void Activate() => _optionalMeshes.ForEach(static mesh => mesh.SceneObject.SetActive(true));

    public override void Deactivate() => _optionalMeshes.ForEach(static mesh => mesh.SceneObject.SetActive(false));
}
