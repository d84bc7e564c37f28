using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.GrownUps;

/// <summary>What several of the grown-ups' screens share.</summary>
internal static class GrownUpParts
{
    /// <summary>The blue arrow of the game's menus, on a key of the canvas.</summary>
    public static TUIButton AddBackArrow(this RectTransform parent)
    {
        var button = parent.AddButton("Back", look: KeyLook.White with { Radius = 52 });
        ScreenParts.AddSprite(button.Face(), "Buttons", "Back_Up", z: -0.1f, scale: 0.9f);
        return button;
    }

    /// <summary>A neutral sign; a publisher replaces it with the logo of the board that rated the game.</summary>
    public static RectTransform AsRatingLogo(this RectTransform rect)
    {
        rect.AddPicture("Canvas/RatingLogo");
        return rect;
    }
}
