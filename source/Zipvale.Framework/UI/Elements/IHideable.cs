namespace Zipvale.Framework;

public interface IHideable
{
    /// <summary>Raised when the element is hidden, not when it begins to hide.</summary>
    event Action<IHideable>? Hidden;

    void Hide();
}
