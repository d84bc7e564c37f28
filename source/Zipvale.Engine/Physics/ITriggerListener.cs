namespace Zipvale.Engine;

/// <summary>A component beside a trigger volume that wants to know who comes and goes.</summary>
public interface ITriggerListener
{
    void OnTriggerEntered(Collider other);

    /// <summary>Also told when the other is switched off inside the volume, but not when it is destroyed.</summary>
    void OnTriggerLeft(Collider other);
}
