/*
 * Shows the game's sprite atlases one page at a time and fits each page to the window. Build sets
 * up a flat camera and the Album, which loads all atlases once and shows the first. A press makes
 * Show throw the old page away, build the next one under a new page object, and call Arrange with
 * smaller and smaller scales until the rows fit.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>The sprites of the game, one atlas per page. A touch on the left or right half turns the page.</summary>
[SceneName("Showcase/Pictures", About = "the flat pictures of the game, an atlas a page; a touch turns the page")]
internal sealed class PicturesShowcase : SceneRecipe
{
    protected override void Build()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera =>
        {
            camera.IsOrthographic = true;
            // Half the height of the view in units, so the window is 768 units high. Show uses the
            // same 384 to work out the width.
            camera.OrthographicSize = 384;
            camera.ClearMode = ClearMode.Color;
            camera.BackgroundColor = Color.FromHex("7FB8D8");
        });
        camera.Transform.Position = new Vector3(0, 0, -100);
        new SceneObject("Album").AddComponent<Album>();
    }

    /// <summary>Lays the sprites of one atlas out in rows.</summary>
    private sealed class Album : Component
    {
        /// <summary>
        /// Rows start at 330, below the title at 362, and may reach down to 330 - 690 = -360, which
        /// is still inside the lower edge at -384.
        /// </summary>
        private const float Top = 330;
        private const float Height = 690;
        private const float Gap = 12;

        private readonly List<TavroSpriteAtlasData> _atlases = Resources.LoadAll<TavroSpriteAtlasData>("SpriteAtlases");
        private SceneObject? _page;
        private int _number;

        protected override void OnCreate()
        {
            base.OnCreate();
            Show(0);
        }

        protected override void Update()
        {
            base.Update();
            if (Input.MouseWentDown())
            {
                Show(Input.MousePosition.X < Screen.Width / 2f ? _number - 1 : _number + 1);
            }
        }

        private void Show(int number)
        {
            // Title and sprites are children of the page, so they go with it.
            Destroy(_page);
            // Wraps at both ends: with 12 atlases, -1 becomes 11 and 12 becomes 0. There must be
            // at least one atlas.
            _number = (number + _atlases.Count) % _atlases.Count;
            _page = new SceneObject("Page", Transform);
            var atlas = _atlases[_number];
            // The title cuts as many letters as \"Data\" has off the atlas name without comparing
            // them, so atlas names have to end in that word.
            var title = new SceneObject(atlas.Name, _page.Transform).AddComponent<TextMesh>(text =>
                (text.Text, text.CharacterSize) = (
                    $"{atlas.Name[..^"Data".Length]}  {_number + 1} / {_atlases.Count}",
                    24
                )
            );
            title.Transform.LocalPosition = new Vector3(0, 362, 0);

            // The visible width less a margin of 20 on each side. A window of 1024x768 gives 1024
            // - 40 = 984.
            var width = 2 * 384 * (float)Screen.Width / Screen.Height - 40;
            var sprites = atlas.Sprites.ConvertAll(name => Add(atlas, name));
            var scale = 1f;
            // Arrange moves the sprites as well as measuring them, so the last call, the first
            // that fits, leaves the final layout. The scales tried are 1, 0.95, 0.9025 and so on.
            while (Arrange(sprites, scale, width) > Height)
            {
                scale *= 0.95f;
            }
        }

        private TavroSprite Add(TavroSpriteAtlasData atlas, string name) =>
            new SceneObject(name, _page!.Transform).AddComponent<TavroSprite>(sprite =>
                (sprite._atlasData, sprite._currentSprite) = (atlas, name)
            );

        /// <summary>Places the sprites row by row, and returns their total height.</summary>
        private static float Arrange(List<TavroSprite> sprites, float scale, float width)
        {
            var (x, y, rowHeight) = (0f, 0f, 0f);
            foreach (var sprite in sprites)
            {
                var box = sprite.SpriteMesh!.Bounds;
                var size = 2 * scale * box.Extents;
                // The test for x > 0 lets a sprite that is wider than the page have a row to
                // itself, instead of leaving an empty row before it.
                if (x > 0 && x + size.X > width)
                {
                    (x, y, rowHeight) = (0, y + rowHeight + Gap, 0);
                }

                var corner = new Vector3(x - width / 2, Top - y, 0);
                sprite.Transform.LocalScale = new Vector3(scale);
                // Puts the top left corner of the picture at the corner. The scaled centre is
                // subtracted because a sprite's mesh need not be centred on its own origin.
                sprite.Transform.LocalPosition = corner + new Vector3(size.X / 2, -size.Y / 2, 0) - box.Center * scale;
                x += size.X + Gap;
                rowHeight = Math.Max(rowHeight, size.Y);
            }

            return y + rowHeight;
        }
    }
}
