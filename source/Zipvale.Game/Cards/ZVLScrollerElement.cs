using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants.ShaderRelated;

namespace Zipvale.Game;

/// <summary>An item of a carousel: it can be highlighted, and tinted as a whole.</summary>
public class ZVLScrollerElement : Observer
{
    /// <summary>The materials that this class tints. The subclass owns them.</summary>
    protected readonly List<Material> _overrideMaterials = [];

    private bool _isCardHighlighted;

    public bool IsCardHighlighted
    {
        get => _isCardHighlighted;
        set
        {
            if (_isCardHighlighted != value)
            {
                _isCardHighlighted = value;
                OnCardHighlightChanged();
            }
        }
    }

    /// <param name="overrideValue">0 shows the item's own colours, 1 only the given one.</param>
    public virtual void SetOverrideColor(Color colour, float overrideValue) =>
        Override(_overrideMaterials, colour, overrideValue);

    public void CleanUp() => _overrideMaterials.Clear();

    internal static void Override(List<Material> materials, Color colour, float overrideValue)
    {
        foreach (var material in materials)
        {
            if (material != null)
            {
                material.SetColor(CARD_COLOR_OVERRIDE_PROPERTY, colour);
                material.SetFloat(CARD_COLOR_OVERRIDE_RATIO_PROPERTY, overrideValue);
            }
        }
    }

    protected virtual void OnCardHighlightChanged() { }
}
