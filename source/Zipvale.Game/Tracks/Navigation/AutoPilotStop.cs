using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A trigger volume that immediately stops every player who enters it. Kept for other games.</summary>
public sealed class AutoPilotStop : Component, ITriggerListener
{
    public event Action<Player>? OnPlayerStop;

    public void OnTriggerEntered(Collider other)
    {
        if (other.GetComponent<Player>().OrNull() is { } player)
        {
            (player.CurrentVelocity, player.TargetVelocityRatio) = (0, 0);
            OnPlayerStop?.Invoke(player);
        }
    }

    public void OnTriggerLeft(Collider other) { }
}
