using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Creates a new texture from another.</summary>
public interface ITextureProcessor
{
    /// <summary>The caller destroys the result.</summary>
    Texture2D Process(Texture2D texture);
}
