using System.Collections;
using Zipvale.Engine;
using static Zipvale.Game.PropGroupController;
using static Zipvale.Game.TierService;

namespace Zipvale.Game;

/// <summary>Loads a group of props asynchronously, if the device is fast enough for them.</summary>
public sealed class PropGroupLoader : Component
{
    /// <summary>Time-out of the benchmark in milliseconds.</summary>
    public const int LOAD_TIME_LIMIT = 1000;

    internal ePropTier _propTier;
    internal string _propGroupPath = "";

    /// <summary>Whether the benchmark uses this loader, which then loads on any device, but only on request.</summary>
    internal bool _isBenchmarking;

    private long _start;

    /// <summary>Raised with true when the group is loaded, and with false whenever a benchmark ends.</summary>
    public event Action<bool>? OnPropGroupLoaded;

    [field: Stored]
    public PropGroup? PropGroup { get; private set; }

    /// <summary>Milliseconds that the last load took.</summary>
    public int LoadTime { get; private set; }

    public void Load()
    {
        if (IsWanted())
        {
            StartRoutine(LoadProps());
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!_isBenchmarking)
        {
            Load();
        }
    }

    private bool IsWanted()
    {
        var tier = eDeviceTier.HIGH;
        var isForTwo = false;
        if (!_isBenchmarking && !ApplicationServices.IsInstanceNull)
        {
            tier = ApplicationServices.Instance.TierService.GetTierForFeature(eFeatureID.PROPS);
            isForTwo = ApplicationServices.Instance.GameStatusService.GameMode == GameEnums.eGameModes.TWO_PLAYERS;
        }

        return _propTier switch
        {
            ePropTier.Required => true,
            ePropTier.Tier1 => !isForTwo || tier != eDeviceTier.LOW,
            ePropTier.Tier2 => tier == eDeviceTier.HIGH || tier == eDeviceTier.MID && !isForTwo,
            ePropTier.Tier3 => tier == eDeviceTier.HIGH && !isForTwo,
            _ => false,
        };
    }

    private IEnumerator LoadProps()
    {
        if (PropGroup != null || _propGroupPath.Length == 0)
        {
            yield break;
        }

        _start = Time.Clock.GetTimestamp();
        var request = Resources.LoadAsync<PropGroup>(_propGroupPath);
        request.Completed += OnLoadAsyncCompleted;
        if (!_isBenchmarking)
        {
            yield break;
        }

        while (!request.IsDone && ElapsedMilliseconds < LOAD_TIME_LIMIT)
        {
            // Drawing would be measured as loading time, and so would the wait for the next frame, which is long while
            // another window is in front or this one is minimised.
            Graphics.HoldPicture();
            yield return null;
        }

        if (!request.IsDone)
        {
            request.Completed -= OnLoadAsyncCompleted;
            LoadTime = ElapsedMilliseconds;
        }

        OnPropGroupLoaded?.Invoke(false);
    }

    private int ElapsedMilliseconds => (int)Time.Clock.GetElapsedTime(_start).TotalMilliseconds;

    private void OnLoadAsyncCompleted(AsyncOperation operation)
    {
        var template = ((ResourceRequest<PropGroup>)operation).Asset;
        // The scene may have been unloaded meanwhile.
        if (template != null && PropGroup == null && !IsDestroyed)
        {
            PropGroup = SceneObject.Copy(template);
            PropGroup.Transform.SetParent(Transform);
        }

        LoadTime = ElapsedMilliseconds;
        OnPropGroupLoaded?.Invoke(true);
    }
}
