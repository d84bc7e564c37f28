using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>One player's side of the race's display.</summary>
public class PlayerRaceUI : Component
{
    internal PlayerControls _playerControls = null!;
    internal Tachometer _tachometer = null!;
    internal BoostMeter? _boostMeter;
    internal UISpeedLinesVFX? _speedLines;

    public PlayerControls PlayerControls => _playerControls;
    public Tachometer Tachometer => _tachometer;
    public BoostMeter? BoostMeter => _boostMeter.OrNull();
    public UISpeedLinesVFX? SpeedLines => _speedLines.OrNull();
}
