using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Cards.CardParts;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Cards;

/// <summary>All parts of a screen for placing cogs, except the cog itself. They use the depths from 0 to -30.</summary>
/// <param name="Slide">Hidden at first; it carries the card, the rows and the arrows.</param>
/// <param name="Rows">Starting speed, acceleration, boost; <paramref name="DropZones"/> has the same order.</param>
/// <param name="CogHome">Where the cog waits. This place does not slide with the panel.</param>
/// <param name="TapHint">A child of the checkmark, and hidden with it.</param>
internal sealed record StatPanel(
    EliteUIPanel Slide,
    CogUpgradePanel Card,
    UIButton[] Rows,
    BoxCollider[] DropZones,
    Transform Arrows,
    Transform CogHome,
    ParticleEmitter PlacedBurst,
    UIButton Checkmark,
    TapPulseHint TapHint
)
{
    /// <summary>The panel's scale on 4:3 screens.</summary>
    public const float NarrowScale = 0.76f;

    private const float FirstRowY = 72;
    private const float RowStep = 132;

    public static StatPanel Add(Transform screen)
    {
        var table = AddGroup(screen, "Table").OnNarrowScreens(NarrowScale, 10, 50);
        var slide = AddSlidingPanel(table, "StatPanel", 104, -6, new Vector2(1300, 0));
        (slide._animationDuration, slide._easeType) = (0.45f, Ease.OutCubic);
        var card = AddCard(slide.Transform);
        UIButton[] rows = [AddRow("StartingSpeed", 0), AddRow("Acceleration", 1), AddRow("Boost", 2)];
        slide.Carrying(rows);

        var burst = Glitter.AddBurst(table, "StarBit", count: 14, reach: 150, size: 54);
        Glitter.AddFlash(burst.Transform, "Flash", 300, 0.4f).Transform.LocalPosition = new Vector3(0, 0, 5);

        // The checkmark is in front of the rows' deep touch areas, which overlap its edge.
        var checkmark = AddCheckmark(screen);
        checkmark.Transform.LocalPosition -= new Vector3(0, 0, 25);
        return new StatPanel(
            slide,
            card,
            rows,
            Array.ConvertAll(rows, static row => row.GetComponent<BoxCollider>()!),
            AddArrows(slide.Transform),
            AddGroup(table, "CogHome", -484, -20, -10),
            burst,
            checkmark,
            HintParts.AddTapHint(checkmark.Transform, 300, z: -0.2f)
        );

        UIButton AddRow(string stat, int row)
        {
            var y = FirstRowY - RowStep * row;
            var button = AddButton<UIButton>(slide.Transform, "Row" + stat, 0, y, atlas: "Panels", z: -2);
            // The zones leave no gap between rows, and are deep enough for a cog that is dragged in front of them.
            var zone = button.GetComponent<BoxCollider>()!;
            (zone.Center, zone.Size) = (Vector3.Zero, new Vector3(720, RowStep, 40));
            return button;
        }
    }

    private static CogUpgradePanel AddCard(Transform slide)
    {
        var root = AddGroup(slide, "StatCard");
        var card = root.AddComponent<CogUpgradePanel>();
        AddSprite(root, "Panels", "UpgradeFrame");
        card._cardMainColorRenderers.Add(
            AddPart(root, Shape("Panels", "UpgradeField"), Paint("CharacterCard", "Panels"), 0, 12, -0.5f)
        );
        card._cardBackCharacterPortrait = AddPart(root, Mesh.Rectangle(136, 175), Paint("Picture"), -236, 204, -1);
        (card._characterNameTextMesh, card._characterNameTextMeshShadow) = AddName(root, 8, 208, -1, 74);
        AddBoostType(card, root, 246, 208, -1);
        AddSlots(card, root, new Vector3(-128, FirstRowY + 5, -3), new Vector2(113, RowStep), 1.24f);
        return card;
    }

    private static Transform AddArrows(Transform slide)
    {
        var arrows = AddGroup(slide, "Arrows", -405, -60, -4);
        for (var i = -1; i <= 1; i++)
        {
            var arrow = AddGroup(arrows, "Arrow", 0, i * 96);
            arrow.LocalEulerAngles = new Vector3(0, 0, i * 22);
            AddSprite(arrow, "Effects", "HintArrow", scale: 0.8f).AddComponent<Beckoning>();
        }

        return arrows;
    }

    /// <summary>Keeps moving back and forth along its own x axis.</summary>
    private sealed class Beckoning : Component
    {
        protected override void Update() => Transform.LocalPosition = new Vector3(8 * MathF.Sin(Time.Now * 6), 0, 0);
    }
}
