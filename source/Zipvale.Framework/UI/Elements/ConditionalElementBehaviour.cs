namespace Zipvale.Framework;

/// <summary>An element that knows by itself whether it belongs on the screen.</summary>
public abstract class ConditionalElementBehaviour : UIElementBehaviour
{
    public void Refresh()
    {
        if (ShouldShow())
        {
            Show();
        }
        else
        {
            Hide();
        }
    }

    protected abstract bool ShouldShow();
}
