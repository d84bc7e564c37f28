/*
 * Assembles the step in which a cog is placed on a stat, and the celebration that follows. Add
 * makes a CogUpgradeSequence and fills it in four steps: Connect links it to the existing
 * StatPanel and adds the cog to drag, AddHint shows how to drag, AddCelebration places the card
 * and the grown controls, and AddBanner makes the words and their wipe. The sequence does the
 * playing; this code sets up objects, anchors and sounds.
 */
using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Payoff;

/// <summary>The second half of the payoff screen: placing the cog, and the celebration after it.</summary>
internal static class CogUpgradeContent
{
    public static CogUpgradeSequence Add(Transform stage, StatPanel panel)
    {
        var upgrade = AddGroup(stage, "CogUpgrade").AddComponent<CogUpgradeSequence>();
        Connect(upgrade, panel);
        AddHint(upgrade, panel.CogHome);
        AddCelebration(upgrade, upgrade.Transform);
        AddBanner(upgrade, AddGroup(upgrade.Transform, "Banner", 0, 300, -60));
        return upgrade;
    }

    /// <summary>
    /// Rows and DropZones are matched by index: 0 is starting speed, 1 acceleration and 2 boost.
    /// The panel must keep both in this order, or a cog dropped on one stat would count for
    /// another.
    /// </summary>
    private static void Connect(CogUpgradeSequence upgrade, StatPanel panel)
    {
        // The copy becomes a child of CogHome, which is also its start anchor, so the cog begins
        // at the place it is measured from.
        upgrade._draggableCog = SceneObject.Copy(
            Resources.Require<DraggableCog>(DraggableCogTemplate.Path),
            panel.CogHome
        );
        upgrade._draggableCog.Name = "DraggableCog";
        upgrade._draggableCogStartAnchor = panel.CogHome;
        (upgrade._uiPanel, upgrade._cogUpgradePanel) = (panel.Slide, panel.Card);
        (upgrade._startingSpeedButton, upgrade._startingSpeedBoxCollider) = (panel.Rows[0], panel.DropZones[0]);
        (upgrade._accelerationButton, upgrade._accelerationBoxCollider) = (panel.Rows[1], panel.DropZones[1]);
        (upgrade._boostButton, upgrade._boostBoxCollider) = (panel.Rows[2], panel.DropZones[2]);
        (upgrade._proceedButton, upgrade._tapPulseHint) = (panel.Checkmark, panel.TapHint);
        (upgrade._arrowsAnchor, upgrade._placedCogParticleSystem) = (panel.Arrows, panel.PlacedBurst);
        upgrade._cogPlacedOnStatSFX = Sound("Cog_Placed");
    }

    private static void AddHint(CogUpgradeSequence upgrade, Transform cogHome)
    {
        // Hangs from the cog's home, so the hint stays with the cog's starting place when the
        // panel moves. The hand lies one unit nearer than the ghost cog.
        upgrade._hint = AddGroup(cogHome, "Hint", z: -14);
        AddSprite(upgrade._hint, "Effects", "HintHand", 34, -78, -1, scale: 1.5f);
        var ghost = AddSprite(upgrade._hint, "Cogs", "StatCogGhost", scale: 1.4f).WithShader("Zipvale/Glow");
        upgrade._ghostCogRenderer = ghost.MeshRenderer!;
    }

    private static void AddCelebration(CogUpgradeSequence upgrade, Transform at)
    {
        upgrade._panelVisibleAnchor = AddGroup(at, "CardHolder");
        // Whatever is put under this holder is drawn at 0.64 of its size, so the scale belongs
        // here and not on the card.
        upgrade._panelVisibleAnchor.LocalScale = new Vector3(0.64f);
        upgrade._cardCenterOfScreenAnchor = AddGroup(at, "CardCelebrated", -330, -54, -20);
        // One anchor serves both the go button and the boost button, so moving it moves the place
        // of both. The meter's anchor is 120 units lower. All are on the right, across from the
        // celebrated card at x -330.
        upgrade._goPanelShowAnchor = upgrade._boostPanelShowAnchor = AddGroup(at, "ButtonShown", 290, -30, 20);
        upgrade._tachometerPanelShowAnchor = AddGroup(at, "MeterShown", 290, -150, 20);
        upgrade._goButtonPanel = GrownControls.AddGoButton(at);
        upgrade._boostButtonPanel = GrownControls.AddBoostButton(at);
        upgrade._tachometerUpgradePanel = GrownControls.AddRevMeter(at);
        // Starts empty and gets its words later. Its z of -40 keeps it in front of the card's
        // anchor at -20 and the controls' anchors at 20.
        upgrade._upgradedText = AddText(AddGroup(at, "Message", z: -40), "", 290, -318, 48, 600);
        (upgrade._moveCardForUpgradeSFX, upgrade._cardEvolutionSFX) = (Sound("Card_Moves"), Sound("Card_Arrives"));
    }

    private static void AddBanner(CogUpgradeSequence upgrade, Transform banner)
    {
        upgrade._specialUITextContainer = banner.SceneObject;
        upgrade._trainSpecialNameSprite = AddSprite(banner, "TrainNames/VorenName", "VOREN", -355, scale: 0.8f);
        upgrade._trainSpecialStatusTextSprite = AddSprite(
            banner,
            "WinEvolveUpgradeAtlas_en",
            "UPGRADED_ _en",
            265,
            scale: 0.8f
        );
        // Each box has the same centre as its word. They span -620 to -90 and -70 to 600, which
        // leaves a gap of 20 between the words, so a change of one centre or width has to respect
        // the other.
        upgrade._specialNameBoundCollider = AddBox("NameBox", -355, 530);
        upgrade._specialStatusBoundCollider = AddBox("StatusBox", 265, 670);
        upgrade._trainUpgradedStartAnchor = AddGroup(banner, "WipeStart", -630);
        // The wipe runs from -630 to 620, a little past the outer edges of both boxes, so that
        // neither word is cut off. The sparkles and the spray are children of this end anchor and
        // move with it.
        var edge = upgrade._trainUpgradedEndAnchor = AddGroup(banner, "WipeEnd", 620);
        upgrade._trainUpgradedSparkles = Glitter.AddTwinkles(edge, new Vector2(60, 150), rate: 50, z: -2);
        upgrade._trainUpgradedSparks = Glitter.AddSpray(edge, "StarBit", rate: 30);
        upgrade._upgradeSFX = Sound("Words_Appear");

        BoxCollider AddBox(string name, float x, float width) =>
            AddGroup(banner, name, x).AddComponent<BoxCollider>(box => box.Size = new Vector3(width, 150, 0));
    }
}
