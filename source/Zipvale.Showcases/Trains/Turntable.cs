using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>
/// Calls one train after the other onto the turntable. The train there looks at the child or its finger, whistles and
/// laughs when touched, and can show its boost. A touch beside the train turns the table once round.
/// </summary>
internal sealed class Turntable : Act
{
    private const float BoostLength = 2.4f;

    /// <summary>Minimum length of a swipe, as a share of the screen's width.</summary>
    private const float Swipe = 0.07f;

    /// <summary>Seconds after which a resting mouse is ignored.</summary>
    private const float MouseInterest = 2;

    internal Transform _disc = null!;
    internal TavroSprite _name = null!;
    internal TavroSprite _boostIcon = null!;
    internal UIButton _next = null!;
    internal UIButton _previous = null!;
    internal UIButton _whistle = null!;
    internal UIButton _boost = null!;
    internal UIButton _toLineUp = null!;

    private readonly GameEnums.eTrainIDs[] _trains = [.. GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Keys.Order()];
    private Transform _attraction = null!;
    private RollingGuest? _guest;
    private Tween? _turn;
    private int _place;
    private (int Finger, Vector2 Start)? _swipe;
    private Vector2 _mouse;
    private float _mouseLeft;

    public GameEnums.eTrainIDs Train => _trains[_place];

    public override void Enter()
    {
        base.Enter();
        _eye.FieldOfView = 27;
        _eye.Transform.Position = new Vector3(0, 33, -112);
        _eye.Transform.LookAt(new Vector3(0, 13.5f, 0));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _attraction = new SceneObject("Attraction", Transform).Transform;
        _next.ButtonDownResponse += () => Step(1);
        _previous.ButtonDownResponse += () => Step(-1);
        _whistle.ButtonDownResponse += () => _guest!.Whistle();
        _boost.ButtonDownResponse += () => _guest!.Boost(BoostLength);
        _window.TouchStarted += (_, finger) => OnTouched(finger);
        _window.TouchMoved += (_, finger) => OnMoved(finger);
        Call(1);
    }

    protected override void Update()
    {
        base.Update();
        _attraction.Position = FindAttraction() is { } pixel
            ? _eye.ScreenToWorld(new Vector3(pixel, 60))
            : _eye.Transform.Position;
    }

    /// <summary>
    /// Sends the train away and calls the next one or, if `way` is -1, the previous one, which comes backwards.
    /// </summary>
    private void Step(int way)
    {
        _place = (_place + way + _trains.Length) % _trains.Length;
        _turn?.Kill();
        _turn = _disc.TurnLocalTo(Quaternion.Identity, 0.2f);
        _guest!.Leave(way);
        Call(way);
    }

    private void Call(int way)
    {
        _guest = RollingGuest.Add(Train, _disc, _attraction, way);
        GenericFunctions.SetTrainNameImage(Train, "", _name);
        GenericFunctions.SetBoostIcon(GameConstants.TRAIN_IDS_TO_BOOST_TYPE[Train], _boostIcon);
        Pop(_name.Transform);
        Pop(_boostIcon.Transform);
    }

    private static void Pop(Transform part)
    {
        part.LocalScale = new Vector3(0.4f, 0.4f, 1);
        part.ScaleTo(1, 0.45f).SetEase(Ease.OutBack);
    }

    private void OnTouched(TouchEvent finger)
    {
        _swipe = (finger.FingerId, finger.Position);
        if (!Physics.Cast(_eye.ScreenToRay(finger.Position), out var hit))
        {
            return;
        }

        if (hit.Collider.GetComponent<RollingGuest>() is { } guest)
        {
            guest.Whistle();
        }
        else if (_guest!.IsThere && _turn is not { IsAlive: true })
        {
            AudioManager.Instance.PlaySFX("ZVL2_CS_NextTrain");
            _turn = _disc.TurnBy(new Vector3(0, 360, 0), 2.6f).SetEase(Ease.InOutQuad);
        }
    }

    private void OnMoved(TouchEvent finger)
    {
        if (_swipe is not var (id, start) || id != finger.FingerId)
        {
            return;
        }

        var way = finger.Position.X - start.X;
        if (MathF.Abs(way) > Swipe * Screen.Width)
        {
            _swipe = null;
            Step(MathF.Sign(way));
        }
    }

    /// <summary>The finger on the screen, or a mouse that has just moved.</summary>
    private Vector2? FindAttraction()
    {
        if (Input.TouchCount > 0)
        {
            return Input.GetTouch(0).Position;
        }

        _mouseLeft = Input.MousePosition == _mouse ? _mouseLeft - Time.DeltaTime : MouseInterest;
        _mouse = Input.MousePosition;
        return _mouseLeft > 0 ? _mouse : null;
    }
}
