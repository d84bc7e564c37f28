/*
 * Goes through the path tables of engines and wagons and registers a factory for each path. The
 * last part of the path names both the visual and its model, so a path ending in "/Roska" leads to
 * "Models/Trains/Roska".
 */
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>Registers the visuals of all trains and wagons under their resource paths.</summary>
internal sealed class TrainVisuals : AssetGroup
{
    public override void Register()
    {
        foreach (var (train, path) in GameConstants.TRAIN_IDS_TO_TRAIN_VISUALS_PREFAB_PATH)
        {
            Add(path, new EngineVisual(train, NameIn(path)));
        }

        foreach (var (train, paths) in GameConstants.TRAIN_IDS_TO_WAGON_PREFAB_PATH)
        {
            foreach (var path in paths)
            {
                Add(path, new WagonVisual(train, NameIn(path)));
            }
        }
    }

    private static void Add(string path, VehicleVisual visual) =>
        Resources.Register(path, () => visual.Make(NameIn(path)), visual.Model);

    /// <summary>
    /// Without a slash, LastIndexOf gives -1 and the whole path is returned.
    /// </summary>
    private static string NameIn(string path) => path[(path.LastIndexOf('/') + 1)..];
}
