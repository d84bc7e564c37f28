using System.Globalization;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Logs what a visit to the mission map showed, and how it ended.</summary>
public sealed class CloseMapTelemetryTracker
{
    private const string BackButton = "back_button";

    private List<RivalMissionIcon> _rivalMissionIcons = [];

    /// <summary>The screen from which the map was opened.</summary>
    public string Entry { private get; set; } = "";

    /// <summary>The rivals on the map. The list is copied, since the map keeps modifying its own.</summary>
    public IReadOnlyList<RivalMissionIcon> RivalMissionIcons
    {
        get => _rivalMissionIcons;
        set => _rivalMissionIcons = [.. value];
    }

    /// <param name="duration">Whole seconds that the map was open.</param>
    public void SendEvent(int duration)
    {
        var status = ApplicationServices.Instance.GameStatusService;
        var isBack =
            FlowManager.Instance.LastUsedActionKey
            is GameConstants.GO_TO_PLAYER_SELECTION
                or GameConstants.GO_TO_TWO_PLAYER_SELECTION;
        var offered = _rivalMissionIcons.FindAll(static icon => icon.MissionAnchor is { IsUnlocked: true });
        Telemetry.Close_map(
            Entry switch
            {
                GameConstants.PLAYER_SELECTION_VIEW_KEY => "character_selection",
                GameConstants.CARD_EVOLUTION_VIEW_KEY => "end_of_race_win",
                _ => "end_of_race_loss",
            },
            isBack ? BackButton : "start_race",
            isBack ? BackButton : Lower(status.TrackData?.Name),
            isBack ? BackButton : Lower(status.TrainData2?.Name),
            duration.ToString(CultureInfo.InvariantCulture),
            Join(static icon => icon.MissionAnchor!.TrackType.ToString()),
            Join(static icon => icon.RivalId.ToString()),
            Join(static icon => $"{icon.RivalId}_{icon.RivalLevel}")
        );
        ClearData();

        string Join(Func<RivalMissionIcon, string> tell) => Lower(string.Join(';', offered.Select(tell)));
        static string Lower(string? text) => text?.ToLowerInvariant() ?? "";
    }

    public void ClearData()
    {
        Entry = "";
        _rivalMissionIcons = [];
    }
}
