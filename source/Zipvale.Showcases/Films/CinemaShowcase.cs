/*
 * Shows one film on four kinds of output and opens the player from two buttons. Open registers the
 * Foyer recipe and launches a view for it; Foyer.Build then creates each output and passes it to
 * Show, which gives it a decoder, a player and a Projectionist. The Projectionist starts the
 * looping film in its own Start, so Build itself plays nothing. Each button sets the language
 * before it opens the player, and both ways out of the player end in Return.
 */
using System.Numerics;
using Zipvale.Content.Films;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>
/// A film on a camera's far plane, a mesh, a sprite and a render texture. The buttons open the real player with all its
/// controls, in either of the film's languages; skipping works once it has been seen to its end.
/// </summary>
[SceneName("Showcase/Cinema", About = "a film on every kind of output, its controls and its two languages")]
internal sealed class CinemaShowcase : GameShowcase
{
    private const string Key = "CINEMA";

    protected override void Open()
    {
        // Scene, view node and launch share one key. Launch receives nothing but that key, so both
        // registrations come first.
        Scenes.Register(Key, static () => new Foyer());
        FlowManager.Instance.Views[Key] = new ViewNode(Key, Key, null, false, Key, false);
        FlowManager.Instance.Launch(null, null, Key, useLoading: false);
    }

    private sealed class Foyer : SceneRecipe
    {
        protected override void Build()
        {
            var root = new SceneObject(Key, typeof(View)).Transform;
            Show(root.AddComponent<CameraVideoTarget>(static target => target._cameraAlpha = 0.35f));

            var mesh = AddScreen(root, "Mesh", -420);
            Show(mesh.AddComponent<MeshRendererVideoTarget>(target => target.Renderer = mesh));

            var frame = new SceneObject("Sprite", root, typeof(RectTransform)) { Layer = GameLayers.Gui };
            ((RectTransform)frame.Transform).SizeDelta = new Vector2(384, 384);
            frame.Transform.LocalPosition = new Vector3(0, 120, 0);
            // Borrows the mesh screen's material, so that screen must exist before the sprite.
            var sprite = frame.AddComponent<SpriteRenderer>(sprite => sprite.SharedMaterial = mesh.SharedMaterial);
            Show(frame.AddComponent<SpriteRendererVideoTarget>(target => target.Renderer = sprite));

            var board = AddScreen(root, "RenderTexture", 420);
            // Replaces the square from AddScreen with 16:9. The texture below is square, so its
            // picture is squeezed to 216/384 = 0.5625 of its height.
            board.Transform.LocalScale = new Vector3(384, 216, 1);
            var drawn = board.AddComponent<RenderTextureVideoTarget>();
            // Subscribed before the texture is assigned, so that a change raised by the assignment
            // is not missed. The handler reads TargetTexture anew each time and so follows a later
            // replacement.
            drawn.Modified += _ => board.Material.MainTexture = drawn.TargetTexture;
            drawn.TargetTexture = new RenderTexture(384, 384, hasDepth: false);
            Show(drawn);

            AddTicket(root, "en", -150);
            AddTicket(root, "de", 150);
        }

        private static MeshRenderer AddScreen(Transform root, string name, float x)
        {
            var screen = ScreenParts.AddCover(root, name, Color.White, 0);
            (screen.Transform.LocalPosition, screen.Transform.LocalScale) = (new(x, 120, 0), new(384, 384, 1));
            return screen;
        }

        private static void Show(VideoTarget target)
        {
            var decoder = target.AddComponent<VideoPlayer>();
            // The player gets its decoder and target while it is being added, before the
            // Projectionist asks for it.
            target.AddComponent<TavroVideoPlayer>(player => (player._player, player._videoTarget) = (decoder, target));
            target.AddComponent<Projectionist>();
        }

        private static void AddTicket(Transform root, string locale, float x)
        {
            // Moves the caption outwards from its button: for x = -150 it stands at -345, for 150
            // at 345.
            ScreenParts.AddWords(root, locale, x * 2.3f, -200, 64);
            ScreenParts.AddButton(root, "Play", x, -200).ButtonFiredResponse += () =>
            {
                CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
                var film = Videos.Create("Films/TwoLanguages");
                // Adds to the flags the film already has instead of replacing them.
                film.UIControlsMask |= VideoResourceControlFlags.PauseButton | VideoResourceControlFlags.Slider;
                (film.IsUIVisibleOnPlaybackStart, film._uiControlsShowDelay) = (true, 0);
                TavroVideoPlayer.TriggerVideoView(
                    film,
                    new VideoPlayerCallbacks { PlaybackCompleted = Return, PlaybackSkipped = Return }
                );
            };
        }

        /// <summary>
        /// Finished and skipped films leave the same way, so the film, which may be null, is not
        /// looked at.
        /// </summary>
        private static void Return(VideoResource? film) => FlowManager.Instance.TriggerAction("CLOSE");
    }

    private sealed class Projectionist : Component
    {
        protected override void Start()
        {
            var film = Videos.Create("Films/Tracks/FunnelTunnel");
            film.IsLooping = true;
            GetComponent<TavroVideoPlayer>()!.Play(film);
        }
    }
}
