using System.Collections;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>Loads the chosen track additively to the race scene and builds both trains; unloads them later.</summary>
public class GameSceneLoadingManager : Component
{
    private const eTrackTypes DEFAULT_TRACK = eTrackTypes.FUNNEL_TUNNEL;

    private readonly List<AsyncOperation> _asyncOperations = [];

    /// <summary>Null once unloading has started.</summary>
    private Scene? _trackScene;

    public event Action? OnLoadingCompleted;

    /// <summary>Raised when the track or a train could not be loaded.</summary>
    public event Action? OnLoadingFailed;

    public event Action? OnUnloadingCompleted;

    /// <summary>The child's train, or the first player's.</summary>
    public TrainController? TrainControllerOne { get; private set; }

    public TrainController? TrainControllerTwo { get; private set; }

    private static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    protected override void OnDestroyed() =>
        (OnLoadingCompleted, OnLoadingFailed, OnUnloadingCompleted) = (null, null, null);

    public IEnumerator Load()
    {
        var loading = StartRoutine(LoadTrackAndTrains());
        yield return loading;
        if (loading.Error is { } error)
        {
            // Otherwise the loading screen would never be hidden.
            Fail(error);
        }
    }

    /// <summary>Starts all requests first, so that they load in parallel.</summary>
    private IEnumerator LoadTrackAndTrains()
    {
        _asyncOperations.Clear();
        var sceneName = GameConstants.TRACK_IDS_TO_SCENE_NAME[Status.TrackData?.TrackTypeID ?? DEFAULT_TRACK];
        var track = Scenes.LoadAsync(sceneName, LoadMode.Additive);
        _asyncOperations.Add(track);
        _trackScene = track.Scene;
        var one = Request((Status.TrainData1 ??= Status.TrainCollection.FindById(eTrainIDs.VOREN)!).TrainID);
        var two = Request((Status.TrainData2 ??= Status.TrainCollection.FindById(eTrainIDs.VOREN)!).TrainID);
        // The menu is unloaded at the end of this frame.
        yield return null;
        Resources.EvictUnused();
        while (!AreAllAsyncOperationDone())
        {
            yield return null;
        }

        if (track.Error is not null || RaceUtilities.Instance == null || !one.IsComplete || !two.IsComplete)
        {
            var problem = $"The race of {one.Id} and {two.Id} on {sceneName} could not be loaded.";
            Zazoriv.LogError(problem);
            Fail(track.Error ?? new InvalidOperationException(problem));
            yield break;
        }

        TrainControllerOne = Build(one);
        yield return null;
        TrainControllerTwo = Build(two);
        RaceUtilities.Instance.Load();
        yield return StartRoutine(WarmUp.All());
        Status.HasRaceFailed = false;
        OnLoadingCompleted?.Invoke();
    }

    /// <summary>
    /// Returns to the title, from where the child can try another race. The second failure in a row ends the game: the
    /// child would otherwise be sent back to the title again and again.
    /// </summary>
    private void Fail(Exception reason)
    {
        if (Status.HasRaceFailed)
        {
            Application.Fail(reason);
        }

        Status.HasRaceFailed = true;
        OnLoadingFailed?.Invoke();
    }

    /// <summary>Can be called twice; the track is unloaded only once.</summary>
    public IEnumerator Unload()
    {
        Remove(TrainControllerOne);
        Remove(TrainControllerTwo);
        _asyncOperations.Clear();
        if (_trackScene is { } scene)
        {
            _trackScene = null;
            _asyncOperations.Add(Scenes.Unload(scene));
        }

        while (!AreAllAsyncOperationDone())
        {
            yield return null;
        }

        OnUnloadingCompleted?.Invoke();
    }

    public bool AreAllAsyncOperationDone() => _asyncOperations.TrueForAll(static operation => operation.IsDone);

    private TrainParts Request(eTrainIDs id) =>
        new(
            id,
            Request<TrainController>(GameConstants.TRAIN_PREFABS_PATH + GameConstants.BASIC_TRAIN_PREFAB),
            Request<TrainVisual>(GameConstants.TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH[id]),
            Request<Wagon>(GameConstants.WAGONS_PREFABS_PATH + GameConstants.BASIC_WAGON_PREFAB),
            [.. GameConstants.TRAIN_IDS_TO_WAGON_PREFAB_PATH.GetValueOrDefault(id, []).Select(Request<TrainVisual>)]
        );

    private ResourceRequest<T> Request<T>(string path)
        where T : EngineObject
    {
        var request = Resources.LoadAsync<T>(path);
        _asyncOperations.Add(request);
        return request;
    }

    private TrainController Build(TrainParts parts)
    {
        var train = SceneObject.Copy(parts.Train.Asset!, Transform);
        train.Name = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[parts.Id];
        train.TrainId = parts.Id;
        train.TrainVisual = SceneObject.Copy(parts.Visual.Asset!, train.TrainVisualAnchor);
        foreach (var visual in parts.WagonVisuals)
        {
            var wagon = SceneObject.Copy(parts.Wagon.Asset!, Transform);
            wagon.TrainVisual = SceneObject.Copy(visual.Asset!, wagon.TrainVisualAnchor);
            train.AddWagon(wagon);
        }

        return train;
    }

    private static void Remove(TrainController? train)
    {
        if (train != null)
        {
            train.Wagons.ForEach(static wagon => Destroy(wagon.OrNull()?.SceneObject));
            Destroy(train.SceneObject);
        }
    }

    /// <summary>The templates that one train is built from.</summary>
    private sealed record TrainParts(
        eTrainIDs Id,
        ResourceRequest<TrainController> Train,
        ResourceRequest<TrainVisual> Visual,
        ResourceRequest<Wagon> Wagon,
        List<ResourceRequest<TrainVisual>> WagonVisuals
    )
    {
        public bool IsComplete =>
            Train.Asset != null
            && Visual.Asset != null
            && Wagon.Asset != null
            && WagonVisuals.TrueForAll(static visual => visual.Asset != null);
    }
}
