/*
 * Eases the minimum and maximum field of view of a list of zooms from their present values to a
 * target. Init must run first, because it attaches the timer callbacks and records the view to
 * return to. StartFovTransition then sets both ends and starts the timer, Update advances it, and
 * the callbacks write one and the same pair to every zoom.
 */
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>Widens the view while a train boosts, as far as the track allows.</summary>
public class CameraFovController : Component
{
    /// <summary>The largest field of view on each track, in degrees. Narrow tracks need a smaller one.</summary>
    private static readonly Dictionary<eTrackTypes, float> s_maxFovPerTrackDictionary = new()
    {
        [eTrackTypes.NONE] = 115,
        [eTrackTypes.FUNNEL_TUNNEL] = 115,
        [eTrackTypes.DARING_DOCKS] = 100,
        [eTrackTypes.CHILLY_CASTLE] = 75,
        [eTrackTypes.ROARING_FALLS] = 75,
    };

    internal List<FollowZoom> _camerasFOV = [];

    private readonly Timer _fovTimer = new(0) { IsHandlingPauseManager = true };
    private (float Min, float Max) _initial = (62, 70);
    private (float Min, float Max) _start = (62, 70);
    private (float Min, float Max) _target = (62, 70);
    private Ease _currentEase = Ease.Linear;

    public void StartFovTransition(float duration, Ease ease, float targetMinFOV, float targetMaxFOV)
    {
        // A track without an entry gets the cap of NONE, 115. With a cap of 75, a requested pair
        // of 70 and 90 becomes 70 and 75.
        var cap = s_maxFovPerTrackDictionary.GetValueOrDefault(
            ApplicationServices.Instance.GameStatusService.TrackType,
            s_maxFovPerTrackDictionary[eTrackTypes.NONE]
        );
        _target = (Math.Clamp(targetMinFOV, 0, cap), Math.Clamp(targetMaxFOV, 0, cap));
        if (_camerasFOV.Count > 0)
        {
            // Starting from the present view lets a transition that interrupts another go on
            // without a jump. The first zoom can stand for the rest, since Apply gives them equal
            // values.
            _start = (_camerasFOV[0].MinFieldOfView, _camerasFOV[0].MaxFieldOfView);
        }

        _currentEase = ease;
        _fovTimer.Start(duration);
    }

    public void ResetFovTransition(float duration, Ease ease) =>
        StartFovTransition(duration, ease, _initial.Min, _initial.Max);

    public void Reset()
    {
        // Stopped first, so that a running transition does not overwrite the initial view at the
        // next update.
        _fovTimer.Stop();
        Apply(_initial);
    }

    /// <summary>Stores the current field of view as the one to return to.</summary>
    public void Init()
    {
        // The callback reads the fields when it runs, so this one assignment serves each later
        // transition.
        _fovTimer.OnUpdate = () =>
        {
            var ratio = Easing.Evaluate(_currentEase, _fovTimer.Ratio);
            Apply(
                (Interpolation.Lerp(_start.Min, _target.Min, ratio), Interpolation.Lerp(_start.Max, _target.Max, ratio))
            );
        };
        // Sets the exact target, whatever ratio the last update reached.
        _fovTimer.OnDone = () => Apply(_target);
        if (_camerasFOV.Count > 0)
        {
            _initial = (_camerasFOV[0].MinFieldOfView, _camerasFOV[0].MaxFieldOfView);
        }
    }

    protected override void Update() => _fovTimer.Update();

    private void Apply((float Min, float Max) view)
    {
        foreach (var zoom in _camerasFOV)
        {
            (zoom.MinFieldOfView, zoom.MaxFieldOfView) = view;
        }
    }
}
