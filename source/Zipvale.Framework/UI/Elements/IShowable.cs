namespace Zipvale.Framework;

public interface IShowable
{
    /// <summary>Told when it has come, not when it begins to.</summary>
    event Action<IShowable>? Shown;

    void Show();
}
