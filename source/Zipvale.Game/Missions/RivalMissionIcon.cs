using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>A rival who waits on the map.</summary>
public class RivalMissionIcon : Component
{
    /// <summary>Where it stands.</summary>
    [field: NotStored]
    public MissionMap.MissionAnchor? MissionAnchor { get; set; }

    public eTrainIDs RivalId { get; private set; }
    public int RivalLevel { get; private set; }

    public void Init(eTrainIDs rivalId, int rivalLevel) => (RivalId, RivalLevel) = (rivalId, rivalLevel);
}
