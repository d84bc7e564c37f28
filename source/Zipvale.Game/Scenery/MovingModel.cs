using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Moves the parts of a model beside the track as defined in the file "Models/Scenery/Moves": some always, the others
/// while an animation makes it cheer.
/// </summary>
public sealed class MovingModel : Component
{
    private const string Moves = "Models/Scenery/Moves";

    /// <summary>Seconds in which the cheering builds up or fades.</summary>
    private const float Warming = 0.4f;

    /// <summary>Name of the model, by which its moves are found.</summary>
    internal string _model = "";

    private readonly List<MovingPart> _parts = [];
    private float _joy;
    private bool _isCheering;

    /// <summary>Reads the moves, which takes a while the first time.</summary>
    public static void Prepare() => ModelMove.Of(Moves, "");

    public static bool HasMoves(string model) => ModelMove.Of(Moves, model).Length > 0;

    /// <summary>Returns whether some parts of the model move only while it cheers.</summary>
    public static bool CanCheer(string model) => ModelMove.Of(Moves, model).Any(static move => move.On == "near");

    /// <summary>Makes the model cheer for one frame.</summary>
    public void Cheer() => _isCheering = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        var nodes = SceneObject.GetComponentsInChildren<Transform>();
        foreach (var move in ModelMove.Of(Moves, _model))
        {
            if (nodes.FirstOrDefault(node => node.Name == move.Node).OrNull() is { } node)
            {
                _parts.Add(new MovingPart(move, node));
            }
        }
    }

    protected override void Update()
    {
        base.Update();
        _joy = Interpolation.MoveTowards(_joy, _isCheering ? 1 : 0, Time.DeltaTime / Warming);
        var guest = _isCheering ? VehicleBase.NearestTo(Transform.Position, float.MaxValue) : null;
        _isCheering = false;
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
}
