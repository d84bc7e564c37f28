namespace Zipvale.Framework;

/// <summary>A registry of the UI elements, and of the reserved areas of the screen.</summary>
public interface IUIService
{
    void Add(IUIElement element);

    /// <summary>Adds a reservation. Throws an exception if its ID is already taken.</summary>
    void Add(IScreenSpaceReservation reservation);

    /// <summary>Returns the first element with that id, ignoring case, or null.</summary>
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
