using System.Numerics;
using Zipvale.Content.Cards;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>The panel for moving cogs between a train's stats. Its background covers the collection.</summary>
[Resource("Prefabs/UI/CharacterStatsEditablePanel")]
internal sealed class StatsEditorTemplate : Template
{
    public override void Build(SceneObject root)
    {
        // The editor lies between the collection's controls and z 0. The background's picture lies 500 behind the
        // position of its group.
        var holder = ScreenParts.AddGroup(root.Transform, "Editor", z: 40);
        ScreenParts.AddMenuGround(holder, "MenuViolet").LocalPosition = new Vector3(0, 0, -470);

        var panel = StatPanel.Add(holder);
        root.AddComponent<CharacterStatsEditablePanel>(editor =>
        {
            (editor._uiPanel, editor._cogUpgradePanel) = (panel.Slide, panel.Card);
            (editor._startingSpeedButton, editor._startingSpeedBoxCollider) = (panel.Rows[0], panel.DropZones[0]);
            (editor._accelerationButton, editor._accelerationBoxCollider) = (panel.Rows[1], panel.DropZones[1]);
            (editor._boostButton, editor._boostBoxCollider) = (panel.Rows[2], panel.DropZones[2]);
            (editor._proceedButton, editor._tapPulseHint) = (panel.Checkmark, panel.TapHint);
            (editor._arrowsAnchor, editor._draggableCogStartAnchor) = (panel.Arrows, panel.CogHome);
            editor._placedCogParticleSystem = panel.PlacedBurst;
            editor._cogPlacedOnStatSFX = ScreenParts.Sound("Cog_Placed");
        });
    }
}
