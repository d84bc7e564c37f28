/*
 * Recomputes a grid's cell size and spacing whenever its object is resized, from the width of
 * _parentRect and the grid's column count. The grid's own values are recorded at activation and
 * put back at deactivation, so the scaling lasts only while the component is active.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Sizes the square cells of this object's grid so that its columns fit the width of another rectangle.
/// </summary>
public sealed class GridCellScaler : CanvasBehaviour
{
    internal RectTransform? _parentRect;

    private GridLayout? _layoutGroup;
    private Vector2 _initialCellSize;
    private Vector2 _initialSpacing;

    protected override void OnCreate()
    {
        base.OnCreate();
        _layoutGroup = GetComponent<GridLayout>();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        if (_layoutGroup != null)
        {
            // A recorded value is kept over later activations; only one near zero is read from the
            // grid again.
            _initialCellSize = _initialCellSize.IsNear(Vector2.Zero) ? _layoutGroup.CellSize : _initialCellSize;
            _initialSpacing = _initialSpacing.IsNear(Vector2.Zero) ? _layoutGroup.Spacing : _initialSpacing;
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (_layoutGroup != null)
        {
            (_layoutGroup.CellSize, _layoutGroup.Spacing) = (_initialCellSize, _initialSpacing);
        }
    }

    protected override void OnResized()
    {
        base.OnResized();
        // The width is divided by the column count, so a grid without a positive count is left as
        // it is.
        if (_layoutGroup == null || _parentRect == null || _layoutGroup.ColumnCount is not (> 0 and var columns))
        {
            return;
        }

        var cell = _parentRect.Size.X / columns - _layoutGroup.Spacing.X * columns / 2;
        _layoutGroup.CellSize = new Vector2(cell);
        if (_initialCellSize.X > 0)
        {
            // Spacing follows the cell's scale: if the cell goes from 100 to 80, a spacing of 10
            // becomes 8.
            _layoutGroup.Spacing = cell / _initialCellSize.X * _initialSpacing;
        }
    }
}
