namespace Zipvale.Engine;

/// <summary>The readable content of a web page.</summary>
/// <param name="Links">The id of a link in a block's text is its index here.</param>
internal sealed record Page(Uri Address, IReadOnlyList<PageBlock> Blocks, IReadOnlyList<Uri> Links);

/// <summary>A heading, a paragraph or an item of a list.</summary>
/// <param name="Text">Rich text.</param>
/// <param name="Heading">1 for the largest, 0 for running text.</param>
/// <param name="Indent">The number of list items and quotations around the block.</param>
/// <param name="Marker">The bullet or number before an item.</param>
internal sealed record PageBlock(string Text, int Heading = 0, int Indent = 0, string Marker = "");
