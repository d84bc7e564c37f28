/*
 * Builds an age gate from sprites and text meshes, and hands its parts to a SequenceAgeGateView.
 * GrownUpsMenu refers to this scene by Name when it replaces the usual gate in the flow.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>An age gate of sprites and text meshes, laid out like the gate that is made of canvas controls.</summary>
[SceneName(Name)]
internal sealed class SpriteGateScene : SceneRecipe
{
    public const string Name = "SpriteGate";

    protected override void Build()
    {
        var root = new SceneObject(Name).Transform;
        ScreenParts.AddBackground(root, z: 0.9f);
        root.AddComponent<SequenceAgeGateView>(view =>
        {
            view.CodeText = ScreenParts.AddWords(root, "", -215, 30, 32);
            view.InputText = ScreenParts.AddWords(root, "", -215, -100, 38);
            view.CloseButton = ScreenParts.AddBackArrow(root);
            // The range runs upward from 0, so a button's index in the list equals its digit.
            view.NumberPadButtons = [.. Enumerable.Range(0, 10).Select(digit => AddKey(root, digit))];
        });
    }

    private static UIButton AddKey(Transform root, int digit)
    {
        // Digits 1 to 9 fill three rows from the top left, and 0 takes place 10, the middle of a
        // fourth row. So 1 is at (97, 122) and 0 at (225, -190).
        var place = digit == 0 ? 10 : digit - 1;
        var key = ScreenParts.AddButton<UIButton>(
            root,
            "Key",
            225 + (place % 3 - 1) * 128,
            18 + (1 - place / 3) * 104,
            key => (key.UIButtonID, key.ButtonDisableSpriteName) = (digit, "Key_Press"),
            atlas: "Panels"
        );
        key.Name = $"Key{digit}";
        key.Transform.LocalScale = new Vector3(0.44f, 0.92f, 1);
        // The label hangs on the root, not on the key, so the key's uneven scale doesn't distort
        // it.
        ScreenParts.AddWords(root, $"{digit}", 0, 0, 44).Transform.LocalPosition = key.Transform.LocalPosition with
        {
            Z = -0.6f,
        };
        return key;
    }
}
