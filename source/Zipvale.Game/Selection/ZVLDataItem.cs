namespace Zipvale.Game;

/// <summary>An entry of a carousel.</summary>
public abstract class ZVLDataItem(int numId = -1, string name = "")
{
    public int Num_Id { get; } = numId;
    public string Name { get; } = name;
}
