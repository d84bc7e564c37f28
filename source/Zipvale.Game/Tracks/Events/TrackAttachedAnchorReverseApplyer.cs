using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Marks the anchors of a whole group of events as reversed.</summary>
public sealed class TrackAttachedAnchorReverseApplyer : Component
{
    /// <summary>Only the active ones, and without snapping them again.</summary>
    public void ReverseChildren()
    {
        foreach (var anchor in SceneObject.GetComponentsInChildren<TrackAttachedAnchor>())
        {
            anchor.IsReversed = true;
        }
    }
}
