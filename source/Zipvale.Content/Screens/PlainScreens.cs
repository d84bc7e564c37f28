/*
 * Lays out a plain full screen and a plain popup that share one view component. The recipes create
 * a title without words and two buttons without actions. When the view is loaded, it writes its
 * own key as the title, gives the buttons their actions and hides those that have none.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>Stands in for screens that are still to come: says which one, and leads back and on.</summary>
[SceneName("PlainScreen")]
internal sealed class PlainScreen : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("PlainScreen", typeof(PlainView)).Transform;
        ScreenParts.AddBackground(root, z: 0.9f);
        AddGear(root, "GearLarge", -470, -260, 40);
        AddGear(root, "GearSmall", 420, 290, -28);
        ScreenParts.AddSprite(root, "Panels", "TitlePlate", 0, 0, 0.5f, scale: 1.6f);
        ScreenParts.AddWords(root, "", 0, 8, 60);
        ScreenParts.AddButton(root, "Back", -588, 290).HeldToSide();
        ScreenParts.AddButton(root, "Confirm", 546, -246).HeldToSide();
    }

    /// <summary>
    /// Takes the seconds for one full turn: 40 gives 9 degrees a second, and a negative value such
    /// as -28 turns the gear the other way.
    /// </summary>
    private static void AddGear(Transform root, string name, float x, float y, float seconds) =>
        ScreenParts
            .AddSprite(root, "Backdrop", name, x, y, 0.8f)
            .AddComponent<Turning>(turning => turning._degreesASecond = 360 / seconds);
}

/// <summary>The same as a popup, above the screen that it belongs to.</summary>
[SceneName("PlainPopup")]
internal sealed class PlainPopup : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("PlainPopup", typeof(PlainView)).Transform;
        ScreenParts.AddSprite(root, "Panels", "UpgradeFrame", 0, 0, 0.8f);
        ScreenParts.AddSprite(root, "Panels", "TitlePlate", 0, 60, 0.5f, scale: 1.35f);
        ScreenParts.AddWords(root, "", 0, 67, 50);
        // Unlike on the full screen, the buttons aren't held to the screen's side, so they stay
        // with the frame.
        ScreenParts.AddButton(root, "Back", -300, 270);
        ScreenParts.AddButton(root, "Confirm", 250, -220);
    }
}

/// <summary>Goes back by the view's default action, and on by its parameter "NEXT_ACTION" if it has one.</summary>
internal sealed class PlainView : ZVLView
{
    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        // A key such as "SOME_PLACE" becomes "Some place". The key must have at least one
        // character.
        GetComponentInChildren<TextMesh>()!.Text = Key[0] + Key[1..].Replace('_', ' ').ToLowerInvariant();
        Connect("Back", FlowManager.Instance.CurrentViewNode?.DefaultAction);
        // A parameter that is missing or not a string gives null, which hides the button.
        Connect("Confirm", GetParameter("NEXT_ACTION") as string);
    }

    private void Connect(string name, string? action)
    {
        // Looks the button up by its object's name, so the names in both recipes must match those
        // passed here.
        var button = Transform.Find(name)!.GetComponent<ActionUIButton>()!;
        button.ActionKey = action;
        button.SceneObject.SetActive(!string.IsNullOrEmpty(action));
    }
}

/// <summary>Turns on and on.</summary>
internal sealed class Turning : Component
{
    internal float _degreesASecond;

    /// <summary>
    /// Scaling by the frame's duration keeps the speed the same at any frame rate.
    /// </summary>
    protected override void Update() => Transform.Rotate(new Vector3(0, 0, _degreesASecond * Time.DeltaTime));
}
