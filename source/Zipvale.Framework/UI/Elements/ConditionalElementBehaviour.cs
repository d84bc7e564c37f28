namespace Zipvale.Framework;

/// <summary>An element that decides by itself whether it is shown. Kept for other games.</summary>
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
