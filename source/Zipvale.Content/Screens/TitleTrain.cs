using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Tracks;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>
/// An engine that comes down the village street, stops to look at whoever is playing, and rolls on. After a while it
/// comes again.
/// </summary>
internal sealed class TitleTrain : Component
{
    private const float TopSpeed = 90;
    private const float Braking = 30;
    private const float HalfWheelbase = 8;

    internal TrackPlan _plan = TrackPlans.Meadow;
    internal Lane _lane;

    /// <summary>Places along the track: where the train begins, where it stops, and where it is out of sight.</summary>
    internal float _from;
    internal float _stop;
    internal float _end;

    /// <summary>Seconds for which the train waits at its stop.</summary>
    internal float _stay = 9;

    private VehicleMotion _engine = null!;
    private TrainFace _face = null!;
    private float _place;
    private float _left;

    /// <param name="look">The suffix of the engine's model, such as ".far" for distant engines.</param>
    public static TitleTrain Add(Transform parent, string engine, string look, Action<TitleTrain> author)
    {
        var train = SceneObject.Copy(Resources.Require<SceneObject>($"Models/Trains/{engine}{look}"), parent);
        train.Name = engine;
        train.Transform.LocalScale = new Vector3(Planting.ModelScale);
        VehicleLook.Dress(train, train.Transform);
        var motion = train.AddComponent<VehicleMotion>(motion => motion._model = engine);
        train.AddComponent<TrainFace>();
        var steam = new SceneObject("Steam", train.Transform.Find("CHIMNEY").OrNull() ?? train.Transform);
        steam.Transform.LocalEulerAngles = new Vector3(-90, 0, 0);
        steam.AddComponent<SteamStrokes>(strokes =>
        {
            strokes._vehicle = motion;
            strokes._puff = Resources.Load<Mesh>("Models/Scenery/SteamPuff");
        });
        train.AddComponent<BoxCollider>(static box =>
            (box.Center, box.Size) = (new Vector3(0, 1.5f, 0), new Vector3(2.4f, 3.4f, 3.8f))
        );
        return train.AddComponent(author);
    }

    /// <summary>Answers a touch.</summary>
    public void Whistle()
    {
        AudioManager.Instance.PlaySFX("Whistle_" + Name);
        _face.Show(Mood.Laugh, 1.6f);
        _engine.IsHappy = true;
        Tweens.Delay(1.6f, () => _engine.IsHappy = false, _engine);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _engine = GetComponent<VehicleMotion>()!;
        _face = GetComponent<TrainFace>()!;
        // The train already stands at its stop when the screen opens.
        (_place, _left) = (_stop, _stay);
        Stand();
    }

    protected override void Update()
    {
        base.Update();
        if (_left > 0)
        {
            Wait();
            return;
        }

        var way = _stop - _place;
        var wanted = way > 0 ? MathF.Min(TopSpeed, MathF.Sqrt(2 * Braking * way) + 1) : TopSpeed;
        _engine.Speed = MathF.Min(wanted, _engine.Speed + Braking * Time.DeltaTime);
        var next = _place + _engine.Speed * Time.DeltaTime;
        if (_place < _stop && next >= _stop)
        {
            (next, _left, _engine.Speed) = (_stop, _stay, 0);
            _face.Show(Mood.Laugh, 2);
        }

        _place = next < _end ? next : _from;
        Stand();
    }

    private void Wait()
    {
        _left -= Time.DeltaTime;
        if (_left <= 0)
        {
            _face.Show(Mood.Surprise, 0.8f);
        }
    }

    /// <summary>Places the engine with both ends on the rails.</summary>
    private void Stand()
    {
        var front = _plan.At(_place + HalfWheelbase, _lane);
        var back = _plan.At(_place - HalfWheelbase, _lane);
        Transform.SetPositionAndRotation(
            (front.Position + back.Position) / 2 + front.Up * Railway.RailTop,
            Rotations.Look(front.Position - back.Position, front.Up)
        );
    }
}
