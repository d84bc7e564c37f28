using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>"Welcome back!", with a face and a checkmark.</summary>
[SceneName("ReturningUsersPopup")]
internal sealed class ReturningUsersPopup : SceneRecipe
{
    protected override void Build()
    {
        var view = new SceneObject("ReturningUsersPopup").AddComponent<ReturningUsersPopupView>();
        var visual = view._visual = AddGroup(view.Transform, "Visual");
        // The popup springs open beyond its size, which scales these depths too. Even then, the frame must stay in
        // front of the dark overlay.
        AddSprite(visual, "Panels", "UpgradeFrame", z: 0.5f, scale: 0.9f);
        AddSprite(visual, "Markers", "MapMarkerIcon_Voren", 0, 110, 0.3f, scale: 1.6f);
        AddSprite(visual, "Panels", "TitlePlate", 0, -90, 0.3f, scale: 1.25f);
        view._localizedText = AddText(visual, "TXT_WELCOME_BACK", 0, -84, 54, 460);
        var checkmark = AddButton(visual, "Confirm", 270, -230, GameConstants.FLOW_CLOSE_KEY);
        // A tap anywhere on the screen presses the checkmark.
        var touchArea = checkmark.GetComponent<BoxCollider>()!;
        (touchArea.Center, touchArea.Size) = (new Vector3(-270, 230, 0), new Vector3(1820, 768, 0));
    }
}
