namespace Zipvale.Engine;

public enum LayoutPhase
{
    BeforeLayout,
    AfterLayout,
}

/// <summary>Once registered with <see cref="CanvasLayout"/>, is called at every layout pass over its tree.</summary>
public interface ILayoutListener
{
    Transform Transform { get; }

    void Rebuild(LayoutPhase phase) { }

    void LayoutComplete();

    /// <summary>The last call of a pass: the layout is final.</summary>
    void GraphicUpdateComplete() { }
}
