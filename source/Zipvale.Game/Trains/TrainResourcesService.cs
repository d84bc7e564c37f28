using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Caches the trains' visuals and returns copies.</summary>
public sealed class TrainResourcesService : ZVLService
{
    internal Shader? _trainVisualUnlitShader;

    private readonly Dictionary<GameEnums.eTrainIDs, TrainVisual> _trainVisuals = new(30);
    private readonly Dictionary<GameEnums.eTrainIDs, List<TrainVisual>> _wagonVisuals = new(30);
    private readonly List<TrainVisual> _wagonVisualList = [];

    /// <summary>
    /// References that keep preloaded visuals from being released at the next screen. Empty on low-memory devices.
    /// </summary>
    private readonly List<TrainVisual?> _prepared = [];

    /// <summary>For trains in menus.</summary>
    public Shader? TrainVisualUnlitShader => _trainVisualUnlitShader;

    public override void Init()
    {
        base.Init();
        if (!GenericFunctions.IsLowEndDevice())
        {
            StartRoutine(PrepareAll());
        }
    }

    public override void CleanUp()
    {
        base.CleanUp();
        UnloadAllTrainResources();
    }

    public void LoadAllTrainResources()
    {
        foreach (var train in GameConstants.TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH.Keys)
        {
            LoadTrain(train);
        }

        foreach (var train in GameConstants.TRAIN_IDS_TO_WAGON_PREFAB_PATH.Keys)
        {
            LoadWagons(train);
        }
    }

    /// <summary>Clears the cached visuals. Existing copies are kept.</summary>
    public void UnloadAllTrainResources()
    {
        _trainVisuals.Clear();
        _wagonVisuals.Clear();
        _wagonVisualList.Clear();
    }

    /// <summary>
    /// Reads the trains one after the other while the child looks at the first screens, so that no later screen has to
    /// wait for them.
    /// </summary>
    private IEnumerator PrepareAll()
    {
        var hasMetOne = false;
        foreach (
            var path in GameConstants.TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH.Values.Concat(
                GameConstants.TRAIN_IDS_TO_WAGON_PREFAB_PATH.Values.SelectMany(static paths => paths)
            )
        )
        {
            var request = Resources.LoadAsync<TrainVisual>(path);
            while (!request.IsDone)
            {
                yield return null;
            }

            _prepared.Add(request.Asset);
            if (!hasMetOne && request.Asset.OrNull() is { } template)
            {
                hasMetOne = true;
                WarmUp(template);
            }
        }
    }

    /// <summary>
    /// Creates and destroys a train while the splash is still visible, because the first train of a run takes a tenth
    /// of a second to create, and later ones next to nothing.
    /// </summary>
    private static void WarmUp(TrainVisual template)
    {
        var train = SceneObject.Copy(template);
        train.Init(null);
        DestroyNow(train.SceneObject);
    }

    /// <summary>Returns the template if this call has loaded it, else null.</summary>
    public TrainVisual? LoadTrain(GameEnums.eTrainIDs train)
    {
        if (
            _trainVisuals.ContainsKey(train)
            || !GameConstants.TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH.TryGetValue(train, out var path)
            || Resources.Load<TrainVisual>(path) is not { } template
        )
        {
            return null;
        }

        return _trainVisuals[train] = template;
    }

    public void LoadWagons(GameEnums.eTrainIDs train)
    {
        if (
            !_wagonVisuals.ContainsKey(train)
            && GameConstants.TRAIN_IDS_TO_WAGON_PREFAB_PATH.TryGetValue(train, out var paths)
        )
        {
            _wagonVisuals[train] = [.. paths.Select(Resources.Load<TrainVisual>).OfType<TrainVisual>()];
        }
    }

    /// <summary>Returns a copy of the train's visual, or null if the train has none.</summary>
    public TrainVisual? GetTrainVisualInstance(GameEnums.eTrainIDs train)
    {
        LoadTrain(train);
        return _trainVisuals.TryGetValue(train, out var template) ? SceneObject.Copy(template) : null;
    }

    /// <summary>
    /// Returns copies of the train's wagons, or an empty list before <see cref="LoadWagons"/>. The list is reused by
    /// the next call.
    /// </summary>
    public List<TrainVisual> GetTrainWagonVisualInstances(GameEnums.eTrainIDs train)
    {
        _wagonVisualList.Clear();
        foreach (var template in _wagonVisuals.GetValueOrDefault(train, []))
        {
            _wagonVisualList.Add(SceneObject.Copy(template));
        }

        return _wagonVisualList;
    }
}
