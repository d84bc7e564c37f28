using System.Numerics;

namespace Zipvale.Engine;

/// <summary>How values of a kind are added and blended.</summary>
public interface ITweenMath<T>
{
    /// <summary>Interpolates between two values; the ratio may lie outside 0..1.</summary>
    static abstract T Blend(T from, T to, float ratio);

    static abstract T Add(T value, T offset);

    static abstract T Subtract(T value, T other);
}

/// <summary>Tweens a value to another one. `T` is its type, `TMath` the arithmetic.</summary>
public sealed class ValueTween<T, TMath>(EngineObject? target, Func<T> get, Action<T> set, T to, float seconds)
    : ValueTween(target, seconds)
    where TMath : ITweenMath<T>
{
    private T _from = default!;
    private T _to = to;

    protected override void Begin()
    {
        _from = get();
        if (IsRelative)
        {
            _to = TMath.Add(_from, _to);
        }
    }

    protected override void Apply(float time, int loop)
    {
        var value = TMath.Blend(_from, _to, Eased(time));
        for (var i = 0; i < loop && LoopKind == LoopKind.Further; i++)
        {
            value = TMath.Add(value, TMath.Subtract(_to, _from));
        }

        set(value);
    }
}

/// <summary>The common base of tweens of all value types.</summary>
public abstract class ValueTween : Tween
{
    protected ValueTween(EngineObject? target, float seconds)
        : base(target) => Duration = seconds;

    protected bool IsRelative { get; private set; }

    /// <summary>Makes the target value relative to the start value.</summary>
    public ValueTween SetRelative()
    {
        IsRelative = true;
        return this;
    }
}

public readonly struct FloatMath : ITweenMath<float>
{
    public static float Blend(float from, float to, float ratio) => from * (1 - ratio) + to * ratio;

    public static float Add(float value, float offset) => value + offset;

    public static float Subtract(float value, float other) => value - other;
}

public readonly struct Vector2Math : ITweenMath<Vector2>
{
    public static Vector2 Blend(Vector2 from, Vector2 to, float ratio) => from * (1 - ratio) + to * ratio;

    public static Vector2 Add(Vector2 value, Vector2 offset) => value + offset;

    public static Vector2 Subtract(Vector2 value, Vector2 other) => value - other;
}

public readonly struct Vector3Math : ITweenMath<Vector3>
{
    public static Vector3 Blend(Vector3 from, Vector3 to, float ratio) => from * (1 - ratio) + to * ratio;

    public static Vector3 Add(Vector3 value, Vector3 offset) => value + offset;

    public static Vector3 Subtract(Vector3 value, Vector3 other) => value - other;
}

public readonly struct ColorMath : ITweenMath<Color>
{
    public static Color Blend(Color from, Color to, float ratio) =>
        (Vector4)from + ((Vector4)to - (Vector4)from) * ratio;

    public static Color Add(Color value, Color offset) => (Vector4)value + (Vector4)offset;

    public static Color Subtract(Color value, Color other) => (Vector4)value - (Vector4)other;
}

/// <summary>The arithmetic of rotations; blending turns the shortest way.</summary>
public readonly struct RotationMath : ITweenMath<Quaternion>
{
    public static Quaternion Blend(Quaternion from, Quaternion to, float ratio) => Quaternion.Slerp(from, to, ratio);

    public static Quaternion Add(Quaternion value, Quaternion offset) => Quaternion.Normalize(value * offset);

    public static Quaternion Subtract(Quaternion value, Quaternion other) => Quaternion.Inverse(other) * value;
}
