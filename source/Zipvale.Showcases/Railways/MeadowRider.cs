using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Tracks;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>A train that rolls round and round on one lane, its wagons behind it.</summary>
internal sealed class MeadowRider : Component
{
    internal TrackPlan _plan = TrackPlans.Meadow;
    internal Lane _lane = Lane.Left;
    internal float _speed = 60;

    /// <summary>The middle of the engine, along the lap.</summary>
    internal float _place;

    /// <summary>Engine first, each with its distance behind the engine's middle.</summary>
    internal List<(VehicleMotion Vehicle, float Behind)> _vehicles = [];

    internal TrainFace? _face;
    internal AudioClip? _whistle;

    public float Place => _place;

    /// <summary>Answers a touch.</summary>
    public void Whistle()
    {
        var engine = _vehicles[0].Vehicle;
        engine.GetComponentInChildren<AudioSource>().OrNull()?.PlayOneShot(_whistle);
        _face.OrNull()?.Show(Mood.Laugh, 1.6f);
        engine.IsHappy = true;
        Tweens.Delay(1.6f, () => engine.IsHappy = false, engine);
    }

    protected override void Update()
    {
        // The speed varies a little, so that the two trains take turns in front.
        var pace = _speed * (1 + 0.14f * MathF.Sin(Time.Now * 0.35f + (int)_lane));
        _place += pace * Time.DeltaTime;
        foreach (var (vehicle, behind) in _vehicles)
        {
            vehicle.Speed = pace;
            Stand(vehicle.Transform, _place - behind);
        }
    }

    /// <summary>
    /// Places a vehicle with both ends on the rails, so that its middle cuts the corners like a real one's.
    /// </summary>
    private void Stand(Transform vehicle, float place)
    {
        const float HalfWheelbase = 8;
        var front = _plan.At(place + HalfWheelbase, _lane);
        var back = _plan.At(place - HalfWheelbase, _lane);
        var up = Vector3.Normalize(front.Up + back.Up);
        vehicle.SetPositionAndRotation(
            (front.Position + back.Position) / 2 + up * Railway.RailTop,
            Rotations.Look(front.Position - back.Position, up)
        );
    }
}
