/*
 * Holds the selectable trains in carousel order and keeps HALDO's presence in line with a
 * configuration value. InitData fills the list, applies the switch at once and subscribes to the
 * configuration manager's event, so the switch is applied again when that fires. The list can
 * therefore change after InitData has returned. CleanUp ends the subscription.
 */
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>The trains to choose from, in their order. HALDO depends on a remote switch.</summary>
public sealed class ZVLTrainCollectionData
{
    /// <summary>The possible rivals at the last level of the mission map.</summary>
    public static readonly IReadOnlyList<eTrainIDs> s_IntegratedTrainIds =
    [
        eTrainIDs.VOREN,
        eTrainIDs.PELDOR,
        eTrainIDs.DUMLO,
        eTrainIDs.TULKA,
        eTrainIDs.WINSA,
        eTrainIDs.TREVA,
        eTrainIDs.DOMARINO,
        eTrainIDs.RENZU,
        eTrainIDs.PLOX,
        eTrainIDs.SORAKU,
        eTrainIDs.ZIBB,
        eTrainIDs.ORLETTE,
        eTrainIDs.ROSKA,
        eTrainIDs.BRANNOK,
        eTrainIDs.KROVEN,
        eTrainIDs.OLKA,
        eTrainIDs.HALDO,
    ];

    /// <summary>
    /// The array's order becomes the list's order. HALDO is absent because ApplyHaldoSwitch appends
    /// it: after these 16 trains it lands at index 16, and the indices before it do not shift.
    /// </summary>
    private static readonly eTrainIDs[] s_offered =
    [
        eTrainIDs.VOREN,
        eTrainIDs.DUMLO,
        eTrainIDs.PELDOR,
        eTrainIDs.ROSKA,
        eTrainIDs.TULKA,
        eTrainIDs.WINSA,
        eTrainIDs.TREVA,
        eTrainIDs.DOMARINO,
        eTrainIDs.RENZU,
        eTrainIDs.PLOX,
        eTrainIDs.SORAKU,
        eTrainIDs.ZIBB,
        eTrainIDs.ORLETTE,
        eTrainIDs.OLKA,
        eTrainIDs.BRANNOK,
        eTrainIDs.KROVEN,
    ];

    private readonly List<ZVLTrainDataItem> _trains = [];

    public IReadOnlyList<ZVLTrainDataItem> Trains => _trains;

    public void InitData()
    {
        _trains.Clear();
        foreach (var train in s_offered)
        {
            Add(train, TRAIN_IDS_TO_CHARACTER_NAME[train]);
        }

        ApplyHaldoSwitch();
        // Removing a handler that is not subscribed does nothing, so this pair leaves exactly one
        // subscription however often InitData runs.
        ConfigurationManager.OnConfigManagerInitialized -= ApplyHaldoSwitch;
        ConfigurationManager.OnConfigManagerInitialized += ApplyHaldoSwitch;
    }

    /// <summary>
    /// Needed when the collection is no longer used, because the static event would otherwise keep
    /// it alive and go on changing its list.
    /// </summary>
    public void CleanUp() => ConfigurationManager.OnConfigManagerInitialized -= ApplyHaldoSwitch;

    public void Add(eTrainIDs train, string name) => _trains.Add(new ZVLTrainDataItem(train, name));

    public void Remove(eTrainIDs train, string name)
    {
        // Both ID and name must match. The first match is removed, and without one the list stays
        // as it is.
        var index = _trains.FindIndex(item => item.TrainID == train && item.Name == name);
        if (index >= 0)
        {
            _trains.RemoveAt(index);
        }
    }

    public ZVLTrainDataItem? FindByIndex(int index) => _trains.ElementAtOrDefault(index);

    public ZVLTrainDataItem? FindById(eTrainIDs train) => _trains.Find(item => item.TrainID == train);

    public ZVLTrainDataItem? FindByName(string name) => _trains.Find(item => item.Name == name);

    public bool CardsNeedFlipping() => _trains.Exists(static item => item.CanFlip);

    /// <summary>
    /// Can run repeatedly: removal tolerates an absent HALDO, and the lookup before adding prevents
    /// a second entry. The fallback of false keeps HALDO out when no value is configured.
    /// </summary>
    private void ApplyHaldoSwitch()
    {
        var name = TRAIN_IDS_TO_CHARACTER_NAME[eTrainIDs.HALDO];
        if (!ConfigurationManager.Instance.GetBoolValue(CONFIG_SHOW_HALDO, false))
        {
            Remove(eTrainIDs.HALDO, name);
        }
        else if (FindById(eTrainIDs.HALDO) is null)
        {
            Add(eTrainIDs.HALDO, name);
        }
    }
}
