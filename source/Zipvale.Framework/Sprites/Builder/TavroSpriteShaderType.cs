/*
 * The builder's older settings start with `BlendAlpha`, not the zero value.
 */
namespace Zipvale.Framework;

public enum TavroSpriteShaderType
{
    PreMultipliedAlpha = 0,
    BlendAlpha = 1,
    Custom = 2,
}
