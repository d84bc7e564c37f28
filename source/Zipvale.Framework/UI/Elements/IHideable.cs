namespace Zipvale.Framework;

public interface IHideable
{
    /// <summary>Called when it is hidden, not when it begins to hide.</summary>
    event Action<IHideable>? Hidden;

    void Hide();
}
