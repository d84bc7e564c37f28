using System.Collections;
using System.ComponentModel;

namespace Zipvale.Engine;

/// <summary>
/// Behaviour or appearance that is attached to a <see cref="SceneObject"/>. An override of a hook calls the base
/// class's hook first, unless that is empty.
/// </summary>
public abstract class Component : EngineObject
{
    [Stored]
    private bool _isEnabled = true;

    private bool _hasAwoken;
    private bool _isEnding;
    private SceneObject? _owner;

    /// <summary>Indices in the frame's lists, maintained by <see cref="ComponentSchedule"/>; -1 = not listed.</summary>
    [NotStored]
    internal int UpdateSlot = -1;

    [NotStored]
    internal int LateUpdateSlot = -1;

    [NotStored]
    internal int DrawSlot = -1;

    [NotStored]
    internal bool HasStarted;

    /// <summary>Whether the component is enabled and its object is active in the hierarchy.</summary>
    public bool IsActiveAndEnabled { get; private set; }

    public SceneObject SceneObject
    {
        get
        {
            ThrowIfDestroyed();
            return _owner!;
        }
    }

    public Transform Transform => SceneObject.Transform;

    /// <summary>A component has its object's name.</summary>
    public override string Name
    {
        get => _owner?.Name ?? "";
        set => SceneObject.Name = value;
    }

    /// <summary>Whether the component itself is enabled. Its `Update` runs only if its object is active too.</summary>
    public virtual bool IsEnabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled == value)
            {
                return;
            }

            _isEnabled = value;
            if (_hasAwoken && _owner!.IsActive)
            {
                RefreshActivity();
            }
        }
    }

    /// <summary>Called once, before all other hooks. Authored values are already set.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnActivated() { }

    /// <summary>
    /// Called once, before the first <see cref="Update"/>, never inside the call that created the component.
    /// </summary>
    protected virtual void Start() { }

    protected virtual void Update() { }

    /// <summary>Called after every component's <see cref="Update"/> of the frame.</summary>
    protected virtual void AfterFrameUpdate() { }

    /// <summary>Called in the immediate-mode pass, for development displays.</summary>
    protected virtual void OnImmediateDraw() { }

    protected virtual void OnDeactivated() { }

    protected virtual void OnDestroyed() { }

    /// <summary>Called when the application is suspended (minimised) or resumed.</summary>
    protected virtual void OnApplicationPause(bool isPaused) { }

    protected virtual void OnApplicationFocus(bool hasFocus) { }

    /// <summary>The last call before the program ends and everything is destroyed.</summary>
    protected virtual void OnApplicationQuit() { }

    public T? GetComponent<T>()
        where T : class => SceneObject.GetComponent<T>();

    public T? GetComponentInChildren<T>(bool includeInactive = false)
        where T : class => SceneObject.GetComponentInChildren<T>(includeInactive);

    public T AddComponent<T>(Action<T>? author = null)
        where T : Component, new() => SceneObject.AddComponent(author);

    /// <summary>
    /// Runs the routine's first step at once and the rest frame by frame. The routine also ends when this component is
    /// destroyed or its object becomes inactive.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(this, steps, null);

    /// <summary>As <see cref="StartRoutine(IEnumerator)"/>, under a name by which it can be stopped.</summary>
    public Routine StartRoutine(string name, IEnumerator steps) => Routines.Start(this, steps, name);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopRoutines(string name) => Routines.StopAll(this, name);

    public void StopAllRoutines() => Routines.StopAll(this);

    /// <summary>Copies the component with its object.</summary>
    public override EngineObject Clone() => SceneObject.Copy(this);

    internal void NotifyPause(bool isPaused) => OnApplicationPause(isPaused);

    internal void NotifyFocus(bool hasFocus) => OnApplicationFocus(hasFocus);

    internal void NotifyQuit() => OnApplicationQuit();

    internal void AttachTo(SceneObject owner) => _owner = owner;

    /// <summary>Runs the activation hooks according to the enabled flag and the object's activity.</summary>
    internal void RefreshActivity()
    {
        if (_isEnding)
        {
            return;
        }

        var isObjectActive = _owner!.IsActive;
        if (isObjectActive && !_hasAwoken)
        {
            _hasAwoken = true;
            Guard(Hook.Create);
            if (IsDestroyed)
            {
                return;
            }

            isObjectActive = _owner.IsActive;
        }

        var shouldRun = isObjectActive && _isEnabled;
        if (shouldRun == IsActiveAndEnabled)
        {
            return;
        }

        IsActiveAndEnabled = shouldRun;
        if (shouldRun)
        {
            ComponentSchedule.Add(this);
            Guard(Hook.Activate);
        }
        else
        {
            ComponentSchedule.Remove(this);
            Guard(Hook.Deactivate);
        }
    }

    internal override void DestroySelf()
    {
        if (_isEnding)
        {
            return;
        }

        if (this is Transform)
        {
            throw new InvalidOperationException("A transform lives as long as its object: destroy the object.");
        }

        EndLife();
        _owner!.Forget(this);
    }

    /// <summary>
    /// Runs the last hooks, but none on a component whose `OnCreate` has never run. Returns false if the component was
    /// already ending.
    /// </summary>
    internal bool EndLife()
    {
        if (_isEnding)
        {
            return false;
        }

        _isEnding = true;
        if (IsActiveAndEnabled)
        {
            IsActiveAndEnabled = false;
            ComponentSchedule.Remove(this);
            Guard(Hook.Deactivate);
        }

        Routines.StopAll(this);
        if (_hasAwoken)
        {
            Guard(Hook.Destroy);
        }

        MarkDestroyed();
        return true;
    }

    /// <summary>Runs one hook; an exception is logged with the component, and the frame continues.</summary>
    internal void Guard(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.Create:
                    OnCreate();
                    break;
                case Hook.Activate:
                    OnActivated();
                    break;
                case Hook.Start:
                    Start();
                    break;
                case Hook.Update:
                    Update();
                    break;
                case Hook.LateUpdate:
                    AfterFrameUpdate();
                    break;
                case Hook.ImmediateDraw:
                    OnImmediateDraw();
                    break;
                case Hook.Deactivate:
                    OnDeactivated();
                    break;
                case Hook.Destroy:
                    OnDestroyed();
                    break;
                default:
                    throw new InvalidEnumArgumentException(nameof(hook), (int)hook, typeof(Hook));
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }

    internal enum Hook
    {
        Create,
        Activate,
        Start,
        Update,
        LateUpdate,
        ImmediateDraw,
        Deactivate,
        Destroy,
    }
}

/// <summary>Components that are added together with the one that has this attribute.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(params Type[] types) : Attribute
{
    public Type[] Types { get; } = types;
}
