/*
 * Assembles the services under one root and gives ApplicationServices a reference to each. The
 * work happens in the action passed to AddComponent, where the local function Add creates a child
 * object with one service and returns it for the matching field. A service that needs settings
 * receives them through Add's optional action. A further service needs both a field and an
 * assignment here.
 */
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Game.CharacterCard;

namespace Zipvale.Content.Start;

/// <summary>The game's services, each on an object of its own.</summary>
[Resource(Path)]
internal sealed class GameServices : Template
{
    public const string Path = "Prefabs/Start/ApplicationServices";

    public override void Build(SceneObject root) =>
        root.AddComponent<ApplicationServices>(services =>
        {
            // Pairs each of these evolution stages with the path of its colour ramp, not with a
            // loaded texture.
            services._charactersService = Add<CharactersService>(static service =>
                service._cardEvolutionTextureMap = [
                    new(eCharacterEvolution.COPPER, "Textures/ColorRamps_Evolution/Copper"),
                    new(eCharacterEvolution.SILVER, "Textures/ColorRamps_Evolution/Silver"),
                    new(eCharacterEvolution.GOLD, "Textures/ColorRamps_Evolution/Gold"),
                    new(eCharacterEvolution.FOIL, "Textures/ColorRamps_Evolution/Foil"),
                ]
            );
            services._rivalDataService = Add<RivalDataService>();
            services._aiDifficultyService = Add<AIDifficultyService>();
            services._gameStatusService = Add<GameStatusService>();
            services._loadingScreenService = Add<LoadingScreenService>();
            services._tierService = Add<TierService>(static service =>
                // The limits are a race's frames per second on the high tier. The medium tier reaches nearly twice as
                // many.
                (service._renderingLowEndGate, service._renderingMidEndGate) = (25, 55)
            );
            services._audioService = Add<AudioService>();
            // The listener's object becomes a child of the audio service, so the service must be
            // assigned before this step.
            services._audioService._audioListener = new SceneObject(
                nameof(AudioListener),
                services._audioService.Transform
            ).AddComponent<AudioListener>();
            // The shader is looked up by its name, so renaming the shader means changing this
            // string too.
            services._trainResourcesService = Add<TrainResourcesService>(static service =>
                service._trainVisualUnlitShader = Shader.Find("Zipvale/TrainUnlit")
            );

            // Names the object after the service's type and hangs it under the root. Without an
            // action the service keeps its default values.
            T Add<T>(Action<T>? author = null)
                where T : ZVLService, new() => new SceneObject(typeof(T).Name, root.Transform).AddComponent(author);
        });
}
