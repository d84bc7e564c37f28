using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game.Trains;

namespace Zipvale.Game;

/// <summary>
/// Somebody or something beside the track that moves when a train comes past, as the file "Models/Scenery/Moves" tells for
/// its model. Out of sight it is not there.
/// </summary>
public sealed class Friend : Component
{
    private const string Moves = "Models/Scenery/Moves";

    /// <summary>Seconds until it joins in, or has calmed down.</summary>
    private const float Warming = 0.4f;

    private readonly List<MovingPart> _parts = [];
    private float _joy;
    private bool _isSeen = true;

    /// <summary>Name of the model, by which its moves are found.</summary>
    internal string _model = "";

    /// <summary>How near a vehicle must be.</summary>
    internal float _notice = 190;

    internal float _seenFrom = float.PositiveInfinity;

    /// <summary>Reads the moves, which takes a while the first time.</summary>
    public static void Prepare() => ModelMove.Of(Moves, "");

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var move in ModelMove.Of(Moves, _model))
        {
            var node = FindNode(Transform, move.Node);
            if (node != null)
            {
                _parts.Add(new MovingPart(move, node));
            }
        }
    }

    protected override void Update()
    {
        base.Update();
        Show(IsInSight());
        if (!_isSeen || _parts.Count == 0)
        {
            return;
        }

        var guest = VehicleBase.NearestTo(Transform.Position, _notice);
        _joy = Interpolation.MoveTowards(_joy, guest != null ? 1 : 0, Time.DeltaTime / Warming);
        foreach (var part in _parts)
        {
            if (part.Move.Kind != "look")
            {
                part.Step(part.Move.On == "near" ? _joy : 1);
            }
            else if (guest != null)
            {
                part.LookAt(guest.Transform.Position);
            }
        }
    }

    private bool IsInSight()
    {
        for (var i = 0; i < Camera.All.Count; i++)
        {
            var eye = Camera.All[i].Transform.Position;
            if (Vector3.DistanceSquared(eye, Transform.Position) < _seenFrom * _seenFrom)
            {
                return true;
            }
        }

        return false;
    }

    private void Show(bool isSeen)
    {
        if (isSeen == _isSeen)
        {
            return;
        }

        _isSeen = isSeen;
        foreach (var child in Transform)
        {
            child.SceneObject.SetActive(isSeen);
        }
    }

    private static Transform? FindNode(Transform parent, string name)
    {
        foreach (var child in parent)
        {
            var node = child.Name == name ? child : FindNode(child, name);
            if (node != null)
            {
                return node;
            }
        }

        return null;
    }
}
