/*
 * Builds the screen on which two trains drive in, meet and turn, with signs, stars, cog pieces and
 * effects around them. Build creates the parts and stores them in the fields of one
 * ZVLLoadingScreen, which moves and shows them later. Trains are represented only by marks, which
 * give a place, a rotation and a scale for each stage. A smaller z is nearer to the viewer: the
 * background is at 0, then come the gears, the rays, the laser, the burst, the trains and finally
 * the signs.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Races;

/// <summary>The screen on which two trains meet before their race.</summary>
[Resource(LoadingScreenService.LOADING_SCREEN)]
internal sealed class VersusScreen : Template
{
    /// <summary>
    /// Depth of the trains' noses. It leaves the trains room to turn between the background and the signs.
    /// </summary>
    private const float NoseZ = -440;
    private const float SignZ = -600;
    /// <summary>
    /// The marks of both trains use this height, and the burst is placed 130 above it, so they move
    /// together when it changes.
    /// </summary>
    private const float NoseY = -165;

    public override void Build(SceneObject root)
    {
        root.Layer = GameLayers.Gui;
        var screen = root.Transform;
        var ground = AddBackground(screen, "Versus", 0);
        ground.GetComponent<TouchBlocker>()!.Priority = TouchPriority.Critical;
        // This shader writes depth, so the background also hides sprites of the screen below that are drawn later.
        ground.GetComponent<Renderer>()!.SharedMaterial!.Shader = Shader.Find("Zipvale/Unlit")!;
        root.AddComponent<ZVLLoadingScreen>(versus =>
        {
            versus._spinningCogs =
            [
                Gear("GearLarge", -500, 290),
                Gear("GearSmall", -270, 380),
                Gear("GearLarge", 500, 290),
            ];
            versus._rayOfLightWhite = AddRays(screen);
            versus._laser = AddLaser(screen);
            versus._explosionParticle = AddBurst(screen);
            versus._showCharactersSFX = Sound("Versus_Trains");

            (versus._leftTrainOutViewPosition, versus._rightTrainOutViewPosition) = AddMarks(screen, 1000, 90);
            (versus._leftTrainInViewPosition, versus._rightTrainInViewPosition) = AddMarks(screen, 45, 90);
            (versus._leftTrainFinalViewPosition, versus._rightTrainFinalViewPosition) = AddMarks(screen, 165, 138);

            // The field gets the sprite, not the group around it. The sprite's own place and scale
            // can therefore change while the group keeps the height of 222 and the scale of 0.9.
            versus._vsLogo = AddSprite(AddGroup(screen, "Logo", 0, 222, SignZ).Sized(0.9f), "Versus", "VS").Transform;
            // The two anchors mirror each other at 540 from the middle, and at 490 on narrow
            // screens. Change them as a pair to keep the signs symmetrical.
            versus._leftIndicatorAnchor = AddGroup(screen, "LeftSignAnchor", -540, -290, SignZ)
                .OnNarrowScreens(0.9f, -490, -290);
            versus._rightIndicatorAnchor = AddGroup(screen, "RightSignAnchor", 540, -290, SignZ)
                .OnNarrowScreens(0.9f, 490, -290);
            versus._cogPieceAnchor = AddGroup(screen, "PieceAnchor", 0, -280, SignZ).Sized(0.72f);
            (versus._leftIndicator, versus._leftName) = AddSign(screen, "PlayerSign");
            (versus._rightIndicator, versus._rightName) = AddSign(screen, "PlayerSignViolet");
            versus._rightStars = AddStars(screen);
            // The three pieces start on the same spot, hidden, and the array keeps them in the
            // order in which they were made.
            versus._cogPieces = [.. Enumerable.Range(0, 3).Select(_ => AddThrown(screen, "Cogs", "CogPiece"))];
        });

        Transform Gear(string name, float x, float y) => AddSprite(screen, "Backdrop", name, x, y, -1).Transform;
    }

    /// <param name="yaw">90 shows a train from the side, 180 from ahead.</param>
    private static (Transform Left, Transform Right) AddMarks(Transform screen, float x, float yaw)
    {
        // Left is side -1 and right is side 1, which mirrors both the place and the yaw. For x 165
        // and yaw 138, the left mark lies at -165 turned by 138, and the right one at 165 turned
        // by -138.
        return (Mark(-1), Mark(1));

        Transform Mark(float side)
        {
            var mark = AddGroup(screen, "Mark", side * x, NoseY, NoseZ);
            // The right factor acts first: the train turns by its yaw, and is then tilted about
            // the screen's horizontal axis. Swapping the factors would tilt it about its own side
            // axis, so the tilt would look different at each yaw.
            mark.LocalRotation = Rotations.FromEuler(-9, 0, 0) * Rotations.FromEuler(0, -side * yaw, 0);
            mark.LocalScale = new Vector3(19);
            return mark;
        }
    }

    /// <summary>Adds a picture that waits, tiny and hidden, where the trains will meet.</summary>
    private static Transform AddThrown(Transform screen, string atlas, string picture)
    {
        var thrown = AddSprite(screen, atlas, picture, 0, 0, SignZ, 0.1f);
        thrown.SceneObject.SetActive(false);
        return thrown.Transform;
    }

    /// <summary>
    /// The name is a child of the sign, so it stays hidden with it, and moves and grows with it
    /// too.
    /// </summary>
    private static (Transform Sign, LocalizedText Name) AddSign(Transform screen, string picture)
    {
        var sign = AddThrown(screen, "Panels", picture);
        return (sign, AddText(sign, "TXT_CHAR_NAME_VOREN", 36, 6, 52, 205));
    }

    /// <summary>
    /// Adds the rival's badge. Its first star is in the middle, and the others follow in pairs. The loading screen
    /// puts this object exactly on its anchor, unlike a player's sign, so the badge is offset towards the middle.
    /// </summary>
    private static ZVLLoadingScreenRivalStars AddStars(Transform screen)
    {
        var thrown = AddGroup(screen, "RivalStars", z: SignZ).Sized(0.1f);
        thrown.SceneObject.SetActive(false);
        // The offset is on this child because the place of the outer object is overwritten. It
        // shrinks with that object: at a scale of 0.1, 70 becomes 7.
        var sign = AddSprite(thrown, "Panels", "RivalSign", -70).Transform.OnNarrowScreens(1, -161, 0);
        // Any odd number of stars taken from the front of this list is centred: three give 0, -42
        // and 42. An even number leans to the left.
        float[] places = [0, -42, 42, -84, 84, -126, 126];
        // Each star gets its own depth, from -1 for the first to -0.4 for the seventh. Where
        // neighbours overlap, the one nearer to the middle is in front.
        return thrown.AddComponent<ZVLLoadingScreenRivalStars>(stars =>
            stars._rivalStars = [
                .. places
                    .Select(static (x, index) => (X: x, Z: -1 + 0.1f * index))
                    .Select(place => AddSprite(sign, "Panels", "RivalStar", place.X, 6, place.Z, 0.56f).SceneObject),
            ]
        );
    }

    private static Renderer AddRays(Transform screen)
    {
        var rays = AddSprite(screen, "Effects", "Rays", 0, 0, -2, 3.4f);
        rays._alpha = 0.3f;
        rays.SceneObject.SetActive(false);
        return rays.GetComponent<MeshRenderer>()!;
    }

    private static ZVLLoadingScreenLaser AddLaser(Transform screen)
    {
        var container = AddGroup(screen, "Laser", 0, 0, -4);
        // The white beam is made first because the yellow one becomes its child, and so follows
        // its place, scale and visibility.
        var white = Beam(container, "Laser", 1500);
        return container.AddComponent<ZVLLoadingScreenLaser>(laser =>
            (laser._particleContainer, laser._whiteLaserParticle, laser._yellowLaserParticle) = (
                container,
                white,
                Beam(white.Transform, "Beam", 1100)
            )
        );

        // The flashes overlap, so that the beam throbs.
        static ParticleEmitter Beam(Transform parent, string picture, float size) =>
            Sparks.Add(
                parent,
                picture,
                Vector3.Zero,
                beam =>
                {
                    beam.ShowSprite("SpriteAtlases/Versus/VersusData", picture, light: 0.3f);
                    (beam.Rate, beam.Bursts, beam.MaxParticles, beam.Lifetime, beam.Speed) = (4, [(0, 1)], 6, 0.6f, 0);
                    (beam.MinSize, beam.MaxSize, beam.IsInWorld) = (new Vector3(size * 0.7f), new Vector3(size), false);
                    // Each flash fades in from nothing and out again. At a rate of 4 and a
                    // lifetime of 0.6, about 4 × 0.6 = 2.4 flashes are alive at once, well under
                    // the limit of 6.
                    beam.ColorOverLife = new Gradient(
                        new Color(1, 1, 1, 0),
                        new Color(1, 1, 1, 0.6f),
                        new Color(1, 1, 1, 0)
                    );
                }
            );
    }

    private static ZVLLoadingExplosionParticlesVFX AddBurst(Transform screen)
    {
        var stars = Sparks.Add(
            screen,
            "Burst",
            new Vector3(0, NoseY + 130, -40),
            static stars =>
            {
                // The limit of 100 leaves room for the opening 60 stars and the steady stream,
                // which adds at most about 9 × 1.6 = 14 living ones.
                stars.ShowEffect("SparkleGold", light: 0.2f);
                (stars.Rate, stars.Bursts, stars.Duration, stars.MaxParticles) = (9, [(0, 60)], 600, 100);
                (stars.Shape, stars.Radius, stars.Speed, stars.Drag) = (EmitterShape.Sphere, 10, (300, 1300), 1.6f);
                (stars.MinSize, stars.MaxSize, stars.Lifetime) = (new Vector3(30), new Vector3(90), (0.8f, 1.6f));
                (stars.Rotation, stars.Spin, stars.IsInWorld) = ((0, 360), (-200, 200), false);
                // A star starts at 0.3 of its size, is full at 0.15 of its life and shrinks to
                // nothing by the end, so none vanishes abruptly.
                stars.SizeOverLife = new Curve((0, 0.3f), (0.15f, 1), (1, 0));
            }
        );

        // Flat, so that no star flies into a face.
        stars.Transform.LocalScale = new Vector3(1, 1, 0.01f);
        return stars.AddComponent<ZVLLoadingExplosionParticlesVFX>(burst => burst._explosionStarParticle = stars);
    }
}

file static class Sizes
{
    /// <summary>
    /// Replaces the scale rather than multiplying it, and returns the part so that calls can be
    /// chained. Z stays 1, so the small depth steps between children, such as 0.1 between the
    /// rival's stars, are not squeezed together.
    /// </summary>
    public static Transform Sized(this Transform part, float scale)
    {
        part.LocalScale = new Vector3(scale, scale, 1);
        return part;
    }
}
