/*
 * Opens a window in development builds that shows the private user id and offers to delete stored
 * state. Update waits for the gesture and sets the flag, OnImmediateDraw draws the window only
 * while it is set, and DrawConsoleWindow handles the buttons and clears the flag on Close.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The developers' menu of the network, opened by three fingers or the key C.</summary>
public sealed class TNWDebug : GUIWindow
{
    private bool _isMenuShown;
    /// <summary>
    /// A copy taken when the menu opens, so removing the id has to replace this text as well;
    /// reopening reads the id afresh.
    /// </summary>
    private string _uuidKeyChain = "";

    protected override string Title => "Network";

    protected override void Update()
    {
        if (
            TavroNetworkBuildInfo.IsDevelopmentBuild
            && !_isMenuShown
            && (Input.TouchCount > 2 || Input.KeyWentDown(Key.C))
        )
        {
            TavroTelemetry.LogEvent(nameof(TNWDebug));
            (_isMenuShown, _uuidKeyChain) = (true, TavroUserData.Instance.PrivateId);
        }
    }

    protected override void OnImmediateDraw()
    {
        if (_isMenuShown)
        {
            base.OnImmediateDraw();
        }
        else
        {
            EnableTouches();
        }
    }

    protected override void DrawConsoleWindow()
    {
        Gui.Label(_uuidKeyChain);
        if (Gui.Button("Remove UUID"))
        {
            SaveManager.Instance.DebugClearCloudStorage();
            TavroUserData.RemovePrivateId();
            UserDataManager.Remove("TavroNetworkTelemetry");
            UserDataManager.Remove(PlayTimeTrackerEvents.RecordKey);
            UserDataManager.Remove("SessionCounts");
            _uuidKeyChain = "0000-0000-0000-0000";
        }

        if (Gui.Button("Ad Console Button"))
        {
            AdvertisementConsole.SetToggleButtonVisibility(true);
        }

        _isMenuShown = !Gui.Button("Close");
    }
}
