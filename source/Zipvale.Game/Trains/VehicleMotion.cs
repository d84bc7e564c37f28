using System.Numerics;
using System.Text.Json;
using Zipvale.Engine;

namespace Zipvale.Game.Trains;

/// <summary>
/// Moves the parts of a train or wagon: wheels and rods with the way it makes, and the things that make a child point as
/// the file "Models/Moves" tells for each model.
/// </summary>
public sealed class VehicleMotion : Component
{
    /// <summary>Speed at which the parts that follow it move at their full pace, in units a second.</summary>
    private const float FullSpeed = 200;

    private static Dictionary<string, Move[]>? s_moves;

    private readonly List<(Transform Wheel, float Radius)> _wheels = [];
    private readonly List<MovingPart> _parts = [];
    private float _turned;

    /// <summary>Name of the model, by which its moves are found.</summary>
    internal string _model = "";

    /// <summary>Units a second, backwards below 0.</summary>
    public float Speed { get; set; }

    /// <summary>While it is set, the parts that show joy move.</summary>
    public bool IsHappy { get; set; }

    protected override void OnCreate()
    {
        foreach (var child in Transform)
        {
            if (child.Name.StartsWith("Wheel.", StringComparison.Ordinal))
            {
                _wheels.Add((child, child.LocalPosition.Y));
            }
        }

        foreach (var move in MovesOf(_model))
        {
            if (Transform.Find(move.Node) is { } node)
            {
                _parts.Add(new MovingPart(move, node));
            }
        }
    }

    protected override void Update()
    {
        var way = Speed * Time.DeltaTime / Transform.WorldScale.Y;
        _turned += way;
        foreach (var (wheel, radius) in _wheels)
        {
            wheel.Rotate(new Vector3(float.RadiansToDegrees(way / radius), 0, 0));
        }

        foreach (var part in _parts)
        {
            part.Step(PaceOf(part.Move), _wheels.Count > 0 ? _turned / _wheels[0].Radius : 0);
        }
    }

    private float PaceOf(Move move) =>
        move.On switch
        {
            "always" => 1,
            "speed" => Math.Clamp(MathF.Abs(Speed) / FullSpeed, 0, 1.5f),
            "happy" => IsHappy ? 1 : 0,
            _ => 0,
        };

    private static Move[] MovesOf(string model)
    {
        if (s_moves is null)
        {
            var file = Resources.Load<TextAsset>("Models/Moves");
            s_moves =
                file == null
                    ? []
                    : JsonSerializer.Deserialize<Dictionary<string, Move[]>>(file.Text, JsonSerializerOptions.Web)
                        ?? [];
        }

        return s_moves.GetValueOrDefault(model, []);
    }

    /// <summary>One line of the file: what moves, how, and when.</summary>
    private sealed record Move(string Node, string On, float[]? Axis, float Amount, float Every = 1)
    {
        [System.Text.Json.Serialization.JsonPropertyName("move")]
        public string Kind { get; init; } = "";

        public Vector3 Direction => Axis is [var x, var y, var z] ? new Vector3(x, y, z) : Vector3.UnitX;
    }

    private sealed class MovingPart(Move move, Transform node)
    {
        private readonly Vector3 _position = node.LocalPosition;
        private readonly Quaternion _rotation = node.LocalRotation;
        private readonly Vector3 _scale = node.LocalScale;
        private float _time = Dice.Value * move.Every;
        private float _untilBlink = Dice.Range(1f, 4f);

        public Move Move { get; } = move;

        public void Step(float pace, float wheelTurn)
        {
            _time += Time.DeltaTime * pace / Move.Every;
            var swing = MathF.Sin(_time * MathF.Tau);
            switch (Move.Kind)
            {
                case "spin":
                    node.LocalRotation = _rotation * Rotations.About(Move.Direction, _time * Move.Amount * 360);
                    break;
                case "sway":
                    node.LocalRotation = _rotation * Rotations.About(Move.Direction, swing * Move.Amount * pace);
                    break;
                case "hop":
                    node.LocalPosition = _position + Move.Direction * (MathF.Abs(swing) * Move.Amount * pace);
                    break;
                case "grow":
                    node.LocalScale = _scale * (1 + MathF.Abs(swing) * Move.Amount * pace);
                    break;
                case "crank":
                    var (sine, cosine) = MathF.SinCos(wheelTurn);
                    node.LocalPosition = _position + new Vector3(0, Move.Amount * (1 - cosine), -Move.Amount * sine);
                    break;
                case "blink":
                    Blink();
                    break;
            }
        }

        private void Blink()
        {
            const float Length = 0.16f;
            _untilBlink -= Time.DeltaTime;
            if (_untilBlink < -Length)
            {
                // Now and then twice in a row.
                _untilBlink = Dice.Value < 0.2f ? 0.12f : Dice.Range(1.5f, 5f);
            }

            var shut = _untilBlink < 0 ? MathF.Sin(-_untilBlink / Length * MathF.PI) : 0;
            node.LocalRotation = _rotation * Rotations.FromEuler(shut * Move.Amount, 0, 0);
        }
    }
}
