/*
 * Gives parts of a screen empty hooks for the steps of a view's life, such as loading, opening,
 * focus changes and closing, so a subclass overrides just the ones it needs. The hooks return
 * nothing except `OnTriggerAction`, whose default of true lets every action through.
 */
namespace Zipvale.Framework;

/// <summary>A part of a screen, anywhere below its view, that gets all the calls that the view gets.</summary>
public class ViewComponent : SubjectObserver
{
    /// <summary>
    /// Null until it is assigned and again after destruction, so overrides must allow for null.
    /// </summary>
    public View? CurrentView { get; set; }

    protected override void OnDestroyed()
    {
        // The base clean-up runs first, while `CurrentView` is still set.
        base.OnDestroyed();
        CurrentView = null;
    }

    /// <summary>Whether the flow may run this action.</summary>
    public virtual bool OnTriggerAction(string action, Dictionary<string, object?>? parameters) => true;

    public virtual void CloseView(Dictionary<string, object?>? parameters) { }

    public virtual void GainFocus(Dictionary<string, object?>? parameters) { }

    public virtual void HandleAction(string action, Dictionary<string, object?>? parameters) { }

    public virtual void LoseFocus(Dictionary<string, object?>? parameters) { }

    public virtual void OnFocusGain() { }

    public virtual void OnFocusLost() { }

    public virtual void OnViewClosed() { }

    public virtual void OnViewLoaded(Dictionary<string, object?>? parameters) { }

    public virtual void OnViewOpened() { }

    public virtual void OpenView(Dictionary<string, object?>? parameters) { }

    public virtual void OnViewLoading(Dictionary<string, object?>? parameters) { }

    public virtual void StartClosingSequence() { }

    public virtual void StartFocusGainingSequence() { }

    public virtual void StartFocusLosingSequence() { }

    public virtual void StartOpeningSequence() { }
}
