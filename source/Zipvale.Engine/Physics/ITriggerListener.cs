namespace Zipvale.Engine;

/// <summary>A component beside a trigger volume that is notified of colliders that enter or leave.</summary>
public interface ITriggerListener
{
    void OnTriggerEntered(Collider other);

    /// <summary>
    /// Also called when the other collider is disabled inside the volume, but not when it is destroyed.
    /// </summary>
    void OnTriggerLeft(Collider other);
}
