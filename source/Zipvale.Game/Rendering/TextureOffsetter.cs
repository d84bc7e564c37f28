using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Scrolls a renderer's main texture in an endless loop.</summary>
public sealed class TextureOffsetter : Component
{
    internal MeshRenderer _textureRenderer = null!;
    internal Vector2 _offsetTarget;
    internal float _loopDuration;

    private Tween? _tweener;
    private Material? _materialCopy;
    private Material? _original;

    /// <summary>Where the texture stood before it moved for the first time.</summary>
    [Stored]
    private Vector2? _firstOffset;

    public void Init()
    {
        CleanUp();
        var shared = _original = _textureRenderer.SharedMaterial!;
        _textureRenderer.SharedMaterial = _materialCopy = new Material(shared)
        {
            Name = shared.Name + "(Copy)",
            IsOwned = true,
        };
        _firstOffset ??= shared.MainTextureOffset;
    }

    public void StartMovement()
    {
        if (_materialCopy == null)
        {
            Init();
        }

        var material = _materialCopy!;
        _tweener?.Kill();

        // After a stop, the texture stands at the target already.
        material.MainTextureOffset = _firstOffset!.Value;
        _tweener = Tweens
            .Vector(
                () => new Vector3(material.MainTextureOffset, 0),
                offset => material.MainTextureOffset = offset.XY(),
                new Vector3(_offsetTarget, 0),
                _loopDuration,
                this
            )
            .SetEase(Ease.Linear)
            .SetLoops(-1);
    }

    /// <summary>Leaves the texture where a loop ends.</summary>
    public void StopMovement()
    {
        if (_tweener is { IsAlive: true })
        {
            _tweener.Kill();
            _materialCopy!.MainTextureOffset = _offsetTarget;
        }
    }

    /// <summary>Ends the movement, and gives the renderer its first material back.</summary>
    public void CleanUp()
    {
        _tweener?.Kill();
        if (_materialCopy != null && _textureRenderer != null && _textureRenderer.SharedMaterial == _materialCopy)
        {
            _textureRenderer.SharedMaterial = _original;
        }

        Destroy(_materialCopy);
        _materialCopy = null;
    }
}
