/*
 * Drives the arch's lamps, lap signs, flags and banners. The lamps follow one state that
 * TriggerNextLights moves forward and SetState paints. The banners hang on a repeating timer:
 * EnableBannerVisuals starts it, and CheckBanners restarts it until both trains are far enough
 * away. Init must come first, since it gives the timer its callback; Cleanup returns to NONE, so
 * that the next Init does this again. RaceController sets the lap signs and asks for the particles
 * at the finish.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The arch over start and finish: five lamps for the countdown, and for each lane a lap sign and a banner.
/// </summary>
public class RaceGate : Component
{
    /// <summary>
    /// Used as the timer's duration, so a larger value makes the checks rarer.
    /// </summary>
    private const float ENABLE_RACE_BANNER_FREQUENCY = 1;

    /// <summary>Distance that a train must have covered before its banner is shown.</summary>
    private const float DISTANCE_THRESHOLD = 150;

    /// <summary>An unlit lamp is white glass.</summary>
    private static readonly Color32 BLACK_COLOR = new(255, 255, 255, 255);
    private static readonly Color32 RED_COLOR = new(255, 0, 0, 255);
    private static readonly Color32 GREEN_COLOR = new(0, 255, 0, 255);

    /// <summary>
    /// The key includes the current lap, the sprite does not: 3 laps left show "2".
    /// </summary>
    private static readonly Dictionary<int, string> LAPS_LEFT_TO_SPRITE_NAME = new()
    {
        [2] = "1",
        [3] = "2",
        [4] = "3",
    };

    internal MeshFilter _leftOuterLight = null!;
    internal MeshFilter _leftInnerLight = null!;
    internal MeshFilter _centerLight = null!;
    internal MeshFilter _rightInnerLight = null!;
    internal MeshFilter _rightOuterLight = null!;
    internal ParticleEmitter _finishLineParticles = null!;
    internal TavroSprite _playerOneLapNumberSprite = null!;
    internal TavroSprite _playerTwoLapNumberSprite = null!;
    internal SceneObject _playerOneBannerVisualContainer = null!;
    internal SceneObject _playerTwoBannerVisualContainer = null!;
    internal SceneObject _playerOneRacingFlag = null!;
    internal SceneObject _playerTwoRacingFlag = null!;

    /// <summary>
    /// Runs once per start; CheckBanners restarts it as long as a banner is missing.
    /// </summary>
    private readonly Timer _enableLapBannerTimer = new(ENABLE_RACE_BANNER_FREQUENCY);

    /// <summary>In the order in which the countdown goes through them.</summary>
    public enum eLightState
    {
        /// <summary>
        /// Means both that the gate is not initialised and, as a result of GetNextState, that no
        /// step follows. The values must stay consecutive and in order, because the code adds 1 and
        /// compares them.
        /// </summary>
        NONE = 0,
        ALL_BLACK = 1,
        OUTER_RED = 2,
        INNER_RED = 3,
        CENTER_RED = 4,
        ALL_GREEN = 5,
    }

    public eLightState CurrentState { get; private set; }

    /// <summary>Called before every race.</summary>
    public void Init()
    {
        // True on the first call and after Cleanup. In between, the callback is still set and
        // Reset repaints the lamps.
        if (CurrentState == eLightState.NONE)
        {
            _enableLapBannerTimer.OnDone = CheckBanners;
            SetState(eLightState.ALL_BLACK);
        }

        HideBanners();
        _playerOneRacingFlag.SetActive(false);
        _playerTwoRacingFlag.SetActive(false);
    }

    protected override void Update() => _enableLapBannerTimer.Update();

    /// <summary>
    /// From ALL_BLACK, four calls lead through the three red steps to ALL_GREEN. Further calls
    /// change nothing.
    /// </summary>
    public void TriggerNextLights()
    {
        if (GetNextState() is not eLightState.NONE and var next)
        {
            SetState(next);
        }
    }

    /// <summary>
    /// Shows on a lane's sign how many laps follow the current one. On the last lap, a flag replaces the sign.
    /// </summary>
    public void SetLapVisuals(RaceLane.eTrackSide player, int lapsLeft)
    {
        var (sign, flag) =
            player == RaceLane.eTrackSide.LEFT
                ? (_playerOneLapNumberSprite, _playerOneRacingFlag)
                : (_playerTwoLapNumberSprite, _playerTwoRacingFlag);
        // Two laps left still show the sign, with "1". From one lap downwards the flag takes its
        // place.
        sign.SceneObject.SetActive(lapsLeft >= 2);
        flag.SetActive(lapsLeft < 2);
        // A count without an entry keeps the sprite that the sign already has.
        if (LAPS_LEFT_TO_SPRITE_NAME.TryGetValue(lapsLeft, out var number))
        {
            sign.SwitchSprite(number);
        }
    }

    /// <summary>
    /// The banners do not appear at once: the first check comes when the timer has run out.
    /// </summary>
    public void EnableBannerVisuals() => _enableLapBannerTimer.Start();

    /// <summary>Replaces the banners with particles, if any is still shown.</summary>
    public void PlayFinishLineParticles()
    {
        // Hiding the banners makes this true only once per showing, so a second train at the
        // finish does not start the particles again.
        if (_playerOneBannerVisualContainer.IsActiveSelf || _playerTwoBannerVisualContainer.IsActiveSelf)
        {
            HideBanners();
            _finishLineParticles.SceneObject.SetActive(true);
            _finishLineParticles.Play();
        }
    }

    /// <summary>
    /// Called by RaceEndState while the white flash covers the picture.
    /// </summary>
    public void StopFinishLineParticles()
    {
        _finishLineParticles.Clear();
        _finishLineParticles.SceneObject.SetActive(false);
    }

    /// <summary>
    /// Repaints the lamps only. Banners and flags wait for Init.
    /// </summary>
    public void Reset() => SetState(eLightState.ALL_BLACK);

    /// <summary>Does not destroy the lamps' own meshes, because their mesh filters do.</summary>
    public void Cleanup()
    {
        _enableLapBannerTimer.Stop();
        CurrentState = eLightState.NONE;
    }

    private eLightState GetNextState() => CurrentState == eLightState.ALL_GREEN ? eLightState.NONE : CurrentState + 1;

    private void SetState(eLightState state)
    {
        CurrentState = state;
        // Each lamp names the state from which it is red, so red spreads inwards: in INNER_RED (3)
        // the outer lamps (2) stay red and the centre (4) is still unlit. Green is tested first,
        // because ALL_GREEN is also above all these thresholds.
        Paint(_leftOuterLight, eLightState.OUTER_RED);
        Paint(_rightOuterLight, eLightState.OUTER_RED);
        Paint(_leftInnerLight, eLightState.INNER_RED);
        Paint(_rightInnerLight, eLightState.INNER_RED);
        Paint(_centerLight, eLightState.CENTER_RED);

        void Paint(MeshFilter lamp, eLightState redFrom) =>
            SetColor(
                lamp.Mesh,
                state == eLightState.ALL_GREEN ? GREEN_COLOR
                    : state >= redFrom ? RED_COLOR
                    : BLACK_COLOR
            );
    }

    private static void SetColor(Mesh mesh, Color32 color)
    {
        // One colour for each vertex gives the whole lamp an even tint.
        var colors = new Color32[mesh.Vertices.Length];
        Array.Fill(colors, color);
        mesh.Colors = colors;
    }

    private void CheckBanners()
    {
        // Without a race there is nothing to measure, and as the timer is not restarted, the
        // checks end here.
        if (GameSceneServices.Instance.OrNull()?.RaceController.OrNull() is not { } race)
        {
            return;
        }

        // The single & is needed: && would skip the right banner for as long as the left one is
        // hidden.
        var areBothShown =
            ShowBehind(race.TrainControllerLeft!, _playerOneBannerVisualContainer)
            & ShowBehind(race.TrainControllerRight!, _playerTwoBannerVisualContainer);
        if (!areBothShown)
        {
            _enableLapBannerTimer.Restart();
        }

        static bool ShowBehind(TrainController train, SceneObject banner)
        {
            // A banner that is shown stays shown. Otherwise it appears at a distance of 150 or
            // more, so a train still at the start does not have it in its face.
            banner.SetActive(banner.IsActiveSelf || train.TotalDistance >= DISTANCE_THRESHOLD);
            return banner.IsActiveSelf;
        }
    }

    private void HideBanners()
    {
        // Stopped first, or a pending check would bring the banners back.
        _enableLapBannerTimer.Stop();
        _playerOneBannerVisualContainer.SetActive(false);
        _playerTwoBannerVisualContainer.SetActive(false);
    }
}
