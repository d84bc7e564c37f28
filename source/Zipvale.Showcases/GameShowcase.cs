using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Starts the real game, and opens one of its screens in place of the first.</summary>
internal abstract class GameShowcase : SceneRecipe
{
    protected sealed override void Build() => new SceneObject("Showcase").AddComponent<Starter>().Open = Open;

    /// <summary>All modules and services are there; no screen is open yet.</summary>
    protected abstract void Open();

    private sealed class Starter : Component
    {
        public Action Open { get; set; } = null!;

        protected override void Start()
        {
            Application.QuitsOnEscape = false;
            Quality.ForcedTier ??= QualityTier.High;
            var opening = DataAsset.Create<Opening>(opening => opening.Open = Open);
            Scenes.Load("Initialization");
            Scenes.FindComponent<AppInitializer>()!._postInitializationActions =
            [
                DataAsset.Create<LaunchTelemetryAction>(),
                opening,
            ];
        }
    }

    private sealed class Opening : ScriptableAction
    {
        public Action Open { get; set; } = null!;

        public override void Invoke() => Open();
    }
}
