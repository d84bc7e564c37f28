namespace Zipvale.Game;

/// <summary>Glides to a target and stays there.</summary>
public class MoveToState : CameraState
{
    public CameraTarget CameraTarget { get; set; } = null!;

    public override void OnBegin()
    {
        base.OnBegin();
        GlideTo(CameraTarget.TargetPosition, CameraTarget.TargetLookAt);
    }

    public override string? GetNextStateId() => null;
}
