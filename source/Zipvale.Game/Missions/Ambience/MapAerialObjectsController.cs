/*
 * Keeps one flyer for each usable entry of _aerialData and launches idle ones on a repeating
 * timer. OnCreate copies the flyers and starts the first wait; when the timer runs out,
 * OnSpawnTimerDone fills the free places and starts the next wait. The flyers are reused, so a
 * flight ends without destroying anything. StopAllAerialObjects halts both flights and timer until
 * StartSpawnTimer is called again.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.MapAerialObject;

namespace Zipvale.Game;

/// <summary>Sends birds and balloons across the map now and then, a few at a time.</summary>
public class MapAerialObjectsController : Component
{
    /// <summary>
    /// An entry of _aerialData whose kind has no path here gets no flyer: OnCreate logs a warning
    /// and goes on with the next.
    /// </summary>
    public static readonly IReadOnlyDictionary<eAerialObjects, string> AERIAL_OBJECT_TEMPLATE_PATH = new Dictionary<
        eAerialObjects,
        string
    >
    {
        [eAerialObjects.FLYINGBIRD_BLUE] = "Prefabs/Aerials/FlyingBird_Blue",
        [eAerialObjects.FLYINGBIRD_RED] = "Prefabs/Aerials/FlyingBird_Red",
        [eAerialObjects.FLYINGBIRD_ORANGE] = "Prefabs/Aerials/FlyingBird_Orange",
        [eAerialObjects.PIDGEON] = "Prefabs/Aerials/Bird",
        [eAerialObjects.ALBATROSS] = "Prefabs/Aerials/Albatross",
        [eAerialObjects.HOT_AIR_BALLOON_1] = "Prefabs/Aerials/HotAirBalloons 1",
        [eAerialObjects.HOT_AIR_BALLOON_2] = "Prefabs/Aerials/HotAirBalloons 2",
        [eAerialObjects.HOT_AIR_BALLOON_3] = "Prefabs/Aerials/HotAirBalloons 3",
        [eAerialObjects.HOT_AIR_BALLOON_4] = "Prefabs/Aerials/HotAirBalloons 4",
    };

    internal float FIRST_TIME_WAIT_TIME;
    internal float DEFAULT_WAIT_TIME;
    internal int MAX_CONCURENT_FLYING_OBJECTS;

    /// <summary>The entries at the beginning fly most often.</summary>
    internal List<AerialData> _aerialData = [];

    /// <summary>
    /// In the order of _aerialData, which decides who gets a free place first.
    /// </summary>
    private readonly List<(MapAerialObject Flyer, AerialData Data)> _aerialObjects = [];
    private readonly Timer _spawnAerialObjectTimer = new(0) { IsHandlingPauseManager = true };

    public bool IsActive => _spawnAerialObjectTimer is { IsStarted: true, IsPaused: false };

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var data in _aerialData)
        {
            if (!AERIAL_OBJECT_TEMPLATE_PATH.TryGetValue(data.AerialObject, out var path))
            {
                Zazoriv.LogWarning(nameof(MapAerialObjectsController), $"{data.AerialObject} has no template.");
                continue;
            }

            var flyer = SceneObject.Copy(Resources.Require<MapAerialObject>(path), Transform);
            // Stays hidden until PlaySequence switches it on for its first flight.
            flyer.SceneObject.SetActive(false);
            flyer.SceneObject.IsCopiedWithParent = false;
            _aerialObjects.Add((flyer, data));
        }

        StartSpawnTimer(FIRST_TIME_WAIT_TIME);
    }

    protected override void Update()
    {
        base.Update();
        _spawnAerialObjectTimer.Update();
    }

    public void StartSpawnTimer(float waitTime)
    {
        // StopAllAerialObjects clears the handler, so it is set again here; a handler that is
        // already there is kept.
        _spawnAerialObjectTimer.OnDone ??= OnSpawnTimerDone;
        _spawnAerialObjectTimer.Start(waitTime);
    }

    public void StopAllAerialObjects()
    {
        foreach (var (flyer, _) in _aerialObjects)
        {
            // Flyers that are not in flight are left as they are.
            if (flyer.IsPlayingSequence)
            {
                flyer.StopSequence();
                flyer.SceneObject.SetActive(false);
            }
        }

        _spawnAerialObjectTimer.Stop();
        _spawnAerialObjectTimer.OnDone = null;
    }

    public int GetNumberOfPlayingAerialObjects() => _aerialObjects.Count(static entry => entry.Flyer.IsPlayingSequence);

    protected virtual void OnSpawnTimerDone()
    {
        foreach (var (flyer, data) in _aerialObjects)
        {
            // The count is taken anew for each flyer, so it includes those launched a moment ago.
            // With a limit of 3 and 2 in flight, the first idle flyer starts and the rest wait. An
            // endless flight holds its place until StopAllAerialObjects.
            if (!flyer.IsPlayingSequence && GetNumberOfPlayingAerialObjects() < MAX_CONCURENT_FLYING_OBJECTS)
            {
                flyer.PlaySequence(data);
            }
        }

        // Restarts the timer even if nothing was launched, or the cycle would end here.
        StartSpawnTimer(DEFAULT_WAIT_TIME);
    }

    /// <summary>
    /// One flyer and its path. The waypoints are children of the centre point, which may be rotated for each flight.
    /// </summary>
    [Serializable]
    public sealed record AerialData(eAerialObjects AerialObject, List<Transform> Waypoints, Transform CenterPoint)
    {
        public bool CreateClosedLoop { get; init; }

        public bool IsInfintiePath { get; init; }

        public bool RandomizeRotation { get; init; } = true;

        /// <summary>Whether the flyer keeps its rotation instead of facing along its path.</summary>
        public bool PreserveWordRotation { get; init; }
    }
}
