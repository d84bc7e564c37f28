/*
 * Sets up a display with a camera of its own and offers the building blocks for it: empty places,
 * sprites, pictures from files, panels and buttons. Place is the base of the others; it puts
 * objects on the GUI layer, the one layer this camera films. The pictures share a running depth,
 * so the order of the calls decides what lies on top. Left and Right are parents for whatever has
 * to stay near an edge of the window.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Races;

/// <summary>Puts flat pictures on a display of 768 units in height, each a little nearer than the one before.</summary>
internal sealed class HudBuilder
{
    /// <summary>Places are told for a screen of 16:9.</summary>
    private const float Width = 768 * 16f / 9;

    /// <summary>
    /// Depth of the last picture shown. It only falls, by 0.1 for each picture, from 0 towards the
    /// camera at -200, so there is room for somewhat fewer than 2000 pictures.
    /// </summary>
    private float _depth;

    public HudBuilder()
    {
        Root = new SceneObject("Display").Transform;
        var eye = new SceneObject("Camera", Root);
        eye.Transform.LocalPosition = new Vector3(0, 0, -200);
        // The orthographic size is half the visible height, so 384 gives the 768 units in which
        // places are told. Clearing depth alone keeps what other cameras have already drawn, so
        // the display lies over the race.
        Camera = eye.AddComponent<Camera>(camera =>
        {
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 384);
            (camera.Depth, camera.ClearMode) = (10, ClearMode.Depth);
            // A mask with a single bit. The race camera in PlayerView uses the inverse, so neither
            // camera draws what belongs to the other.
            camera.LayerMask = 1 << GameLayers.Gui;
        });
        // The sides come after the camera, because AddSide passes it on. At 768 × 16 / 9 the width
        // is about 1365, so the edges are at -683 and 683.
        Left = AddSide("Left", -Width / 2);
        Right = AddSide("Right", Width / 2);
    }

    public Transform Root { get; }

    /// <summary>What hangs here keeps its distance to the left edge in windows of other shapes.</summary>
    public Transform Left { get; }

    public Transform Right { get; }

    public Camera Camera { get; }

    public Transform Place(string name, Transform parent, float x = 0, float y = 0)
    {
        var place = new SceneObject(name, parent) { Layer = GameLayers.Gui }.Transform;
        // The place is relative to the parent and lies at the parent's depth. Show and ShowFile
        // replace that depth afterwards.
        place.LocalPosition = new Vector3(x, y, 0);
        return place;
    }

    public TavroSprite Show(string sprite, Transform parent, float x = 0, float y = 0, string atlas = "Race")
    {
        var place = Place(sprite, parent, x, y);
        // The assignment yields the lowered value, so the first picture lands at -0.1. It sets the
        // world position and not the local one, so pictures under different parents still sort by
        // the order of the calls. Moving a parent in depth later would upset this.
        place.Position = place.Position with { Z = _depth -= 0.1f };
        return place.AddComponent<TavroSprite>(picture =>
        {
            // The atlas name is used twice in the path: "Race" gives
            // "SpriteAtlases/Race/RaceData".
            picture._atlasData = Resources.Require<TavroSpriteAtlasData>($"SpriteAtlases/{atlas}/{atlas}Data");
            picture._currentSprite = sprite;
        });
    }

    private Transform AddSide(string name, float edge)
    {
        var side = Place(name, Root);
        side.AddComponent<RepositionToResizeCam>(held =>
        {
            (held.Camera, held.DefaultSize) = (Camera, new Vector2(Width, 768));
            (held.RepositionAxis, held.TweakOffset) = (RepositiontoResizeCamAxis.XOnly, edge);
        });
        return side;
    }

    /// <summary>Shows of a picture only what lies above a height of the screen.</summary>
    public static TavroSprite ClipBelow(TavroSprite picture, float height)
    {
        // The picture must already have a renderer with a material, as its texture is read from
        // there.
        var renderer = picture.GetComponent<MeshRenderer>()!;
        // A new material, so that other pictures which use the same one are not cut too. The
        // height is a world coordinate and is set once: it does not follow the picture when that
        // moves.
        var clipped = new Material(GameConstants.ShaderRelated.CLIP_ALPHA_WORLD_TEXT_PATH)
        {
            MainTexture = renderer.SharedMaterial!.MainTexture,
        };
        clipped.SetFloat(GameConstants.ShaderRelated.CLIP_ALPHA_POSITION_BOTTOM_VERTICAL, height);
        renderer.SharedMaterial = clipped;
        return picture;
    }

    /// <summary>A picture that has a file of its own, as wide and high as told.</summary>
    public MeshRenderer ShowFile(string path, Transform parent, float size)
    {
        var place = Place(path, parent);
        place.Position = place.Position with { Z = _depth -= 0.1f };
        // The mesh measures one unit, so the scale is the size of the picture in units of the
        // display.
        place.LocalScale = new Vector3(size, size, 1);
        place.AddComponent<MeshFilter>(filter => filter.SharedMesh = Square);
        return place.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = Resources.Load<Material>(path));
    }

    /// <summary>A panel that waits outside the screen.</summary>
    public EliteUIPanel Panel(string name, Transform parent, float x, float y, Vector3 hidden)
    {
        return Place(name, parent, x, y)
            .AddComponent<EliteUIPanel>(panel =>
            {
                panel._hideOnStart = true;
                // The offset is added to the panel's place. The "Go" panel of RaceHud rests at x =
                // 520 and hides 420 further right, at 940, well past the edge at 683.
                panel._hiddenPositionDiff = hidden;
                panel._sfxShow = AudioManager.FindSFX("Panel_SlideIn");
                panel._sfxHide = AudioManager.FindSFX("Panel_SlideOut");
            });
    }

    public HudButton Button(string sprite, Transform parent, float radius, Key key, string atlas = "Race")
    {
        // The sprite's name is only a stem: "Go" becomes "Go_Up" at rest and "Go_Press" while
        // pressed. A caller whose picture is named otherwise has to replace the field afterwards.
        var plate = Show(sprite + "_Up", parent, atlas: atlas);
        return plate.AddComponent<HudButton>(button =>
        {
            button._camera = Camera;
            (button._plate, button._upSprite, button._pressSprite) = (plate, sprite + "_Up", sprite + "_Press");
            (button._radius, button._key) = (radius, key);
        });
    }

    /// <summary>One unit wide and high, about its middle.</summary>
    public static Mesh Square =>
        field.OrNull()
        ?? (
            field = new Mesh
            {
                Vertices =
                [
                    new Vector3(-0.5f, -0.5f, 0),
                    new Vector3(-0.5f, 0.5f, 0),
                    new Vector3(0.5f, 0.5f, 0),
                    new Vector3(0.5f, -0.5f, 0),
                ],
                Uv = [new Vector2(0, 0), new Vector2(0, 1), new Vector2(1, 1), new Vector2(1, 0)],
                Triangles = [0, 1, 2, 0, 2, 3],
            }
        );
}
