namespace Zipvale.Framework;

/// <summary>Part of a screen that can be shown and hidden.</summary>
public interface IUIElement : IHideable, IShowable
{
    string ID { get; }
}
