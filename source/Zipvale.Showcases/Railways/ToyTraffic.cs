/*
 * Moves a fixed number of trains along the sibling BezierPath, each held in a list with its ratio
 * of the lap. Start fills the pool's template, the names and the list; Update then moves the
 * trains unless the pause callbacks have set the flag. Update divides by the path's length, so the
 * path must have been bent by then.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>
/// Lets a few trains ride round a path at one pace. After a lap, a train returns to the pool and the next one starts.
/// </summary>
internal sealed class ToyTraffic : PausableBehaviour
{
    private const int TrainCount = 7;
    private const float Speed = 170;

    private readonly List<(SceneObject Train, float Ratio)> _riding = [];
    private string[] _names = [];
    private SceneObjectPool _pool = null!;
    private BezierPath _path = null!;
    private int _next;
    private bool _isPaused;

    protected override void Start()
    {
        base.Start();
        _path = GetComponent<BezierPath>()!;
        _names = [.. GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Values];
        var template = ScreenParts
            .AddSprite(Transform, "Markers", "RaceTrackerIcon_Voren", z: -20, scale: 1.15f)
            .SceneObject;
        // The template is there to be copied by the pool and must not show on the track itself.
        template.SetActive(false);
        _pool = SceneObject.AddComponent<SceneObjectPool>(pool => pool.Template = template);
        for (var i = 0; i < TrainCount; i++)
        {
            // Spaces the trains evenly: 0, 1/7, 2/7 and so on.
            _riding.Add((Send(), (float)i / TrainCount));
        }
    }

    protected override void Update()
    {
        base.Update();
        if (_isPaused)
        {
            return;
        }

        // Dividing by the current length keeps the pace at 170 units a second when the loop is
        // bent longer or shorter.
        var step = Speed * Time.DeltaTime / _path.Length;
        for (var i = 0; i < _riding.Count; i++)
        {
            var (train, ratio) = _riding[i];
            ratio += step;
            if (ratio >= 1)
            {
                // The old train goes back before the next is fetched, so the pool can reuse it.
                // The remainder keeps the overshoot, 1.003 becoming 0.003, and with it the
                // spacing.
                _pool.Release(train);
                (train, ratio) = (Send(), ratio % 1);
            }

            _riding[i] = (train, ratio);
            // Each slot has its own depth, from 20 to 26 in front of the track, so trains that
            // overlap keep a fixed order.
            train.Transform.LocalPosition = _path.GetPointOnPath(ratio, Space.Self) - Vector3.UnitZ * (20 + i);
        }
    }

    protected override void OnPaused() => _isPaused = true;

    protected override void OnResumed() => _isPaused = false;

    private SceneObject Send()
    {
        var train = _pool.Get();
        train.Transform.SetParent(Transform, keepWorldPlacement: false);
        // The counter goes on across laps, so the names take turns. There must be at least one
        // name.
        train.GetComponent<TavroSprite>()!.SwitchSprite("RaceTrackerIcon_" + _names[_next++ % _names.Length]);
        return train;
    }
}
