/*
 * Assembles the boost button from sprites stacked on one root and generates the clips that move
 * its rays and icon. Stack and StackGroup derive depth from the number of children already
 * present, so the constructor's calls run from back to front. ControlsContent constructs the dial,
 * puts the touch button on Root, then calls AddSequence, which hands the sprites, clips and lamps
 * to a BoostSequenceManager. The clips address their targets by name, so names and clips must
 * change together.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Races.HudParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Races;

/// <summary>The boost button in its ring, 211 wide, with a lamp for each level and rays for when it is ready.</summary>
internal sealed class BoostDial
{
    /// <summary>
    /// The lamp angles, (level - 2) * 28, are centred for five. Another count needs another middle
    /// value there, or the arc sits askew.
    /// </summary>
    private const int Levels = 5;
    /// <summary>
    /// Length of the looping clip and time of its last keys. It must stay above 0.9, the time of
    /// the pulse's peak.
    /// </summary>
    private const float Rhythm = 1.25f;

    public BoostDial(Transform parent)
    {
        Root = AddGroup(parent, "BoostDial");
        // At scale 0 no rays show until a clip enlarges them.
        Rays = AddSprite(Root, "Effects", "RaysGold", scale: 0);
        Rays.Wear(GameConstants.ShaderRelated.ZVL_SPRITE_SHADER_PATH);
        Face = Stack(Root, "BoostButton_Up", 0, 4);
        Window = StackGroup(Root, "Window");
        Icon = Stack(Root, "ShootingStarIcon");
        Icon.Name = "Icon";
        Stack(Root, "BoostRing");
        for (var level = 0; level < Levels; level++)
        {
            // The angles are -56, -28, 0, 28 and 56 degrees: level 2 sits at the top, level 0
            // about 79 to the left and 53 up.
            var socket = AddMark(Root, "Socket", (level - 2) * 28, 95);
            Stack(socket, "BoostPieceOff");
            // Lies in front of the unlit lamp in its socket, so hiding it uncovers that one. The
            // list must stay in level order, since PartsToHide skips by index: level 1 hides
            // pieces 2 to 4, level 4 none.
            Pieces.Add(Stack(socket, "BoostPiece"));
        }

        Animation = Root.AddComponent<ClipPlayer>(static player =>
            player.Clips.AddRange(Enumerable.Range(0, Levels).SelectMany(ClipsOf))
        );
    }

    public Transform Root { get; }

    /// <summary>Has a material of its own.</summary>
    public TavroSprite Rays { get; }

    public TavroSprite Face { get; }

    /// <summary>The place of the gates, between the face and the icon.</summary>
    public Transform Window { get; }

    public TavroSprite Icon { get; }

    /// <summary>The lit lamps. The first is lit at level 0.</summary>
    public List<TavroSprite> Pieces { get; } = [];

    /// <summary>Has the clips "LV_n", "LV_n_ON" and "LV_n_OFF" for every level.</summary>
    public ClipPlayer Animation { get; }

    /// <summary>For each level, the lamps that it does not have.</summary>
    public List<BoostSequenceManager.PartsToHide> PartsToHide =>
        [
            .. Enumerable
                .Range(0, Levels)
                .Select(level => new BoostSequenceManager.PartsToHide
                {
                    _toHide = [.. Pieces.Skip(level + 1).Select(static piece => piece.SceneObject)],
                }),
        ];

    /// <summary>Adds the gates and the band of light, which only a race needs.</summary>
    public BoostSequenceManager AddSequence(EliteUIPanel panel)
    {
        // Left and right as seen from behind the button.
        var gates = AddGroup(Window, "Gates").Scaled(1.1f);
        var (right, left) = (AddGate("BoostGateLeft"), AddGate("BoostGateRight"));
        var (screen, band) = (AddLight("BoostScreen", -0.02f, 172), AddLight("BoostBand", -0.04f, 156));
        return Root.AddComponent<BoostSequenceManager>(sequence =>
        {
            (sequence._boostButtonVisualAnimator, sequence._boostButtonIcon) = (Animation, Face);
            (sequence._boostPanel, sequence._gatesCenter) = (panel, gates);
            (sequence._rightGate, sequence._rightGateRenderer) = (right.Transform, right);
            (sequence._leftGate, sequence._leftGateRenderer) = (left.Transform, left);
            (sequence._screenRenderer, sequence._screenLightRenderer) = (screen, band);
            (sequence._animatedButtonRenderer, sequence._partsToHide) = (Rays.MeshRenderer!, PartsToHide);
            sequence._sparksParticles = AddSparks();
        });

        // Wear gives the gate a material of its own, so the mask radius set here stays with this
        // gate.
        Renderer AddGate(string name)
        {
            var gate = AddSprite(gates, "Race", name);
            gate.Wear("Zipvale/Round Mask").SetFloat("_MaskRadius", 86);
            return gate.MeshRenderer!;
        }

        Renderer AddLight(string name, float z, float height)
        {
            var light = AddSprite(Window, "Race", name, z: z, scale: 0.86f);
            light.Wear("Zipvale/Light Band").SetFloat("_Height", height);
            return light.MeshRenderer!;
        }
    }

    /// <summary>
    /// Upended lays the rim's circle in the screen's plane. At 12 sparks a second, living 0.8 at
    /// most, about 10 exist at once, within the limit of 12.
    /// </summary>
    private ParticleEmitter AddSparks() =>
        Sparks.Add(
            AddGroup(Root, "Rim", z: -2).Upended(),
            "Sparks",
            Vector3.Zero,
            static sparks =>
            {
                sparks.ShowEffect("SparkleGold");
                (sparks.Shape, sparks.Radius, sparks.IsInWorld) = (EmitterShape.Rim, 96, false);
                (sparks.Rate, sparks.MaxParticles, sparks.Lifetime, sparks.Speed) = (12, 12, (0.4f, 0.8f), (30, 90));
                (sparks.MinSize, sparks.MaxSize) = (new Vector3(26), new Vector3(52));
                sparks.SizeOverLife = new Curve((0, 0), (0.3f, 1), (1, 0));
            }
        );

    /// <summary>Returns the clips of a level. The rays reach a little further with each level.</summary>
    private static AnimationClip[] ClipsOf(int level)
    {
        // Level 0 gives 0.8 and level 4 gives 0.92, which peaks at 0.92 * 1.16, about 1.07. The
        // looping clip starts and ends at this scale and the closing clip starts from it, so the
        // rays' size does not jump when the loop repeats.
        var reach = new Vector3(0.8f + 0.03f * level);
        return
        [
            Clip(BoostSequenceManager.BOOST_ANIMATION_STATE_DEFAULT_TEMPLATE, 0.1f)
                .Scale("RaysGold", (0, Vector3.Zero))
                .Scale("Icon", (0, Vector3.One)),
            Clip(BoostSequenceManager.BOOST_ANIMATION_STATE_ON_TEMPLATE, Rhythm, isLooping: true)
                .Scale("RaysGold", (0, reach), (0.9f, reach * 1.16f), (Rhythm, reach))
                .Turn("RaysGold", (0, Vector3.Zero), (Rhythm, new Vector3(0, 0, -22.5f)))
                .Scale("Icon", (0, Vector3.One), (0.9f, new Vector3(1.14f)), (Rhythm, Vector3.One)),
            Clip(BoostSequenceManager.BOOST_ANIMATION_STATE_OFF_TEMPLATE, 0.3f)
                .Scale("RaysGold", (0, reach), (0.3f, Vector3.Zero))
                .Scale("Icon", (0, new Vector3(0.6f)), (0.3f, new Vector3(0.8f))),
        ];

        AnimationClip Clip(string template, float length, bool isLooping = false) =>
            new(string.Format(template, level), length, isLooping);
    }
}
