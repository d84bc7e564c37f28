using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Starts the real game, and opens one of its screens in place of the first.</summary>
internal abstract class GameShowcase : SceneRecipe
{
    /// <summary>
    /// Whether the game receives the development server's documents and content, without that server running.
    /// </summary>
    protected virtual bool IsServed => false;

    /// <summary>Set before the game starts, if the showcase uses a server.</summary>
    protected PretendServer? Server { get; private set; }

    protected sealed override void Build()
    {
        if (IsServed)
        {
            Server = new PretendServer();
            Application.WorldEmptied += EndServer;
        }

        new SceneObject("Showcase").AddComponent<Starter>().Open = Open;
    }

    /// <summary>Called when all modules and services are ready, and no screen is open yet.</summary>
    protected abstract void Open();

    private void EndServer()
    {
        Application.WorldEmptied -= EndServer;
        Server!.Dispose();
    }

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
