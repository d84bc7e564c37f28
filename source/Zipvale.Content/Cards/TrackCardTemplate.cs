/*
 * Builds the card of a track and hands its parts to `TrackCard` through the component's fields.
 * The parts are stacked by z, where a smaller value is nearer to the viewer: still picture, film,
 * frame, title plate, then screws. `TrackStills` separately registers a material for each track's
 * still picture, which is made from the track's preview texture.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Cards.CardParts;

namespace Zipvale.Content.Cards;

/// <summary>A track's card, 700 x 520: its picture in a frame with four screws, and its name below.</summary>
[Resource(Path)]
internal sealed class TrackCardTemplate : Template
{
    public const string Path = "Prefabs/TrackCard";

    /// <summary>
    /// Shared by the title plate and the words on it, so they move together. The picture ends at 28
    /// - 369 / 2 = -156.5, which is above this height.
    /// </summary>
    private const float NameHeight = -194;

    public override void Build(SceneObject root)
    {
        var card = root.AddComponent<TrackCard>();
        var sprites = Paint("Picture", "TrackCards");
        // Border and title share one ramp material, a copy of the sprites' material with another
        // shader. The frame and the title plate are still built with `sprites` below; the card
        // only receives the ramp material here.
        card._borderMaterial = card._titleMaterial = new Material(sprites)
        {
            Shader = Shader.Find("Zipvale/SpriteRamp")!,
        };
        card._metalMaterial = sprites;

        var (window, plain) = (
            Mesh.Rectangle(628, 369),
            new Material(GameConstants.ShaderRelated.ZVL_SPRITE_SHADER_PATH)
        );
        card._trackImage = AddPart(root.Transform, window, plain, 0, 28, 1);
        // All cards share this texture, because only the card in the middle plays its video.
        var screen = new RenderTexture(628, 369, hasDepth: false);
        // The film needs its own copy of the material, or its texture would also appear on the
        // still picture. At z 0.8 it covers the still picture at z 1 once it is shown, so it
        // starts hidden.
        var film = AddPart(root.Transform, window, new Material(plain) { MainTexture = screen }, 0, 28, 0.8f);
        film.SceneObject.SetActive(false);
        // The film's material, the controller and the player must all hold the same `screen`,
        // because the player draws into it and the film shows it. It has the size of the window,
        // so the video is not distorted.
        card._trackSelectionVideoController = root.AddComponent<TrackSelectionVideoController>(video =>
        {
            (video._videoRenderer, video._videoRendererObject, video._renderTexture) = (film, film.SceneObject, screen);
            video._videoPlayer = root.AddComponent<VideoPlayer>(player =>
            {
                (player.RenderMode, player.TargetTexture) = (VideoRenderMode.RenderTexture, screen);
                (player.ScalingMode, player.IsLooping) = (ScalingMode.FitOutside, true);
            });
        });

        card._borderRenderers = [AddPart(root.Transform, Shape("TrackCards", "Frame"), sprites, z: 0.6f)];
        card._titleRenderer = AddPart(root.Transform, Shape("TrackCards", "Title"), sprites, 0, NameHeight, 0.4f);
        var screw = Shape("TrackCards", "Screw");
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-316, 220), (316, 220), (-316, -208), (316, -208)])
        {
            card._metalPieces.Add(AddPart(root.Transform, screw, sprites, x, y, 0.2f, 0.8f));
        }

        var name = ScreenParts.AddWords(root.Transform, "", 0, NameHeight + 3, 54);
        // Draws the words with the material of their own font, so a change to that material
        // affects everything else that shares it.
        name.SharedMaterial = name.Font.Material;
        name.AddComponent<BoxCollider>(static box => box.Size = new Vector3(420, 70, 0));
        card._boundedText = name.AddComponent<BoundedText>(static text => text.IgnoreTextColor = true);
        card._trackNameRenderer = name;

        // The button handles touches before the carousel does. Otherwise the card would follow the finger, and a swipe
        // that begins on the button would also press it.
        card._reversedUIButton = ScreenParts.AddToggle(root.Transform, "TurnRound", "TurnRoundOn", 272, -160);
        card._reversedUIButton.TouchPriority = TouchPriority.Low2;
        // The icon is the toggle's own sprite, not a separate part, so the button must exist
        // first.
        card._reversedIcon = card._reversedUIButton.GetComponent<TavroSprite>();
    }
}

/// <summary>The still pictures of the tracks.</summary>
internal sealed class TrackStills : AssetGroup
{
    public override void Register()
    {
        foreach (var (track, path) in GameConstants.TRACK_IDS_TO_STILL_IMAGE_RESOURCE_PATH)
        {
            // The texture and the scene name are looked up inside the factory, not during
            // registration. A track without a scene name therefore fails only when its picture is
            // requested. Each factory keeps the `track` of its own round of the loop.
            Resources.Register(
                path,
                () =>
                    new Material(GameConstants.ShaderRelated.ZVL_SPRITE_SHADER_PATH)
                    {
                        MainTexture = Resources.Load<Texture2D>(
                            "Textures/TrackPreviews/" + GameConstants.TRACK_IDS_TO_SCENE_NAME[track]
                        ),
                    }
            );
        }
    }
}
