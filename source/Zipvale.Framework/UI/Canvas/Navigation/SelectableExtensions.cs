/*
 * Picks the control that arrow-key navigation should reach from a given one, out of a list the
 * caller supplies. The four directional methods go through FindBeyond, which turns one side of the
 * control into a quadrant; the search without a direction passes no quadrant. Both routes end in
 * FindNearest, which measures distances between transform positions in x and y and asks IsInside
 * whether a candidate lies in the quadrant. The result is null when no candidate qualifies.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public enum SelectableDirection
{
    Up = 0,
    Down = 1,
    Left = 2,
    Right = 3,
}

/// <summary>
/// Finds a control's neighbours by their positions. Of two that are equally near, the earlier one wins.
/// </summary>
public static class SelectableExtensions
{
    /// <summary>
    /// These indices follow the order in which GetWorldCorners fills its span: clockwise from the
    /// bottom left. FindBeyond indexes the corners with them.
    /// </summary>
    public const int BottomLeftCornerIndex = 0;
    public const int TopLeftCornerIndex = 1;
    public const int TopRightCornerIndex = 2;
    public const int BottomRightCornerIndex = 3;

    /// <summary>
    /// The area beyond one side of a control. It begins at the side's two corners, and widens by 45 degrees at each.
    /// </summary>
    /// <param name="LeftCorner">The left corner of the side, as seen when facing the direction.</param>
    public readonly record struct QuadrantInfo(Vector3 LeftCorner, Vector3 RightCorner, Vector3 Direction);

    public static Selectable? FindSelectableOnUp(
        this Selectable selectable,
        IReadOnlyList<Selectable> otherSelectables
    ) => FindBeyond(selectable, otherSelectables, TopLeftCornerIndex, TopRightCornerIndex, Vector3.UnitY);

    /// <summary>
    /// Facing down, the left hand points to the right of the screen, so the bottom right corner is
    /// the left one here. Swapping the two would move each 45-degree limit to the wrong end of the
    /// side.
    /// </summary>
    public static Selectable? FindSelectableOnDown(
        this Selectable selectable,
        IReadOnlyList<Selectable> otherSelectables
    ) => FindBeyond(selectable, otherSelectables, BottomRightCornerIndex, BottomLeftCornerIndex, -Vector3.UnitY);

    public static Selectable? FindSelectableOnLeft(
        this Selectable selectable,
        IReadOnlyList<Selectable> otherSelectables
    ) => FindBeyond(selectable, otherSelectables, BottomLeftCornerIndex, TopLeftCornerIndex, -Vector3.UnitX);

    public static Selectable? FindSelectableOnRight(
        this Selectable selectable,
        IReadOnlyList<Selectable> otherSelectables
    ) => FindBeyond(selectable, otherSelectables, TopRightCornerIndex, BottomRightCornerIndex, Vector3.UnitX);

    public static Selectable? FindNearestSelectable(
        this Selectable selectable,
        IReadOnlyList<Selectable> otherSelectables,
        SelectableDirection direction
    ) =>
        direction switch
        {
            SelectableDirection.Up => selectable.FindSelectableOnUp(otherSelectables),
            SelectableDirection.Down => selectable.FindSelectableOnDown(otherSelectables),
            SelectableDirection.Left => selectable.FindSelectableOnLeft(otherSelectables),
            SelectableDirection.Right => selectable.FindSelectableOnRight(otherSelectables),
            _ => null,
        };

    /// <summary>Finds the nearest control in any direction.</summary>
    public static Selectable? FindNearestSelectable(
        this Selectable selectable,
        IReadOnlyList<Selectable> otherSelectables
    ) => FindNearest(selectable, otherSelectables, null);

    public static Selectable? FindNearestSelectableInQuadrant(
        this Selectable selectable,
        IReadOnlyList<Selectable> otherSelectables,
        QuadrantInfo quadrant
    ) => FindNearest(selectable, otherSelectables, quadrant);

    /// <summary>Returns the angle in degrees, ignoring z; positive when `to` lies clockwise of `from`.</summary>
    public static float GetSignedAngle(Vector3 from, Vector3 to)
    {
        var angle = from.XY().AngleTo(to.XY());
        // The sign of the cross product gives the side. From up (0, 1) to right (1, 0) it is 0 * 0
        // - 1 * 1 = -1, so the result is +90; to left (-1, 0) it is 1, so the result is -90.
        return from.X * to.Y - from.Y * to.X < 0 ? angle : -angle;
    }

    private static Selectable? FindBeyond(
        Selectable selectable,
        IReadOnlyList<Selectable> others,
        int leftCorner,
        int rightCorner,
        Vector3 direction
    )
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        selectable.RectTransform.GetWorldCorners(corners);
        return selectable.FindNearestSelectableInQuadrant(
            others,
            new QuadrantInfo(corners[leftCorner], corners[rightCorner], direction)
        );
    }

    private static Selectable? FindNearest(
        Selectable selectable,
        IReadOnlyList<Selectable> others,
        QuadrantInfo? quadrant
    )
    {
        var origin = selectable.Transform.Position;
        Selectable? nearest = null;
        var least = float.PositiveInfinity;
        for (var i = 0; i < others.Count; i++)
        {
            var other = others[i];
            // Candidates must be active and open to navigation; the control itself is skipped
            // because its distance of 0 would beat the others.
            if (
                other == null
                || other == selectable
                || !other.SceneObject.IsActive
                || other.Navigation.Mode == NavigationMode.None
            )
            {
                continue;
            }

            var position = other.Transform.Position;
            var distance = Vector2.Distance(origin.XY(), position.XY());
            // The cheap distance test runs first, so angles are computed only for a candidate that
            // would replace the current best. Without a quadrant, distance alone decides.
            if (distance < least && (quadrant is not { } cone || IsInside(cone, origin, position)))
            {
                (nearest, least) = (other, distance);
            }
        }

        return nearest;
    }

    /// <summary>
    /// Take an upward search from origin (10, 5) with side corners (0, 10) and (20, 10). Point (-5,
    /// 20) lies about -27 degrees from the left corner and is inside; (-20, 15) lies about -76
    /// degrees from it and is outside. The corner tests alone would accept (10, 0), at +135 and
    /// -135 degrees, so the first test is needed to reject points behind the origin.
    /// </summary>
    private static bool IsInside(QuadrantInfo cone, Vector3 origin, Vector3 point) =>
        MathF.Abs(GetSignedAngle(cone.Direction, point - origin)) <= 90
        && GetSignedAngle(cone.Direction, point - cone.LeftCorner) >= -45
        && GetSignedAngle(cone.Direction, point - cone.RightCorner) <= 45;
}
