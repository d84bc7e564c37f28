/*
 * Builds the scrolling icon grid of the hub and hands its parts to the view that fills it. Build
 * takes the column count, column distance and section height from the window shape, then gives
 * MoreTavroHubIcons the grid as container and one icon from AddIcon as template.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>Rows of icons over their names. Short rows are centred, and what does not fit scrolls.</summary>
internal sealed class IconsSection(HubShape shape) : Template
{
    private const float IconSize = 156;
    private const float RowHeight = 244;

    protected override bool IsRect => true;

    public override void Build(SceneObject root)
    {
        var (columns, apart, height) = shape switch
        {
            HubShape.Wide => (5, 188, 520),
            HubShape.Narrow => (5, 178, 520),
            _ => (3, 212, 820),
        };
        var section = root.AsSection();
        var scroller = section.AddScrollList("Icons").Inset(new Insets(0, 2));
        var grid = scroller.Content!.AddRect("Grid");
        // Holds the grid to a least height so that a few rows still have space to be centred in.
        // At 520 this is 488, exactly two rows of 244; at 820 it is 788, three rows with 56 to
        // spare.
        grid.AddComponent<LayoutElement>(element => element.LeastHeight = height - 32);
        grid.AddComponent<GridLayout>(layout =>
        {
            (layout.CellSize, layout.ColumnCount) = (new Vector2(apart - 1, RowHeight), columns);
            (layout.ChildAlignment, layout.AlignsLastRow) = (TextAnchor.MiddleCenter, true);
        });

        var spare = section.AddRect("Spare");
        // The template icon sits under this inactive parent, outside the grid, so it is neither
        // shown nor laid out as a cell.
        spare.SceneObject.SetActive(false);
        root.AddComponent<UIResizeScrollRect>(resize => resize._scrollRect = scroller.RectTransform);
        root.AddComponent<MoreTavroHubIcons>(view =>
            (view._template, view._iconsContainer, view._iconSize) = (
                AddIcon(spare),
                grid,
                MoreTavroHubIcons.eIconSize.LARGE
            )
        );
    }

    private static UIIcon AddIcon(RectTransform parent)
    {
        var cell = parent.AddFill("App", Color.Clear).RectTransform;
        var group = cell.AddRect("Group");
        var icon = cell.AddComponent<UIIcon>(icon =>
        {
            icon._assetType = TappableHubAsset.eType.Ico;
            icon._iconImage = group.AddImage("Icon", null, Color.White).At(0, 34, IconSize, IconSize);
            icon._appNameLine1 = group.AddNameLine(27, TextAnchor.MiddleCenter).At(0, -66, 172, 42);
            icon._appNameLine2 = group.AddNameLine(27, TextAnchor.MiddleCenter).At(0, -96, 172, 42);
        });
        cell.AsButton(icon.OnIconClicked);
        return icon;
    }
}
