using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// The uniform data that every shader has about the current view; the block "View" in `Include/View.glslh`.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewData
{
    private static readonly GpuObject s_buffer = new(GpuObject.Kind.Buffer);

    public Matrix4x4 ViewProjection;
    public Matrix4x4 ToNearShadow;
    public Matrix4x4 ToFarShadow;

    /// <summary>w: seconds since the start, for animation in shaders.</summary>
    public Vector4 Eye;

    /// <summary>w: 1 / far plane.</summary>
    public Vector4 Forward;

    /// <summary>w: how dark shadows are.</summary>
    public Vector4 ToSun;

    /// <summary>w: the shadow bias.</summary>
    public Vector4 SunColor;
    public Vector4 SkyLight;
    public Vector4 EquatorLight;
    public Vector4 GroundLight;
    public Vector4 SkyTop;
    public Vector4 SkyMiddle;
    public Vector4 Horizon;

    /// <summary>Start, 1 / length, distance at which shadows end.</summary>
    public Vector4 Fog;

    /// <summary>The target's width and height in pixels, and 1 / each.</summary>
    public Vector4 Screen;

    public readonly unsafe void Send(GL gl)
    {
        s_buffer.Ensure();
        gl.BindBuffer(BufferTargetARB.UniformBuffer, s_buffer.Handle);
        fixed (ViewData* data = &this)
        {
            gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(ViewData), data, BufferUsageARB.StreamDraw);
        }

        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, s_buffer.Handle);
    }

    /// <summary>Sets sky, light and fog to the current ones, in linear light.</summary>
    public void TakeLight()
    {
        if (Light.Sun is { } sun)
        {
            ToSun = new Vector4(-sun.Direction, Quality.HasShadows ? sun.ShadowStrength : 0);
            SunColor = sun.Color.ToLinear() * sun.Intensity;
        }
        else
        {
            ToSun = new Vector4(0, 1, 0, 0);
            SunColor = Vector4.Zero;
        }

        (SkyLight, EquatorLight, GroundLight) =
            Ambience.Current?.Light ?? Atmosphere.Current?.Light ?? (Vector4.One, Vector4.One, Vector4.One);
        if (Atmosphere.Current is not { } air)
        {
            SkyTop = SkyMiddle = Horizon = Vector4.One;
            Fog = new Vector4(float.MaxValue, 0, 0, 0);
            return;
        }

        SkyTop = air.SkyTop.ToLinear();
        SkyMiddle = air.SkyMiddle.ToLinear();
        Horizon = air.Horizon.ToLinear();
        Fog = new Vector4(air.FogStart, 1 / MathF.Max(air.FogEnd - air.FogStart, 0.001f), 0, 0);
    }
}
