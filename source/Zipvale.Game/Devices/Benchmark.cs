using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Measures how fast the device loads and draws. Runs in a scene of its own, at the first start.</summary>
public sealed class Benchmark : Component
{
    public const string SCENE_NAME = "Benchmark";
    public const long RENDER_BENCHMARK_DURATION_IN_TICKS = TimeSpan.TicksPerSecond;

    private static Action? s_completed;

    internal Camera _camera = null!;
    internal List<PropGroupLoader> _propGroupLoaders = [];

    private int _loaderIndex;
    private int _loadScore = -1;

    public static void Run(Action? onComplete)
    {
        s_completed = onComplete;
        Scenes.Load(SCENE_NAME, LoadMode.Additive);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _camera.IsEnabled = false;
        Quality.ShaderDetail = 200;
        // Wait for earlier rendering, which must not be measured.
        Graphics.Finish();
        AttemptNextLoad();
    }

    private void AttemptNextLoad()
    {
        if (_loaderIndex < _propGroupLoaders.Count)
        {
            _propGroupLoaders[_loaderIndex].OnPropGroupLoaded += OnLoadCompleted;
            _propGroupLoaders[_loaderIndex].Load();
            return;
        }

        BenchmarkStatistics.LoadScore = _loadScore;
        BenchmarkStatistics.RenderScore = RenderTestCamera();
        DelayCall.ByOneFrame(OnComplete);
    }

    private void OnLoadCompleted(bool isInTime)
    {
        var loader = _propGroupLoaders[_loaderIndex];
        loader.OnPropGroupLoaded -= OnLoadCompleted;
        _loadScore += loader.LoadTime;
        _loaderIndex++;
        if (isInTime)
        {
            AttemptNextLoad();
            return;
        }

        BenchmarkStatistics.LoadScore = int.MaxValue;
        BenchmarkStatistics.RenderScore = BenchmarkStatistics.UNKNOWN_SCORE;
        DelayCall.ByOneFrame(OnComplete);
    }

    /// <summary>Number of frames that the device renders in a second, minus one. Blocks the main thread.</summary>
    private int RenderTestCamera()
    {
        // The first frame compiles the shaders and uploads the meshes, which a race does only once.
        _camera.Draw();
        Graphics.Finish();
        var start = Time.Clock.GetTimestamp();
        var count = -1;
        while (Time.Clock.GetElapsedTime(start).Ticks < RENDER_BENCHMARK_DURATION_IN_TICKS)
        {
            _camera.Draw();
            Graphics.Clear(Color.Black);
            Graphics.Finish();
            count++;
        }

        return count;
    }

    private void OnComplete()
    {
        BenchmarkStatistics.BenchmarkCount++;
        Scenes.Unload(SCENE_NAME);
        s_completed?.Invoke();
    }
}
