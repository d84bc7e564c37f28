using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets a section of an upright hub change the height of the panel around it.</summary>
public sealed class UIContentContainer : Component
{
    internal RectTransform _panelTransform = null!;
    internal RectTransform _blurbTransform = null!;

    public void AdjustPanelHeight(float offSetHeight) => _panelTransform.Size += new Vector2(0, offSetHeight);

    public void AdjustBlurbPosition(float offSetHeight) => _blurbTransform.Size += new Vector2(0, offSetHeight);
}
