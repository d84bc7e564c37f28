using System.Collections;
using Zipvale.Engine;
using static Zipvale.Game.PropGroupController;
using static Zipvale.Game.TierService;

namespace Zipvale.Game;

/// <summary>Brings a group of props while the game goes on, if the device can bear them.</summary>
public sealed class PropGroupLoader : Component
{
    /// <summary>Milliseconds after which the benchmark gives up.</summary>
    public const int LOAD_TIME_LIMIT = 1000;

    internal ePropTier _propTier;
    internal string _propGroupPath = "";

    /// <summary>Load on any tier, but only on request.</summary>
    internal bool _isBenchmarking;

    private long _start;

    /// <summary>True when the group has come, false when the benchmark has stopped waiting for it.</summary>
    public event Action<bool>? OnPropGroupLoaded;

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
            // Frames that pile up at the graphics card would count as loading.
            Graphics.Finish();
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
        // The scene may have been left meanwhile.
        if (template != null && PropGroup == null && !IsDestroyed)
        {
            PropGroup = SceneObject.Copy(template);
            PropGroup.Transform.SetParent(Transform);
        }

        LoadTime = ElapsedMilliseconds;
        OnPropGroupLoaded?.Invoke(true);
    }
}
