using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Makes a new texture out of another.</summary>
public interface ITextureProcessor
{
    /// <summary>The caller destroys the result.</summary>
    Texture2D Process(Texture2D texture);
}
