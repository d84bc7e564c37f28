using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One step of the program's start. It reports success or failure, at once or later.</summary>
public abstract class ScriptableInitializer : DataAsset
{
    internal bool _haltOnFailure;

    private bool _isInitialized;

    public event Action<ScriptableInitializer>? Failed;
    public event Action<ScriptableInitializer>? Succeeded;

    public virtual bool IsInitialized => _isInitialized;

    /// <summary>Whether a failure of this step stops the program's start.</summary>
    public bool HaltOnFailure => _haltOnFailure;

    protected sealed override void OnCreate()
    {
        base.OnCreate();
        Reset();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Reset();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Reset();
    }

    public abstract void Initialize();

    protected virtual void OnFailure()
    {
        _isInitialized = false;
        Failed?.Invoke(this);
    }

    protected virtual void OnSuccess()
    {
        _isInitialized = true;
        Succeeded?.Invoke(this);
    }

    private void Reset()
    {
        _isInitialized = false;
        Failed = null;
        Succeeded = null;
    }
}
