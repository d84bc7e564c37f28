using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Sets a name and a word side by side, however long they are, and uncovers them from left to right.</summary>
public class WinnerBanner : Component
{
    private const float UncoverDuration = 1;
    private const float Gap = 34;

    /// <summary>From left to right, each with a clipping material of its own.</summary>
    internal List<TavroSprite> _words = [];

    /// <summary>The share of the screen's width that the line may take.</summary>
    internal float _widthShare = 0.8f;

    protected override void OnActivated()
    {
        var width = _words.Sum(static word => Extent(word).Width) + Gap * (_words.Count - 1);
        var x = -width / 2;
        foreach (var word in _words)
        {
            var (left, wordWidth) = Extent(word);
            word.Transform.LocalPosition = word.Transform.LocalPosition with { X = x - left };
            x += wordWidth + Gap;
        }

        var scale = MathF.Min(1, ScreenUtility.ScreenWidth * _widthShare / width);
        Transform.LocalScale = new Vector3(scale, scale, 1);
        var edge = width * scale / 2 + Gap;
        Uncover(-edge);
        Tweens.Float(-edge, edge, UncoverDuration, Uncover, this);
    }

    protected override void OnDeactivated() => Tweens.Kill(this);

    private void Uncover(float x)
    {
        foreach (var word in _words)
        {
            word.MeshRenderer!.SharedMaterial!.SetFloat(
                GameConstants.ShaderRelated.CLIP_ALPHA_POSITION_TOP_HORIZONTAL,
                x
            );
        }
    }

    private static (float Left, float Width) Extent(TavroSprite word)
    {
        var bounds = word.SpriteMesh!.Bounds;
        return (bounds.Center.X - bounds.Extents.X, bounds.Extents.X * 2);
    }
}
