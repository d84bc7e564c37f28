/*
 * Identifies the camera modes, so that states can choose a successor and the manager can pick its
 * way of moving; the private constructor keeps the set closed.
 */
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The modes of the track camera.</summary>
public sealed class eStateId : TypeSafeEnum
{
    public static readonly eStateId FOLLOW_STATE = new();
    public static readonly eStateId ZOOM_OUT_STATE = new();
    public static readonly eStateId MOVE_TO_STATE = new();
    public static readonly eStateId MOVE_TO_NO_LERP_STATE = new();
    public static readonly eStateId PIGGY_BACK_STATE = new();
    public static readonly eStateId DRAG_STATE = new();

    private eStateId() { }
}
