using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A pool of copies of a template. Unused copies are inactive and lie below a container; copies in use are placed at
/// the root of the scene, and their user can move them.
/// </summary>
public class SceneObjectPool : Component
{
    /// <summary>Stored, so that a copy of the pool finds the copy of its container.</summary>
    [Stored]
    private SceneObject? _container;

    private Pool<SceneObject> _pool = null!;

    private float _temporalFillInterval;
    private int _temporalFillTargetCount;
    private float _temporalFillTimer;

    public event Action<SceneObject>? ActionOnCreate
    {
        add => _pool.ActionOnCreate += value;
        remove => _pool.ActionOnCreate -= value;
    }

    public event Action<SceneObject>? ActionOnGet
    {
        add => _pool.ActionOnGet += value;
        remove => _pool.ActionOnGet -= value;
    }

    public event Action<SceneObject>? ActionOnRelease
    {
        add => _pool.ActionOnRelease += value;
        remove => _pool.ActionOnRelease -= value;
    }

    /// <summary>The template to copy; without one the pool creates blank objects.</summary>
    public SceneObject? Template { get; set; }

    public int CountAll => _pool.CountAll;

    public int CountActive => _pool.CountActive;

    public int CountInactive => _pool.CountInactive;

    public string? ContainerName
    {
        get => _container == null ? null : _container.Name;
        set
        {
            if (value is not null && _container != null)
            {
                _container.Name = value;
            }
        }
    }

    /// <summary>Whether the pool works, which begins with its first activation.</summary>
    internal bool IsCreated => _pool is not null;

    protected override void OnCreate()
    {
        base.OnCreate();
        _pool = new Pool<SceneObject>(CreateInstance, OnCreate, OnGet, OnRelease);
        if (_container != null && _container.Transform.Parent == Transform)
        {
            // The unused objects were copied with the container, but this pool does not know them.
            foreach (var unused in _container.Transform)
            {
                Destroy(unused.SceneObject);
            }

            return;
        }

        _container = CreateSceneObject(nameof(SceneObjectPool));
        _container.Transform.SetParent(Transform, keepWorldPlacement: false);
    }

    protected override void Update()
    {
        base.Update();
        if (_temporalFillInterval <= 0)
        {
            return;
        }

        _temporalFillTimer += Time.UnscaledDeltaTime;
        if (_temporalFillTimer >= _temporalFillInterval)
        {
            OnTemporalFillIntervalElapsed();
        }
    }

    public void Create() => _pool.Create();

    public SceneObject Get() => _pool.Get();

    public SceneObject[] Get(int count) => _pool.Get(count);

    public void Release(SceneObject? element) => _pool.Release(element);

    public void Release(IEnumerable<SceneObject> elements) => _pool.Release(elements);

    public void Fill(int count) => _pool.Fill(count);

    /// <summary>
    /// Creates one object every `interval` unscaled seconds, until the pool has created as many as the largest `count`
    /// requested so far. Creates at least one.
    /// </summary>
    public void TemporalFill(int count, float interval)
    {
        _temporalFillInterval = interval;
        _temporalFillTargetCount = Math.Max(_temporalFillTargetCount, count);
    }

    /// <summary>
    /// Destroys the unused objects at the end of the frame. Until then they are active, as after <see cref="Get()"/>.
    /// </summary>
    public void Clear()
    {
        while (_pool.HasUnused())
        {
            Destroy(_pool.Get());
        }
    }

    /// <summary>Whether an object lies unused in this pool.</summary>
    internal bool Holds(SceneObject element) => _container != null && element.Transform.Parent == _container.Transform;

    private void OnTemporalFillIntervalElapsed()
    {
        Create();
        _temporalFillTimer = 0;
        if (CountAll >= _temporalFillTargetCount)
        {
            _temporalFillInterval = 0;
        }
    }

    private SceneObject CreateInstance()
    {
        if (Template == null)
        {
            return CreateSceneObject(nameof(SceneObject));
        }

        var copy = SceneObject.Copy(Template, Vector3.Zero, Quaternion.Identity);
        copy.Name = copy.Name.Replace("(Copy)", "");
        return copy;
    }

    private SceneObject CreateSceneObject(string name) =>
        Transform is RectTransform ? new SceneObject(name, typeof(RectTransform)) : new SceneObject(name);

    private void OnCreate(SceneObject instance)
    {
        if (instance != null)
        {
            // A template from another pool has a tag already.
            instance.GetOrAddComponent<SceneObjectPoolTag>().Pool = this;
            OnRelease(instance);
        }
    }

    private void OnGet(SceneObject instance)
    {
        if (instance == null)
        {
            return;
        }

        instance.SetActive(true);
        if (_container != null)
        {
            instance.Transform.SetParent(null, keepWorldPlacement: false);
        }
    }

    private void OnRelease(SceneObject instance)
    {
        if (instance == null)
        {
            return;
        }

        instance.SetActive(false);
        if (_container != null)
        {
            instance.Transform.SetParent(_container.Transform, keepWorldPlacement: false);
        }
    }
}
