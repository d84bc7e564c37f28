namespace Zipvale.Framework;

public interface IShowable
{
    /// <summary>Raised when the element is shown, not when it begins to appear.</summary>
    event Action<IShowable>? Shown;

    void Show();
}
