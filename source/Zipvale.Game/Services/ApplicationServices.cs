using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The game's global services, created once at the end of the start-up.</summary>
public sealed class ApplicationServices : Component
{
    private static ApplicationServices? s_instance;

    internal CharactersService _charactersService = null!;
    internal RivalDataService _rivalDataService = null!;
    internal AIDifficultyService _aiDifficultyService = null!;
    internal GameStatusService _gameStatusService = null!;
    internal LoadingScreenService _loadingScreenService = null!;
    internal TierService _tierService = null!;
    internal AudioService _audioService = null!;
    internal TrainResourcesService _trainResourcesService = null!;
    internal bool _showAiDebug;
    internal bool _videoRecordingMode;
    internal bool _disableTrackRandomization;

    private readonly List<ZVLService> _services = [];

    /// <summary>Code that may run before the game has started checks <see cref="IsInstanceNull"/> first.</summary>
    public static ApplicationServices Instance => s_instance!;

    public static bool IsInstanceNull => s_instance == null;

    public CharactersService CharactersService => _charactersService;
    public RivalDataService RivalDataService => _rivalDataService;
    public AIDifficultyService AIDifficultyService => _aiDifficultyService;
    public GameStatusService GameStatusService => _gameStatusService;
    public LoadingScreenService LoadingScreenService => _loadingScreenService;
    public TierService TierService => _tierService;
    public AudioService AudioService => _audioService;
    public TrainResourcesService TrainResourcesService => _trainResourcesService;

    /// <summary>For developers: logs how the computer's difficulty adapts.</summary>
    public bool ShowAiDebug => _showAiDebug;

    /// <summary>For developers: whether the settings for filming races apply.</summary>
    public bool VideoRecordingMode => _videoRecordingMode;

    /// <summary>For developers: trains keep their sides.</summary>
    public bool DisableTrackRandomization => _disableTrackRandomization;

    /// <summary>
    /// Initialises the services. Each may rely on those before it. If another object already provides the services,
    /// this one is destroyed instead, before its services touch the shared data.
    /// </summary>
    public void Init()
    {
        if (IsInstanceNull)
        {
            s_instance = this;
            SceneObject.KeepAcrossScenes();
        }
        else if (s_instance != this)
        {
            Destroy(SceneObject);
            return;
        }

        _services.Clear();
        _services.AddRange([
            _charactersService,
            _rivalDataService,
            _aiDifficultyService,
            _gameStatusService,
            _loadingScreenService,
            _tierService,
            _audioService,
            _trainResourcesService,
        ]);
        foreach (var service in _services)
        {
            service.Init();
        }
    }

    public void CleanUp()
    {
        foreach (var service in _services)
        {
            service.CleanUp();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CleanUp();
    }
}
