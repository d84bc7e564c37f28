using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The output of the picture.</summary>
public sealed partial class VideoPlayer
{
    private const int LastQueue = 5000;

    private static readonly List<VideoPlayer> s_active = [];
    private static readonly int s_layoutId = Shader.PropertyId("_Layout");

    private FrameDecoder? _decoder;
    private Texture2D? _texture;
    private Material? _material;

    /// <summary>The frame that the texture holds; -1 for none.</summary>
    private int _pictureFrame = -1;

    public VideoRenderMode RenderMode { get; set; }

    /// <summary>How the picture is fitted to a camera's view or a render texture.</summary>
    public ScalingMode ScalingMode { get; set; } = ScalingMode.FitInside;

    public Camera? TargetCamera { get; set; }

    public float TargetCameraAlpha { get; set; } = 1;

    public RenderTexture? TargetTexture { get; set; }

    /// <summary>
    /// A renderer that shows the video. It gets its own material, so that no other renderer shows the video.
    /// </summary>
    public Renderer? TargetMaterialRenderer { get; set; }

    public string TargetMaterialProperty { get; set; } = "_MainTexture";

    /// <summary>The current picture in the video's own size; null until the video is prepared.</summary>
    public Texture? Texture => _texture;

    private bool HasPicture => _pictureFrame >= 0;

    /// <summary>Copies the pictures to render textures and materials, before any camera draws.</summary>
    internal static void DrawAll()
    {
        foreach (var player in s_active)
        {
            if (player.HasPicture && !Graphics.SkipsFrame)
            {
                player.Draw();
            }
        }
    }

    /// <summary>Adds the videos that play on a camera's planes; `cover` is a mesh that fills the view.</summary>
    internal static void AddPlanes(Camera camera, DrawList list, Mesh cover)
    {
        foreach (var player in s_active)
        {
            if (
                player
                    is {
                        HasPicture: true,
                        RenderMode: VideoRenderMode.CameraFarPlane or VideoRenderMode.CameraNearPlane
                    }
                && player.TargetCamera == camera
            )
            {
                var area = camera.PixelRect;
                var isFar = player.RenderMode == VideoRenderMode.CameraFarPlane;
                var material = player.Lay(new Vector2(area.Width, area.Height), isFar, player.TargetCameraAlpha);
                list.Add(cover, material, Matrix4x4.Identity);
            }
        }
    }

    private void Draw()
    {
        if (RenderMode == VideoRenderMode.RenderTexture && TargetTexture.OrNull() is { } target && Graphics.IsStarted)
        {
            var before = Graphics.Target;
            Graphics.Target = target;
            Graphics.Clear(Color.Clear);
            Graphics.Target = before;
            Graphics.Copy(_texture!, target, Lay(new Vector2(target.Width, target.Height), isFar: false, alpha: 1));
        }
        else if (RenderMode == VideoRenderMode.MaterialOverride && TargetMaterialRenderer.OrNull() is { } renderer)
        {
            if (renderer.Material.GetTexture(TargetMaterialProperty) != _texture)
            {
                renderer.Material.SetTexture(TargetMaterialProperty, _texture);
            }
        }
    }

    /// <summary>Returns the material that fits the picture to a surface, whose size is in pixels.</summary>
    private Material Lay(Vector2 surface, bool isFar, float alpha)
    {
        var size = new Vector2(_texture!.Width, _texture.Height);
        var fill = surface / size;
        var scale = ScalingMode switch
        {
            ScalingMode.NoScaling => Vector2.One,
            ScalingMode.FitVertically => new Vector2(fill.Y),
            ScalingMode.FitHorizontally => new Vector2(fill.X),
            ScalingMode.FitInside => new Vector2(MathF.Min(fill.X, fill.Y)),
            ScalingMode.FitOutside => new Vector2(MathF.Max(fill.X, fill.Y)),
            _ => fill,
        };
        _material ??= new Material("Zipvale/Video");
        _material.MainTexture = _texture;
        _material.Queue = isFar ? _material.Shader.Queue : LastQueue;
        _material.SetVector(s_layoutId, new Vector4(fill / scale, isFar ? 0.999999f : -1, alpha));
        return _material;
    }

    private void PreparePicture(Film film)
    {
        _texture = new Texture2D(film.Width, film.Height) { Name = "Video" };
        _decoder = new FrameDecoder(film, film.FrameAt(_time));
    }

    /// <summary>
    /// Updates the texture. Returns false while the picture that is due is still being decoded. A scripted run waits
    /// for the picture if the frame is drawn.
    /// </summary>
    private bool FetchPicture()
    {
        var isUnseen = Engine.Time.IsScripted && (!Graphics.IsStarted || Graphics.SkipsFrame);
        if (_decoder is null || Frame == _pictureFrame || Frame < 0 || (isUnseen && HasPicture))
        {
            return true;
        }

        if (_decoder.Take((int)Frame, Engine.Time.IsScripted) is var (frame, pixels) && frame != _pictureFrame)
        {
            _pictureFrame = frame;
            _texture!.Take(pixels);
        }

        return Frame == _pictureFrame;
    }

    private void ReleasePicture()
    {
        if (HasPicture && TargetMaterialRenderer.OrNull()?.SharedMaterial.OrNull() is { } shown)
        {
            if (shown.GetTexture(TargetMaterialProperty) == _texture)
            {
                shown.SetTexture(TargetMaterialProperty, Texture2D.Black);
            }
        }

        _decoder?.Dispose();
        DestroyNow(_texture);
        (_decoder, _texture, _pictureFrame) = (null, null, -1);
    }
}
