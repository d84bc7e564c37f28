/*
 * Registers a template for each path in the aerial objects' table, so that the flyers can be made
 * by path. The file name at the end of the path decides everything: it names the picture and
 * selects the kind of flyer. A name that begins with "HotAir" gives a balloon of one sprite, and
 * any other name gives a bird with three wing pictures, which an animation clip shows in turn
 * through ShowFrame.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Missions;

/// <summary>The templates of the map's birds and balloons, each named as its picture.</summary>
internal sealed class MapFlyers : AssetGroup
{
    public override void Register()
    {
        foreach (var path in MapAerialObjectsController.AERIAL_OBJECT_TEMPLATE_PATH.Values)
        {
            // Declared inside the loop, so each factory keeps its own name although it runs later.
            var name = Path.GetFileName(path);
            Resources.Register(path, () => new Flyer(name).Make(name));
        }
    }

    private sealed class Flyer(string picture) : Template
    {
        private const float WingBeat = 0.45f;

        public override void Build(SceneObject root)
        {
            var flyer = root.AddComponent<MapAerialObject>();
            var body = AddGroup(root.Transform, "Body");
            (flyer._baseContainer, flyer._aerialObjectTransform) = (root.Transform, body);
            if (picture.StartsWith("HotAir", StringComparison.Ordinal))
            {
                AddSprite(body, "Aerials", picture, scale: 0.5f);
                (flyer._duration, flyer._appearDisappearDuration) = (40, 1.5f);
                // Balloons have no wings to flap, so they leave here without an animator.
                return;
            }

            // Turned so that the beak points ahead. Birds that fly the other way show the picture's mirrored back.
            var wings = AddGroup(body, "Wings");
            wings.LocalEulerAngles = new Vector3(0, -90, 0);
            for (var frame = 1; frame <= 3; frame++)
            {
                // The pictures are numbered from 1 but ShowFrame counts from 0. Only the middle
                // one is visible until the clip first runs.
                AddSprite(wings, "Aerials", $"{picture}_{frame}", scale: 0.55f).MeshRenderer!.IsEnabled = frame == 2;
            }

            var controller = new AnimationController(picture);
            // The value goes from 0 to 2 and back in 0.45 seconds, so the wings pass the middle
            // picture both ways and the loop has no jump. The clip names its target "Wings", so
            // the group must keep that name below the body, which holds the animator.
            controller.AddState(
                "Flap",
                new AnimationClip("Flap", WingBeat, isLooping: true).Float(
                    "Wings",
                    ShowFrame,
                    (0, 0),
                    (WingBeat / 2, 2),
                    (WingBeat, 0)
                )
            );
            flyer._animator = body.AddComponent<Animator>(animator => animator.Controller = controller);
            (flyer._duration, flyer._appearDisappearDuration) = (picture == "Albatross" ? 26 : 17, 0.3f);
        }

        private static void ShowFrame(SceneObject wings, float frame)
        {
            var index = 0;
            // Relies on the wings having just the three pictures as children, in the order in
            // which they were added. A value of 1.2 rounds to 1 and shows the second.
            foreach (var picture in wings.Transform)
            {
                picture.GetComponent<MeshRenderer>()!.IsEnabled = index++ == (int)MathF.Round(frame);
            }
        }
    }
}
