using System.Globalization;
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A colour in four parts from 0 to 1, as a screen shows it (not linear light).</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);
    public static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    /// <summary>Parses "RRGGBB" or "RRGGBBAA".</summary>
    public static Color FromHex(string hex)
    {
        var value = uint.Parse(
            hex.Length == 6 ? hex + "FF" : hex,
            NumberStyles.HexNumber,
            CultureInfo.InvariantCulture
        );
        return new Color(
            (value >> 24) / 255f,
            (value >> 16 & 255) / 255f,
            (value >> 8 & 255) / 255f,
            (value & 255) / 255f
        );
    }

    /// <summary>Converts from linear light, in which models store colours.</summary>
    public static Color FromLinear(Vector4 light)
    {
        return new Color(Part(light.X), Part(light.Y), Part(light.Z), light.W);

        static float Part(float value) =>
            value <= 0.0031308f ? value * 12.92f : 1.055f * MathF.Pow(value, 1 / 2.4f) - 0.055f;
    }

    /// <summary>Converts to linear light, in which colours can be added and multiplied.</summary>
    public Vector4 ToLinear()
    {
        return new Vector4(Part(R), Part(G), Part(B), A);

        static float Part(float value) =>
            value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public bool IsNear(Color other) => (Vector4)this is var a && Vector4.DistanceSquared(a, other) < 1e-10f;

    public static Color Lerp(Color from, Color to, float ratio) => Vector4.Lerp(from, to, Math.Clamp(ratio, 0, 1));

    public static Color operator *(Color color, float factor) => (Vector4)color * factor;

    public static Color operator *(Color a, Color b) => (Vector4)a * (Vector4)b;

    public static implicit operator Vector4(Color color) => new(color.R, color.G, color.B, color.A);

    public static implicit operator Color(Vector4 vector) => new(vector.X, vector.Y, vector.Z, vector.W);

    public static implicit operator Color32(Color color) =>
        new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    /// <summary>Clamped to 0..1, halves rounded to even.</summary>
    private static byte ToByte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}

/// <summary>A colour in four bytes, as pixels and vertices store it.</summary>
public readonly record struct Color32(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Color32 White = new(255, 255, 255);

    public static implicit operator Color(Color32 color) =>
        new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);
}
