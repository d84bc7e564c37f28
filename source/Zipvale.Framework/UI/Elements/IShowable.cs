namespace Zipvale.Framework;

public interface IShowable
{
    /// <summary>Called when it is shown, not when it begins to show.</summary>
    event Action<IShowable>? Shown;

    void Show();
}
