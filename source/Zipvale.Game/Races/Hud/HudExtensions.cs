/*
 * Gives HUD code short calls for animating a material's float property or a sprite's alpha, and
 * for setting a material's alpha at once.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Extension methods for sprites and materials, used by the HUD's widgets.</summary>
internal static class HudExtensions
{
    /// <summary>
    /// Starts from whatever the property holds, read through the getter, so the caller passes only
    /// the target.
    /// </summary>
    public static Tween FloatTo(this Material material, string property, float value, float seconds) =>
        Tweens.Float(
            () => material.GetFloat(property),
            step => material.SetFloat(property, step),
            value,
            seconds,
            material
        );

    public static void SetAlpha(this Material material, float alpha) =>
        material.Color = material.Color.WithAlpha(alpha);

    public static Tween FadeTo(this TavroSprite sprite, float alpha, float seconds) =>
        Tweens.Float(() => sprite.Alpha, step => sprite.Alpha = step, alpha, seconds, sprite);
}
