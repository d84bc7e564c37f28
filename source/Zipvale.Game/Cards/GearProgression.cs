using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The wheel on a card, which collects the pieces of the next cog.</summary>
public class GearProgression : Component
{
    public const int MAX_COG_PIECES = 6;
    public const string RAMP_TEXTURE_PROPERTY = "_RampTexture";

    internal List<Renderer> _cogPieceRenderer = [];
    internal Renderer _cogWheelBackground = null!;
    internal Transform _cogWheelContainer = null!;

    /// <summary>The parent of the pieces; its y axis is the wheel's axle.</summary>
    internal Transform _cogPiecesContainer = null!;

    private readonly List<Material> _cachedMaterials = [];

    public Renderer CogWheelBackground => _cogWheelBackground;
    public Transform CogWheelContainer => _cogWheelContainer;
    public Transform CogPiecesContainer => _cogPiecesContainer;

    public void Initialize(int currentCogProgression)
    {
        var hasMaterials = _cachedMaterials.Count > 0;
        for (var i = 0; i < _cogPieceRenderer.Count; i++)
        {
            var piece = _cogPieceRenderer[i];
            piece.SceneObject.SetActive(i < currentCogProgression);
            piece.Transform.LocalEulerAngles = new Vector3(0, 360f / MAX_COG_PIECES * i, 0);
            if (!hasMaterials)
            {
                _cachedMaterials.AddCopyFor(piece);
            }
        }
    }

    /// <summary>Returns one of the wheel's pieces; the index is clamped.</summary>
    public Renderer GetCogPiece(int index) => _cogPieceRenderer[Math.Clamp(index, 0, _cogPieceRenderer.Count - 1)];

    public void SetCogPiecesEnabled(bool enabled)
    {
        foreach (var piece in _cogPieceRenderer)
        {
            piece.SceneObject.SetActive(enabled);
        }
    }

    public virtual void SetOverrideColor(Color colour, float overrideValue) =>
        ZVLScrollerElement.Override(_cachedMaterials, colour, overrideValue);

    public void CleanUp() => _cachedMaterials.DestroyAll();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CleanUp();
    }
}
