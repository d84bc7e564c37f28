using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>Stands in for screens that are still to come: says which one, and leads back and on.</summary>
[SceneName("PlainScreen")]
internal sealed class PlainScreen : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("PlainScreen", typeof(PlainView)).Transform;
        Picture.Add(root, "Menu", 0, 0, 1);
        Picture.Add(root, "TitlePlate", 0, 0, 0, 0.75f);
        PictureButton.Add(root, "Back", -588, 290, "");
        PictureButton.Add(root, "Confirm", 546, -246, "");
    }
}

/// <summary>The same as a popup, above the screen that it belongs to.</summary>
[SceneName("PlainPopup")]
internal sealed class PlainPopup : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("PlainPopup", typeof(PlainView)).Transform;
        Picture.Add(root, "Panel", 0, 0, 0.2f);
        Picture.Add(root, "TitlePlate", 0, 40, 0.1f, 0.9f);
        PictureButton.Add(root, "Back", -300, 250, "");
        PictureButton.Add(root, "Confirm", 250, -200, "");
    }
}

/// <summary>Goes back by the view's default action, and on by its parameter "NEXT_ACTION" if it has one.</summary>
internal sealed class PlainView : View
{
    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        Connect("Back_Up", FlowManager.Instance.CurrentViewNode?.DefaultAction);
        Connect("Confirm_Up", GetParameter("NEXT_ACTION") as string);
    }

    private void Connect(string name, string? action)
    {
        var button = Transform.Find(name)!.SceneObject;
        button.GetComponent<PictureButton>()!._action = action ?? "";
        button.SetActive(!string.IsNullOrEmpty(action));
    }
}
