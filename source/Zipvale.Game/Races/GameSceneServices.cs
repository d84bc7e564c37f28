using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Where everything in a race finds the services of its scene.</summary>
public class GameSceneServices : Component
{
    private static GameSceneServices? s_instance;

    internal RaceController _raceController = null!;
    internal TimeScaleService _timeScaleService = null!;
    internal GameUIService _gameUIService = null!;
    internal GameCamerasController _gameCamerasController = null!;
    internal GameSceneAudioService _gameSceneAudioService = null!;
    internal PlayerEvaluationService? _playerEvaluationService;

    /// <summary>Null where there is no race; asking creates none.</summary>
    public static GameSceneServices? Instance
    {
        get
        {
            if (s_instance == null)
            {
                s_instance = Scenes.FindComponent<GameSceneServices>();
            }

            return s_instance.OrNull();
        }
    }

    public static bool IsInstanceNull => s_instance == null;

    public RaceController RaceController => _raceController;
    public TimeScaleService TimeScaleService => _timeScaleService;
    public GameUIService GameUIService => _gameUIService;
    public GameCamerasController GameCamerasController => _gameCamerasController;
    public GameSceneAudioService GameSceneAudioService => _gameSceneAudioService;
    public PlayerEvaluationService? PlayerEvaluationService => _playerEvaluationService.OrNull();

    public void OnPause() => _gameUIService.OnPause();

    public void OnResume() => _gameUIService.OnResume();
}
