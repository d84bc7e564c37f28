using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The colours that replace mid grey, white and black in a picture drawn with the grayscale material.
/// </summary>
public record struct GrayscaleColorBlock(Color32 BaseColor, Color32 HighlightColor, Color32 OutlineColor)
{
    public static readonly GrayscaleColorBlock DefaultColorBlock = new(Color32.White, Color32.White, Color32.White);
}
