/*
 * Answers ray and point queries by testing the active colliders one by one, and reports at a fixed
 * pace which colliders came into or left each trigger. The queries leave the geometry to `IsHit`
 * and `Covers`, and filter by layer themselves. `RunFrame` counts down `s_untilStep`; when it runs
 * out, `NotifyExits` and then `NotifyEntries` compare a trigger's `Inside` list with what touches
 * it now. Both update that list before `Notify` runs the listeners. Listeners may disable or
 * destroy colliders, so the loops check their state again at each turn.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Queries on the colliders of the loaded scenes, and the step that notifies trigger listeners. There
/// are no bodies and no forces.
/// </summary>
public static class Physics
{
    /// <summary>
    /// Time left before the next trigger check. It starts at 0, so the first frame already checks.
    /// </summary>
    private static float s_untilStep;

    /// <summary>The default layers of a query.</summary>
    public static int DefaultLayers { get; set; } = Layers.All;

    /// <summary>Finds the nearest collider along a ray; triggers are ignored.</summary>
    public static bool Cast(
        in Ray ray,
        out RayHit hit,
        float maxDistance = float.PositiveInfinity,
        int? layerMask = null
    )
    {
        hit = default;
        var mask = layerMask ?? DefaultLayers;
        var nearest = maxDistance;
        foreach (var collider in Collider.Active)
        {
            // The shift binds tighter than `&`: layer 3 tests the bit of value 8. The first hit
            // may lie exactly at `maxDistance`; after that only a strictly nearer one replaces it,
            // so of two equal hits the earlier in the active list stays.
            if (
                !collider.IsTrigger
                && (mask & 1 << collider.SceneObject.Layer) != 0
                && collider.IsHit(ray, nearest, out var distance, out var normal)
                && (hit.Collider is null || distance < nearest)
            )
            {
                nearest = distance;
                hit = new RayHit(collider, distance, ray.At(distance), normal);
            }
        }

        return hit.Collider is not null;
    }

    /// <summary>Adds every collider along a ray, triggers too, the nearest first.</summary>
    public static void CastAll(
        in Ray ray,
        List<RayHit> hits,
        float maxDistance = float.PositiveInfinity,
        int? layerMask = null
    )
    {
        // Hits that the caller's list already holds stay in front, untouched; only those from this
        // index on are sorted.
        var first = hits.Count;
        var mask = layerMask ?? DefaultLayers;
        foreach (var collider in Collider.Active)
        {
            if (
                (mask & 1 << collider.SceneObject.Layer) == 0
                || !collider.IsHit(ray, maxDistance, out var distance, out var normal)
            )
            {
                continue;
            }

            // Equal distances keep the order in which the colliders became active.
            var place = hits.Count;
            // Searches from the end: with hits at 2 and 5 in place, one at 3 passes the 5 and goes
            // between them.
            while (place > first && hits[place - 1].Distance > distance)
            {
                place--;
            }

            hits.Insert(place, new RayHit(collider, distance, ray.At(distance), normal));
        }
    }

    /// <summary>Adds every flat collider that covers a point of the world.</summary>
    public static void FindAt(Vector2 point, List<Collider2D> found, int? layerMask = null)
    {
        var mask = layerMask ?? DefaultLayers;
        foreach (var collider in Collider2D.Active)
        {
            if ((mask & 1 << collider.SceneObject.Layer) != 0 && collider.Covers(point))
            {
                found.Add(collider);
            }
        }
    }

    internal static void RunFrame()
    {
        s_untilStep -= Time.DeltaTime;
        if (s_untilStep > 0)
        {
            return;
        }

        // Nothing moves between the steps of one frame, so one check is enough.
        s_untilStep %= Time.FixedStep;
        // The remainder keeps its minus sign, so the sum is above 0. With a step of 0.02, -0.05
        // becomes -0.01 and then 0.01: the delay shortens the next wait, and skipped steps are not
        // made up for.
        s_untilStep += Time.FixedStep;
        using var colliders = TemporaryList<Collider>.Of(Collider.Active);
        foreach (var trigger in colliders.Items)
        {
            // A listener may have destroyed it.
            if (trigger is { IsDestroyed: false, IsTrigger: true })
            {
                NotifyExits(trigger);
                NotifyEntries(trigger, colliders.Items);
            }
        }
    }

    private static void NotifyExits(Collider trigger)
    {
        if (trigger.Inside is not { } inside)
        {
            return;
        }

        // Runs backwards, so that `RemoveAt` doesn't shift the entries still to be visited. It
        // stops once a listener has destroyed the trigger.
        for (var i = inside.Count - 1; i >= 0 && !trigger.IsDestroyed; i--)
        {
            var other = inside[i];
            if (other.IsDestroyed)
            {
                inside.RemoveAt(i);
            }
            else if (!other.IsActiveAndEnabled || !Overlaps.AreTouching(trigger, other))
            {
                inside.RemoveAt(i);
                Notify(trigger, other, hasEntered: false);
            }
        }
    }

    private static void NotifyEntries(Collider trigger, List<Collider> colliders)
    {
        foreach (var other in colliders)
        {
            // A missing `Inside` list counts as empty. The overlap test, the costliest, comes
            // last.
            if (
                !other.IsTrigger
                && trigger.IsActiveAndEnabled
                && other.IsActiveAndEnabled
                && trigger.Inside?.Contains(other) != true
                && Overlaps.AreTouching(trigger, other)
            )
            {
                (trigger.Inside ??= []).Add(other);
                Notify(trigger, other, hasEntered: true);
            }
        }
    }

    private static void Notify(Collider trigger, Collider other, bool hasEntered)
    {
        using var listeners = TemporaryList<ITriggerListener>.Rent();
        trigger.SceneObject.GetComponents(listeners.Items);
        foreach (var listener in listeners.Items)
        {
            // Each listener has its own `try`, so one that throws neither silences the others nor
            // ends the step.
            try
            {
                if (hasEntered)
                {
                    listener.OnTriggerEntered(other);
                }
                else
                {
                    listener.OnTriggerLeft(other);
                }
            }
            catch (Exception exception)
            {
                Log.Exception(exception, trigger);
            }
        }
    }
}

/// <summary>Where a ray met a collider.</summary>
public readonly record struct RayHit(Collider Collider, float Distance, Vector3 Point, Vector3 Normal);
