/*
 * `Uncompressed` is zero, hence the default of an unset field.
 */
namespace Zipvale.Framework;

public enum TavroSpriteTextureCompression
{
    Uncompressed = 0,
    Reduced16Bit = 1,
    Compressed = 2,
}
