namespace Zipvale.Framework;

/// <summary>Decides when grown-ups are asked to rate the game.</summary>
public sealed class RateThisAppManager : SingletonComponent<RateThisAppManager>
{
    public int GameLoopsCompletedThisSession { get; private set; }

    /// <summary>Counts one completed game loop; returns whether the prompt was shown. There is no prompt yet.</summary>
    public bool TriggerPopup()
    {
        GameLoopsCompletedThisSession++;
        return false;
    }
}
