namespace Zipvale.Framework;

public interface IHideable
{
    /// <summary>Told when it has gone, not when it begins to.</summary>
    event Action<IHideable>? Hidden;

    void Hide();
}
