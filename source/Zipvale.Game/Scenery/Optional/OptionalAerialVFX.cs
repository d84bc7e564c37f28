namespace Zipvale.Game;

/// <summary>Things that fly round above the track on devices that can afford them.</summary>
public class OptionalAerialVFX : OptionalVFX
{
    internal List<AerialPathFollower> _aerialObjects = [];

    public override void CleanUp() => _aerialObjects.ForEach(static follower => follower.CleanUp());

    public override void Activate()
    {
        foreach (var follower in _aerialObjects)
        {
            follower.Load();
            follower.Activate();
        }
    }

    public override void Deactivate() => _aerialObjects.ForEach(static follower => follower.Deactivate());
}
