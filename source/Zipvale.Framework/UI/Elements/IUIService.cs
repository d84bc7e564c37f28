namespace Zipvale.Framework;

/// <summary>Registers the elements of the screens and the reserved areas.</summary>
public interface IUIService
{
    void Add(IUIElement element);

    /// <summary>Refuses a second reservation of the same id.</summary>
    void Add(IScreenSpaceReservation reservation);

    /// <summary>The first element of that id, in whatever case; null without one.</summary>
    IUIElement? Get(string id);

    List<IUIElement> GetAllRegisteredElements();

    IEnumerable<IScreenSpaceReservation> GetScreenSpaceReservations();

    void Hide(IUIElement element);
    void Hide(IList<IUIElement> elements);
    void HideAll();
    void HideAllExcept(IList<IUIElement> exceptions);
    void Remove(IUIElement element);
    void Remove(IScreenSpaceReservation reservation);
    void Show(IUIElement element);
    void Show(IList<IUIElement> elements);
    void ShowAll();
}
