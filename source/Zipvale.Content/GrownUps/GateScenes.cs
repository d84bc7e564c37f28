using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.GrownUps;

/// <summary>The screen of the usual gates; each kind of challenge shows the parts that it needs.</summary>
[SceneName("AgeGate")]
internal sealed class GateScene : SceneRecipe
{
    protected override void Build() => AddGate("AgeGate");

    public static Transform AddGate(string name)
    {
        var screen = new GateScreen(name);
        (screen.Keypad._resetInputButton, screen.Keypad._okButton) = (screen.Erase, screen.Check);
        screen.Finish<AgeGate>();
        return screen.Root;
    }
}

/// <summary>The gate before the hub, if the server asks for one. It is in front of the pause menu too.</summary>
[SceneName("HubButtonGate")]
internal sealed class HubButtonGateScene : SceneRecipe
{
    protected override void Build() => GateScene.AddGate("HubButtonGate").LocalPosition = new Vector3(0, 0, -65);
}

/// <summary>
/// The gate that asks for the age. After three digits, the number keys are locked, but not the erase key and the
/// checkmark.
/// </summary>
[SceneName("MixedAudienceAgeGate")]
internal sealed class MixedAudienceGateScene : SceneRecipe
{
    protected override void Build()
    {
        var screen = new GateScreen("MixedAudienceAgeGate");
        screen.Finish<MixedAudienceAgeGate>(gate =>
        {
            (gate._clearButton, gate._validateButton) = (screen.Erase, screen.Check);
            gate._validateButtonImage = screen.Check.Face().Find("Check")!.GetComponent<TUIImage>()!;
            gate._validateButtonImage.Color = Paper.Edge;
            gate._validatedCheckmarkSpriteUnpressed = gate._validateButtonImage.Sprite;
            gate._validatedCheckmarkSpritePressedColor = Paper.Green;
        });
    }
}
