using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A trigger volume that reports the drivers who enter and leave it.</summary>
public sealed class PlayerDetector : Component, ITriggerListener
{
    /// <summary>
    /// Whether vehicles without a <see cref="Player"/> are reported too, as if the first player drove them.
    /// </summary>
    internal bool _canDetectOtherVehicles;

    public event Action<Player>? OnPlayerEnter;
    public event Action<Player>? OnPlayerExit;

    /// <summary>
    /// If set, <see cref="OnPlayerEnter"/> is raised only for this vehicle, as if the first player drove it.
    /// </summary>
    public VehicleBase? TargetVehicle { get; set; }

    private static Player? FirstPlayer => PlayerManager.Instance.OrNull()?.FirstPlayer;

    public void OnTriggerEntered(Collider other)
    {
        var player =
            TargetVehicle == null ? DriverOf(other)
            : VehicleOf(other) == TargetVehicle ? FirstPlayer
            : null;
        if (player != null)
        {
            OnPlayerEnter?.Invoke(player);
        }
    }

    public void OnTriggerLeft(Collider other)
    {
        if (DriverOf(other).OrNull() is { } player)
        {
            OnPlayerExit?.Invoke(player);
        }
    }

    private Player? DriverOf(Collider other) =>
        other.GetComponent<Player>().OrNull()
        ?? (_canDetectOtherVehicles && VehicleOf(other) != null ? FirstPlayer : null);

    private static VehicleBase? VehicleOf(Collider other) => other.SceneObject.GetComponentInParent<VehicleBase>();
}
