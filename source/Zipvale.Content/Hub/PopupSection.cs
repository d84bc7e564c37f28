/*
 * Builds the hub popup that advertises one app with either a still picture or a film. Build lays
 * out the creative at the top and a row with icon, names and download button below it, then adds
 * one of four view components, chosen by shape and by isFilm, and hands it the parts. The creative
 * and the download button both call OnIconClicked of the same UIIcon, so the icon has to exist
 * before either is wired. Film popups also get the player chain from AddPlayer.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>One app's poster or film, above its icon, its name and the white button that leads to the gate.</summary>
internal sealed class PopupSection(HubShape shape, bool isFilm) : Template
{
    private const float Margin = 24;

    private bool IsUpright => shape == HubShape.Upright;

    protected override bool IsRect => true;

    public override void Build(SceneObject root)
    {
        var section = root.AsSection();
        // Both sizes are 16:9. The height also positions the creative and the row: upright, its
        // centre lies 24 + 180 = 204 below the top edge, and the row's top inset is 24 + 360 =
        // 384.
        var size = IsUpright ? new Vector2(640, 360) : new Vector2(704, 396);
        var place = section
            .AddFill("Creative", Color.Clear)
            .At(0, -Margin - size.Y / 2, size.X, size.Y, TextAnchor.UpperCenter)
            .RectTransform;
        var picture = place.AddImage("Picture", null, Color.White);
        picture.PreservesAspect = true;

        // The row takes what the picture leaves of the panel.
        var row = section.AddRect("Row").Inset(new Insets(Margin, Margin + size.Y, Margin, 8));
        var icon = AddIcon(row, IsUpright ? 100 : 112);
        var download = row.AddButton(
                "Download",
                look: KeyLook.White with
                {
                    Radius = 48,
                    Rim = Color.FromHex("56709F"),
                }
            )
            .At(-100, 0, 200, 92, TextAnchor.MiddleRight)
            .Calling(icon.OnIconClicked);
        download.Face().AddPicture("Hub/Download").At(0, 0, 132, 72);

        // Null for a still picture, which selects the view type further down. The film is added
        // after the picture and before the frame, so the frame stays the last of the three
        // children.
        var player = isFilm ? AddPlayer(place, size) : null;
        AddFrame(place);
        var tapTarget = place.AsButton(icon.OnIconClicked, pressedScale: 0.98f);
        tapTarget.Navigation = default;

        // Typed as the shared base view, so that the fields common to all four views are set once
        // after the branches, while each branch sets its own tap button field.
        MoreTavroPopupView view;
        if (player != null)
        {
            var film = IsUpright
                ? root.AddComponent<MoreTavroPortraitVideoView>()
                : root.AddComponent<MoreTavroVideoTriggerView>();
            (film._videoPlayer, film._videoTapableButton, view) = (player, tapTarget, film);
        }
        else
        {
            var poster = IsUpright
                ? root.AddComponent<MoreTavroPortraitImagePopupView>()
                : root.AddComponent<MoreTavroImagePopupView>();
            (poster._imageTapableButton, view) = (tapTarget, poster);
        }

        (view._uiIcon, view._downloadButton, view._staticImage) = (icon, download.SceneObject, picture);
    }

    private static UIIcon AddIcon(RectTransform row, float size)
    {
        var group = row.AddRect("App");
        return row.AddComponent<UIIcon>(icon =>
        {
            icon._assetType = TappableHubAsset.eType.Ico;
            icon._iconImage = group
                .AddImage("Icon", null, Color.White)
                .At(size / 2, 0, size, size, TextAnchor.MiddleLeft);
            // Places the names 16 to the right of the icon: with size 112 the centre is at 278,
            // and half the width of 300 puts the left edge at 128.
            icon._appNameLine1 = group
                .AddNameLine(34, TextAnchor.MiddleLeft)
                .At(size + 166, 20, 300, 52, TextAnchor.MiddleLeft);
            icon._appNameLine2 = group
                .AddNameLine(34, TextAnchor.MiddleLeft)
                .At(size + 166, -20, 300, 52, TextAnchor.MiddleLeft);
        });
    }

    private static TavroNetworkVideoPlayer AddPlayer(RectTransform place, Vector2 size)
    {
        var image = place.AddImage("Film", null, Color.White).At(0, 0, size.X, size.Y);
        image.PreservesAspect = true;
        // The order of assignments matters here: _target must be set before the inner player is
        // configured, because that player takes screen._target as its video target.
        var screen = image.AddComponent<UIScreen>(screen =>
        {
            (screen._image, screen._target) = (image, image.AddComponent<RenderTextureVideoTarget>());
            screen._videoPlayer = image.AddComponent<TavroVideoPlayer>(player =>
            {
                (player._player, player._videoTarget) = (image.AddComponent<VideoPlayer>(), screen._target);
                player._audioTarget = image.AddComponent<AudioManagerTarget>();
            });
        });
        var loader = place.AddComponent<PlayerScreenLoader>(loader => loader._currentScreen = screen);
        return place.AddComponent<TavroNetworkVideoPlayer>(player =>
            (player._content, player._screen) = (image.SceneObject, loader)
        );
    }

    private static void AddFrame(RectTransform place)
    {
        var texture = Resources.Require<Texture2D>("Textures/Hub/Frame");
        // Texture pixels for each of 64 units across the frame. A texture 128 wide gives 2 and a
        // border of 56 pixels, so the border keeps the same share of the texture at any
        // resolution.
        var pixels = texture.Width / 64f;
        var frame = new Sprite(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f), pixels)
        {
            Border = new Insets(28 * pixels),
        };
        // The negative inset lets the frame reach 5 units beyond the creative on each side.
        place.AddImage("Frame", frame, Color.White).Inset(new Insets(-5));
    }
}
