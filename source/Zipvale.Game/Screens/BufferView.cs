namespace Zipvale.Game;

/// <summary>Stands between two heavy screens on weak devices.</summary>
public sealed class BufferView : ZVLView;
