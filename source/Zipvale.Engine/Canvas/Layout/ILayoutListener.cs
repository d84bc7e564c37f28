namespace Zipvale.Engine;

public enum LayoutPhase
{
    BeforeLayout,
    AfterLayout,
}

/// <summary>
/// Receives the steps of every layout pass over its tree, once it is registered with <see cref="CanvasLayout"/>.
/// </summary>
public interface ILayoutListener
{
    Transform Transform { get; }

    void Rebuild(LayoutPhase phase) { }

    void LayoutComplete();

    /// <summary>The last call of a pass: the layout is final.</summary>
    void GraphicUpdateComplete() { }
}
