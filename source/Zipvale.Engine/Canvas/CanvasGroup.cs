namespace Zipvale.Engine;

/// <summary>Fades or disables everything at and below its object, or hides it from pointers.</summary>
public sealed class CanvasGroup : CanvasBehaviour
{
    public float Alpha
    {
        get;
        set => SetForDrawing(ref field, value);
    } = 1;

    /// <summary>While false, pointers pass through the group and keys skip its controls.</summary>
    public bool BlocksRaycasts
    {
        get;
        set => SetForDrawing(ref field, value);
    } = true;

    /// <summary>While false, the controls show and act as disabled.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (Replace(ref field, value) && IsActiveAndEnabled)
            {
                Refresh();
            }
        }
    } = true;

    protected override void OnActivated()
    {
        base.OnActivated();
        RectTransform.Group = this;
        Refresh();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        RectTransform.Group = null;
        Refresh();
    }

    private void Refresh()
    {
        Canvas.MarkChanged();
        foreach (var control in SceneObject.GetComponentsInChildren<Selectable>())
        {
            control.RefreshState();
        }
    }
}
