using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Marks the event anchors below this object as reversed. Not used at present.</summary>
public sealed class TrackAttachedAnchorReverseApplyer : Component
{
    /// <summary>Reverses the active anchors only, and does not snap them again.</summary>
    public void ReverseChildren()
    {
        foreach (var anchor in SceneObject.GetComponentsInChildren<TrackAttachedAnchor>())
        {
            anchor.IsReversed = true;
        }
    }
}
