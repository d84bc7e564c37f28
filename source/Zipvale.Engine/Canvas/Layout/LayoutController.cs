namespace Zipvale.Engine;

/// <summary>Sizes its rectangle or places its children in a layout pass. Disabling it keeps the last result.</summary>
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
