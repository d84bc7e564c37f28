namespace Zipvale.Framework;

/// <summary>Takes its colours from the style that its screen hands out.</summary>
public interface ITUIStylable
{
    TUIStyleResource? Style { set; }
}
