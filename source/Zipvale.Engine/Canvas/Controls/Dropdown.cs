using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Shows one of several texts, and opens a list of them all above the rest of the canvas.</summary>
public class Dropdown : Selectable
{
    private SceneObject? _popup;

    /// <summary>Raised when the index of the chosen option has changed.</summary>
    public event Action<int>? ValueChanged;

    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            field = value;
            Close();
            Value = Value;
        }
    } = [];

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get;
        set
        {
            var isNew = Replace(ref field, Math.Clamp(value, 0, Math.Max(Options.Count - 1, 0)));
            ShowCaption();
            if (isNew)
            {
                Listeners.NotifyOfChange(ValueChanged, field, this, static dropdown => dropdown.Value);
            }
        }
    }

    /// <summary>Shows the chosen option.</summary>
    public CanvasText? Caption { get; set; }

    /// <summary>An inactive child that is copied for the open list. Its one toggle, with a text, is copied for each option.</summary>
    public RectTransform? ListTemplate { get; set; }

    public bool IsOpen => _popup != null;

    public void Open()
    {
        if (
            IsOpen
            || !IsActiveAndEnabled
            || !IsInteractable
            || Options.Count == 0
            || ListTemplate == null
            || Canvas is not { } canvas
        )
        {
            return;
        }

        // The second click of a double click would close the list again.
        Input.IgnoreSecondTap();
        _popup = new SceneObject($"{Name}Popup", canvas.Transform, typeof(RectTransform));
        var cover = (RectTransform)_popup.Transform;
        cover.Size = canvas.RectTransform.Size;
        _popup.AddComponent<CanvasImage>(static image => image.Color = Color.Clear);
        _popup.AddComponent<LayoutElement>(static element => element.IsIgnored = true);
        _popup.AddComponent<CanvasButton>(static button => button.Navigation = default).Clicked += Close;

        var list = SceneObject.Copy(ListTemplate, ListTemplate.Parent);
        var size = list.Size;
        list.SetParent(cover);
        list.Size = size;
        var items = AddItems(list.GetComponentInChildren<CanvasToggle>(includeInactive: true)!);
        list.SceneObject.SetActive(true);
        CanvasLayout.RebuildNow(list);

        var box = list.RectIn(cover);
        list.AnchoredPosition +=
            Vector2.Max(cover.Rect.Min - box.Min, Vector2.Zero) + Vector2.Min(cover.Rect.Max - box.Max, Vector2.Zero);
        list.GetComponentInChildren<ScrollArea>().OrNull()?.Reveal(items[Value].RectTransform);
        items[Value].Select();
    }

    public void Close()
    {
        if (_popup == null)
        {
            return;
        }

        // The second click of a double click would press what lies behind the list.
        Input.IgnoreSecondTap();
        _popup.SetActive(false);
        Destroy(_popup);
        _popup = null;
        if (IsActiveAndEnabled)
        {
            Select();
        }
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        base.OnPointerClick(pointer);
        Open();
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        Open();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        ShowCaption();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Close();
    }

    private List<CanvasToggle> AddItems(CanvasToggle template)
    {
        var items = Options.Select(_ => SceneObject.Copy(template, template.Transform.Parent)).ToList();
        DestroyNow(template.SceneObject);
        foreach (var (index, item) in items.Index())
        {
            item.Name = item.GetComponentInChildren<CanvasText>(includeInactive: true)!.Text = Options[index];
            item.IsOn = index == Value;
            // The items are linked only to each other, so that the arrow keys stay in the list.
            item.Navigation = new Navigation(
                NavigationMode.Explicit,
                Up: items.ElementAtOrDefault(index - 1),
                Down: items.ElementAtOrDefault(index + 1)
            );
            item.Toggled += _ =>
            {
                Close();
                Value = index;
            };
        }

        return items;
    }

    private void ShowCaption() => Caption.OrNull()?.Text = Options.ElementAtOrDefault(Value) ?? "";
}
