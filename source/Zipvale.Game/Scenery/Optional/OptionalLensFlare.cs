namespace Zipvale.Game;

/// <summary>Hides the flares of its object and its children on devices and in modes without this effect.</summary>
public class OptionalLensFlare : OptionalVFX
{
    public override void Deactivate() => SceneObject.SetActive(false);
}
