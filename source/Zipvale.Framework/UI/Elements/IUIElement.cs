namespace Zipvale.Framework;

/// <summary>Part of a screen that comes and goes.</summary>
public interface IUIElement : IHideable, IShowable
{
    string ID { get; }
}
