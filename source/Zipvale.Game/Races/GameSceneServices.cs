/*
 * Init builds a list of the race's services, and Reset, OnPause, OnResume and CleanUp walk it in
 * the same order. Until Init has run the list is empty, so those calls reach no service. Instance
 * finds this component in the scene when nothing is cached and keeps it in a static field, which
 * CleanUp clears before destroying the object.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The service locator of a race. Passes each life-cycle call on to all services.</summary>
public class GameSceneServices : Component
{
    private static GameSceneServices? s_instance;

    internal RaceController _raceController = null!;
    internal TimeScaleService _timeScaleService = null!;
    internal GameUIService _gameUIService = null!;
    internal GameCamerasController _gameCamerasController = null!;
    internal GameSceneAudioService _gameSceneAudioService = null!;
    internal PlayerEvaluationService _playerEvaluationService = null!;
    internal ReflectionService _reflectionService = null!;

    private readonly List<ZVLGameService> _gameServices = [];
    private bool _isDestroyed;

    /// <summary>Null where there is no race.</summary>
    public static GameSceneServices? Instance
    {
        get
        {
            if (s_instance == null)
            {
                // The search may return an object whose CleanUp has already run; _isDestroyed then
                // turns the result into null, so a finished race is not cached again.
                var found = Scenes.FindComponent<GameSceneServices>();
                s_instance = found == null || found._isDestroyed ? null : found;
            }

            return s_instance;
        }
    }

    /// <summary>
    /// Checks only the cached field and does not search, so it stays true until Instance has found
    /// a race.
    /// </summary>
    public static bool IsInstanceNull => s_instance == null;

    public RaceController RaceController => _raceController;
    public TimeScaleService TimeScaleService => _timeScaleService;
    public GameUIService GameUIService => _gameUIService;
    public GameCamerasController GameCamerasController => _gameCamerasController;
    public GameSceneAudioService GameSceneAudioService => _gameSceneAudioService;
    public PlayerEvaluationService PlayerEvaluationService => _playerEvaluationService;
    public ReflectionService ReflectionService => _reflectionService;

    /// <summary>
    /// Called before the first race and before every restart. Each service may rely on those initialised before it.
    /// </summary>
    public void Init()
    {
        // A restart calls this again; without clearing, the list would hold each service twice and
        // pass every call on twice.
        _gameServices.Clear();
        _gameServices.AddRange([
            _raceController,
            _timeScaleService,
            _gameUIService,
            _gameCamerasController,
            _gameSceneAudioService,
            _playerEvaluationService,
            _reflectionService,
        ]);
        _gameServices.ForEach(static service => service.Init());
    }

    public void Reset() => _gameServices.ForEach(static service => service.Reset());

    public void OnPause() => _gameServices.ForEach(static service => service.OnPause());

    public void OnResume() => _gameServices.ForEach(static service => service.OnResume());

    /// <summary>Called when the race scene is left.</summary>
    public void CleanUp()
    {
        _isDestroyed = true;
        _gameServices.ForEach(static service => service.CleanUp());
        // Clears the cache only if it holds this object, so cleaning up an old race cannot drop a
        // newer one.
        if (ReferenceEquals(s_instance, this))
        {
            s_instance = null;
        }

        Destroy(SceneObject);
    }

    protected override void OnDestroyed() => _isDestroyed = true;
}
