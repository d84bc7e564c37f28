namespace Zipvale.Engine;

/// <summary>Sizes its own rectangle or places its children in a layout pass. Disabled, it leaves its last result.</summary>
public abstract class LayoutController : CanvasBehaviour
{
    /// <summary>Called for the width, then for the height; for parents before their children.</summary>
    public abstract void Arrange(Axis axis);

    protected override void OnActivated()
    {
        base.OnActivated();
        MarkLayoutChanged();
    }
}
