using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>A train that rolls onto the turntable, stays until it is sent on, and rolls away.</summary>
internal sealed class RollingGuest : Component
{
    /// <summary>The distance from the middle of the table at which trains appear.</summary>
    private const float Away = 165;
    private const float Braking = 330;
    private const float TopSpeed = 420;

    /// <summary>How much further forwards an engine with a wagon stops, so that the whole train is centred.</summary>
    private const float WagonShift = 8;

    /// <summary>Seconds after which the train's name is said, because the whistle plays first.</summary>
    private const float NameDelay = 0.9f;

    /// <summary>Seconds after which a train that nobody touches hops by itself.</summary>
    private const float Patience = 6;

    private TrainVisual _look = null!;
    private TrainMood _mood = null!;
    private Transform _disc = null!;
    private Transform _rails = null!;
    private float _rest;
    private float _speed;
    private int _leaving;
    private float _untilBored = Patience;

    /// <summary>Whether the train stands on the table, and turns with it.</summary>
    public bool IsThere { get; private set; }

    /// <param name="way">1 if the train comes out of the tunnel, -1 if it comes backwards from the other end.</param>
    public static RollingGuest Add(GameEnums.eTrainIDs train, Transform disc, Transform attraction, int way)
    {
        var trains = ApplicationServices.Instance.TrainResourcesService;
        var look = trains.GetTrainVisualInstance(train)!;
        look.Init(null);
        trains.LoadWagons(train);
        look.InstantiateWagonsForMenus(train);
        // Creates the train's boost, because `Init` creates none for a train that nobody drives.
        look.TrainVFXController!.ResetBoostVFX();
        look.SceneObject.SetLayerOfTree(GameLayers.Landscape);
        look.AddComponent<BoxCollider>(static box =>
            (box.Center, box.Size) = (new Vector3(0, 13, 0), new Vector3(22, 27, 36))
        );
        look.GetComponentInChildren<TrainFace>()!.Target = attraction;
        foreach (var motion in look.SceneObject.GetComponentsInChildren<VehicleMotion>())
        {
            motion.Target = attraction;
        }

        var guest = look.AddComponent<RollingGuest>();
        (guest._look, guest._mood) = (look, look.GetComponent<TrainMood>()!);
        (guest._disc, guest._rails) = (disc, disc.Parent!);
        guest._rest = GameConstants.TRAIN_IDS_TO_WAGON_PREFAB_PATH.ContainsKey(train) ? WagonShift : 0;
        look.Transform.SetParent(guest._rails, keepWorldPlacement: false);
        look.Transform.LocalPosition = new Vector3(0, TurntableLand.RailTop, -way * Away);
        return guest;
    }

    public void Leave(int way)
    {
        _leaving = way;
        IsThere = false;
        Transform.SetParent(_rails);
        _look.TrainVFXController!.CancelBoostAnimation();
    }

    public void Whistle()
    {
        AudioManager.Instance.PlaySFX(_look.TrainSFXWhistle);
        Hop();
    }

    public void Boost(float seconds)
    {
        var effects = _look.TrainVFXController!;
        var kind = GameConstants.TRAIN_IDS_TO_BOOST_TYPE[_look.TrainID];
        if (GameConstants.BOOST_TYPE_SFX.TryGetValue(kind, out var sound))
        {
            AudioManager.Instance.PlaySFX(sound);
        }

        effects.PlayBoostAnimation(seconds);
        Tweens.Kill(effects);
        Tweens.Delay(seconds, effects.CancelBoostAnimation, this).SetId(effects);
    }

    protected override void Update()
    {
        if (!IsThere)
        {
            Roll();
        }
        else if ((_untilBored -= Time.DeltaTime) < 0)
        {
            Hop();
        }

        var isBoosting = _look.TrainVFXController!.CurrentBoostVFX.OrNull() is { IsActive: true };
        _look.CurrentTrainVelocity = (isBoosting ? 260 : _speed) / TrainController.BASE_UNIT_VALUE;
        _look.TrainAnimationController!.WheelController!.UpdateSpeedMultiplier(_look.CurrentTrainVelocity);
    }

    private void Roll()
    {
        var at = Transform.LocalPosition;
        if (_leaving != 0)
        {
            _speed = Math.Clamp(_speed + _leaving * Braking * 1.6f * Time.DeltaTime, -TopSpeed, TopSpeed);
        }
        else
        {
            var way = _rest - at.Z;
            _speed = MathF.CopySign(MathF.Min(MathF.Sqrt(2 * Braking * MathF.Abs(way)) + 4, TopSpeed), way);
        }

        var next = at.Z + _speed * Time.DeltaTime;
        if (_leaving == 0 && (at.Z - _rest) * (next - _rest) <= 0)
        {
            next = _rest;
            Arrive();
        }

        // If the table was turning when the train left it, the train still has to line up with the rails.
        var settling = MathF.Min(Time.DeltaTime * 12, 1);
        Transform.LocalRotation = Quaternion.Slerp(Transform.LocalRotation, Quaternion.Identity, settling);
        Transform.LocalPosition = new Vector3(at.X * (1 - settling), at.Y, next);
        if (MathF.Abs(next) > Away * 1.2f)
        {
            Destroy(SceneObject);
        }
    }

    private void Arrive()
    {
        (IsThere, _speed) = (true, 0);
        Transform.SetParent(_disc);
        Whistle();
        var name = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[_look.TrainID].ToUpperInvariant();
        Tweens.Delay(
            NameDelay,
            () =>
            {
                if (IsThere)
                {
                    CustomVOController.PlayVoiceOver("CHAR_NAME_" + name);
                }
            },
            this
        );
    }

    private void Hop()
    {
        _untilBored = Patience;
        _mood.Cheer(1.7f);
        var body = _look.TrainVisualAnchorsDictionary[TrainVisual.eTrainVisualAnchors.BODY_ANIMATION_ANCHOR]!;
        Tweens.Kill(body, complete: true);
        body.PunchScale(new Vector3(-0.06f, 0.12f, -0.06f), 0.5f, 5).SetId(body);
    }
}
