namespace Zipvale.Framework;

/// <summary>Takes its colours from the style of its screen.</summary>
public interface ITUIStylable
{
    TUIStyleResource? Style { set; }
}
