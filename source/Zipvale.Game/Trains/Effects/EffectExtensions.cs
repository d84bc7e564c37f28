using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Extension methods of the train effects for emitters, trails and tweens. Most of them skip destroyed objects.
/// </summary>
internal static class EffectExtensions
{
    private static readonly int s_tintColor = Shader.PropertyId("_TintColor");

    public static void Play(this List<ParticleEmitter> emitters) =>
        emitters.ForEach(static emitter => emitter.OrNull()?.Play());

    public static void Pause(this List<ParticleEmitter> emitters) =>
        emitters.ForEach(static emitter => emitter.OrNull()?.Pause());

    public static void StopEmitting(this List<ParticleEmitter> emitters) =>
        emitters.ForEach(static emitter => emitter.OrNull()?.StopEmitting());

    public static void StopAndClear(this List<ParticleEmitter> emitters) =>
        emitters.ForEach(static emitter => emitter.OrNull()?.Clear());

    public static void Show(this List<Trail> trails, bool isShown)
    {
        foreach (var trail in trails)
        {
            trail.OrNull()?.IsEnabled = isShown;
        }
    }

    public static void SetSeconds(this List<Trail> trails, float seconds)
    {
        foreach (var trail in trails)
        {
            trail.Seconds = seconds;
        }
    }

    /// <summary>
    /// Gives all trails the same copy of the first trail's material. The caller must destroy the copy.
    /// </summary>
    public static Material ShareMaterialCopy(this List<Trail> trails)
    {
        var copy = new Material(trails[0].SharedMaterial!) { IsOwned = true };
        trails.ForEach(trail => trail.SharedMaterial = copy);
        return copy;
    }

    public static float GetTintAlpha(this Material material) => material.GetColor(s_tintColor).A;

    public static void SetTintAlpha(this Material material, float alpha) =>
        material.SetColor(s_tintColor, material.GetColor(s_tintColor).WithAlpha(alpha));

    /// <summary>A reusable tween of the tint's alpha.</summary>
    public static Tween FadeTint(this Material material, float from, float to, float seconds) =>
        Tweens.Float(from, to, seconds, material.SetTintAlpha, material).Reusable();

    /// <summary>Keeps a tween paused at its start, to be played repeatedly until it is killed.</summary>
    public static Tween Reusable(this Tween tween)
    {
        tween.KeepAlive().Rewind();
        return tween;
    }
}
