namespace Zipvale.Game;

/// <summary>Hides the flares on and below its object where they are not wanted.</summary>
public class OptionalLensFlare : OptionalVFX
{
    public override void Deactivate() => SceneObject.SetActive(false);
}
