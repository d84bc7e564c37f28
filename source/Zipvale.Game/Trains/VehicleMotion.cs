using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Moves the parts of a train or wagon: wheels and rods by the distance that it covers, and the playful parts as the
/// file "Models/Moves" defines for each model.
/// </summary>
public sealed class VehicleMotion : Component
{
    /// <summary>
    /// Speed in track units a second at which the parts that depend on speed move at their normal pace.
    /// </summary>
    private const float FullSpeed = 200;

    private static readonly int s_speedParameter = Animator.HashOf(
        TrainWheelAnimationController.SPEED_MULTIPLIER_PARAMETER_NAME
    );

    private readonly List<(Transform Wheel, float Radius)> _wheels = [];
    private readonly List<MovingPart> _parts = [];
    private float _turned;
    private float _untilBlink = Dice.Range(1f, 4f);

    /// <summary>Name of the model, by which its moves are found.</summary>
    internal string _model = "";

    /// <summary>
    /// The animator to which a race train writes its velocity, as the parameter that
    /// <see cref="TrainWheelAnimationController"/> names. Without an animator, <see cref="Speed"/> must be set from
    /// outside.
    /// </summary>
    internal Animator? _wheelAnimator;

    /// <summary>Track units a second; negative when moving backwards.</summary>
    public float Speed { get; set; }

    /// <summary>
    /// The lowest pace, from 0 to 1, of the parts that follow the speed, so that a standing train can show them off.
    /// </summary>
    public float Eagerness { get; set; }

    /// <summary>Target for the parts that look around: a rival, or the player.</summary>
    public Transform? Target { get; set; }

    /// <summary>This and the next two each enable the moving parts that are assigned to them.</summary>
    public bool IsHappy { get; set; }
    public bool IsBoosting { get; set; }
    public bool IsJumping { get; set; }

    protected override void OnCreate()
    {
        foreach (var child in Transform)
        {
            if (child.Name.StartsWith("Wheel.", StringComparison.Ordinal))
            {
                _wheels.Add((child, child.LocalPosition.Y));
            }
        }

        foreach (var move in ModelMove.Of("Models/Moves", _model))
        {
            if (Transform.Find(move.Node) is { } node)
            {
                _parts.Add(new MovingPart(move, node));
            }
        }
    }

    protected override void Update()
    {
        if (_wheelAnimator != null)
        {
            Speed = _wheelAnimator.GetFloat(s_speedParameter) * TrainController.BASE_UNIT_VALUE;
        }

        var way = Speed * Time.DeltaTime / Transform.WorldScale.Y;
        _turned += way;
        foreach (var (wheel, radius) in _wheels)
        {
            wheel.Rotate(new Vector3(float.RadiansToDegrees(way / radius), 0, 0));
        }

        var shut = Blink();
        foreach (var part in _parts)
        {
            part.Step(
                part.Move.Kind == "blink" ? shut : PaceOf(part.Move),
                _wheels.Count > 0 ? _turned / _wheels[0].Radius : 0
            );
            if (part.Move.Kind == "look" && Target != null)
            {
                part.LookAt(Target.Position);
            }
        }
    }

    /// <summary>Returns how far both eyes are shut, from 0 to 1.</summary>
    private float Blink()
    {
        const float Length = 0.16f;
        _untilBlink -= Time.DeltaTime;
        if (_untilBlink < -Length)
        {
            // Sometimes it blinks twice in a row.
            _untilBlink = Dice.Value < 0.2f ? 0.12f : Dice.Range(1.5f, 5f);
        }

        return _untilBlink < 0 ? MathF.Sin(-_untilBlink / Length * MathF.PI) : 0;
    }

    private float PaceOf(ModelMove move) =>
        move.On switch
        {
            "always" => 1,
            "speed" => Math.Clamp(MathF.Abs(Speed) / FullSpeed, Eagerness, 1.5f),
            "happy" => IsHappy ? 1 : 0,
            "boost" => IsBoosting ? 1 : 0,
            "jump" => IsJumping ? 1 : 0,
            _ => 0,
        };
}
