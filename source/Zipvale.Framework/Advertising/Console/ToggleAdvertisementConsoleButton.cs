using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The debug button that shows and hides the ad console.</summary>
public sealed class ToggleAdvertisementConsoleButton : Component
{
    private readonly GuiStyle _style = Gui.ButtonStyle with { FontSize = 13 };

    public void SetVisible(bool show)
    {
        if (AdvertisingBuildInfo.IsDevelopmentBuild)
        {
            SceneObject.SetActive(show);
        }
    }

    protected override void OnImmediateDraw()
    {
        if (
            !AdvertisingBuildInfo.IsDevelopmentBuild
            || !DisplayDebugButtons.DisplayDebugButton
            || !AdvertisementGUIInterstitial.IsInstanceNull
            || !AdvertisementGUIPreloading.IsInstanceNull
        )
        {
            return;
        }

        var (width, height, isShown) = (Screen.Width / 10, Screen.Width / 16, AdvertisementConsole.ShowGUIConsole);
        if (
            Gui.Button(
                new Rect((Screen.Width - width) / 2, 10, width, height),
                isShown ? "Hide Ad\nConsole" : "Show Ad\nConsole",
                _style
            )
        )
        {
            TouchManager.Instance.CancelAllTouches();
            AdvertisementConsole.ToggleGUIConsole(!isShown);
        }
    }
}
