using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Runs the program's start-up, up to its first screen: starts the modules one after the other, at most one a frame,
/// then the game, and then runs the actions that follow.
/// </summary>
public sealed class AppInitializer : Component
{
    private const string GameInitializerPath = "Initialization/GameInitializer";

    private static InitializationScreen? s_initializationScreen;

    /// <summary>The modules in the order in which they start. An empty slot costs a frame.</summary>
    internal ModuleInitializer?[] _moduleInitializers = [];

    internal ScriptableAction?[]? _postInitializationActions;

    /// <summary>Null once all modules have reported.</summary>
    private Queue<ModuleInitializer?>? _queuedInitializers;

    /// <summary>The module that was started and has not reported yet.</summary>
    private ModuleInitializer? _currentInitializer;

    /// <summary>Raised once, when everything has started.</summary>
    public static event Action? Initialized;

    /// <summary>Shows the start-up screen until everything has started.</summary>
    public static void Show(InitializationScreen? template)
    {
        if (template == null)
        {
            throw new ArgumentNullException("prefab");
        }

        s_initializationScreen = SceneObject.Copy(template);
        s_initializationScreen.Hidden += OnHidden;
        s_initializationScreen.Show();
    }

    public static void Quit() => Application.Quit();

    protected override void OnCreate()
    {
        base.OnCreate();
        _queuedInitializers = new Queue<ModuleInitializer?>(_moduleInitializers);
    }

    protected override void Update()
    {
        base.Update();
        if (_queuedInitializers is null || _currentInitializer != null)
        {
            return;
        }

        if (_queuedInitializers.Count > 0)
        {
            var isFirst = _queuedInitializers.Count == _moduleInitializers.Length;
            var screen = s_initializationScreen;
            Process(_queuedInitializers);
            if (!isFirst && s_initializationScreen == screen)
            {
                // There is nothing new to see. Drawing it again would only cost time: most modules take less than a
                // frame.
                Graphics.HoldPicture();
            }

            return;
        }

        _queuedInitializers = null;
        InitializeGame();
    }

    private void Process(Queue<ModuleInitializer?> queue)
    {
        _currentInitializer = queue.Dequeue();
        if (_currentInitializer == null)
        {
            return;
        }

        _currentInitializer.Failed -= OnFailed;
        _currentInitializer.Failed += OnFailed;
        _currentInitializer.Succeeded -= OnSucceeded;
        _currentInitializer.Succeeded += OnSucceeded;
        _currentInitializer.Initialize();
    }

    private void OnSucceeded(ScriptableInitializer initializer) => GoOnAfter(initializer);

    private void OnFailed(ScriptableInitializer initializer)
    {
        if (initializer.HaltOnFailure)
        {
            IsEnabled = false;
            // This has no effect if the module has already given its own reason.
            Application.Fail($"The game cannot go on: its {initializer.GetType().Name} has failed.");
        }
        else
        {
            GoOnAfter(initializer);
        }
    }

    /// <summary>Continues with the next module. Late reports of earlier modules are ignored.</summary>
    private void GoOnAfter(ScriptableInitializer initializer)
    {
        if (initializer == _currentInitializer)
        {
            _currentInitializer = null;
        }
    }

    private void InitializeGame()
    {
        try
        {
            var game = Resources.Load<GameInitializer>(GameInitializerPath);
            if (game == null)
            {
                Zazoriv.LogWarning($"""Missing GameInitializer ("Resources/{GameInitializerPath}").""", this);
                OnGameInitializerSuccess(null);
                return;
            }

            game.Succeeded -= OnGameInitializerSuccess;
            game.Succeeded += OnGameInitializerSuccess;
            game.Initialize();
        }
        catch (Exception exception)
        {
            Zazoriv.LogException(exception, this);
            Application.Fail(exception);
        }
    }

    private void OnGameInitializerSuccess(ScriptableInitializer? game)
    {
        if (game != null)
        {
            game.Succeeded -= OnGameInitializerSuccess;
        }

        if (s_initializationScreen != null)
        {
            s_initializationScreen.Hide();
        }

        try
        {
            Invoke(_postInitializationActions ?? []);
            Initialized?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            if (!FlowManager.IsInstanceNull && !FlowManager.Instance.IsBusy && FlowManager.Instance.CurrentView == null)
            {
                // The action that opens the first screen has not run, and nothing else would open it.
                Application.Fail(exception);
            }
        }
    }

    /// <summary>Runs the actions in order. If one throws, those after it do not run.</summary>
    private static void Invoke<T>(IEnumerable<T?> actions)
        where T : EngineObject, IInvocable
    {
        foreach (var action in actions)
        {
            if (action != null)
            {
                action.Invoke();
            }
        }
    }

    private static void OnHidden(InitializationScreen screen)
    {
        screen.Hidden -= OnHidden;
        screen.Destroy();
    }
}
