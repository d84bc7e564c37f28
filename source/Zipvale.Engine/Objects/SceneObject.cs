using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// An object in a scene: a name, a transform, and the components that define its look and behaviour. Its components run
/// while it and all objects above it are switched on. Hooks run on parents before children, and on components in the
/// order in which they are listed.
/// </summary>
public sealed class SceneObject : EngineObject
{
    /// <summary>
    /// How many times in a row last hooks may add something that has last hooks of its own. Without a limit, two
    /// components that create each other would hang the game.
    /// </summary>
    internal const int MostLastRounds = 10;

    private List<Component> _components = [];
    private bool _isEnding;
    private bool _isActiveSelf = true;

    /// <summary>A new object in the scene being built, else in the active scene. Components are added as listed.</summary>
    public SceneObject(string name, params Type[] components)
        : this(name, null, components) { }

    public SceneObject(string name, Transform? parent, params Type[] components)
        : this(
            name,
            parent?.SceneObject.Scene ?? Scenes.BuildTarget,
            parent,
            components.Contains(typeof(RectTransform))
        )
    {
        foreach (var type in components)
        {
            if (type != typeof(RectTransform))
            {
                AddComponent(type);
            }
        }
    }

    internal SceneObject(string name, Scene scene, Transform? parent, bool isRect)
    {
        Name = name;
        Scene = scene;
        Transform = isRect ? new RectTransform() : new Transform();
        Transform.AttachTo(this);
        _components.Add(Transform);
        scene.AddRoot(Transform);
        if (parent is not null)
        {
            Transform.SetParent(parent, keepWorldPlacement: false);
        }

        RefreshActivity();
    }

    public Transform Transform
    {
        get
        {
            ThrowIfDestroyed();
            return field;
        }
    }

    public Scene Scene { get; private set; }

    /// <summary>Number of the layer, by which cameras and queries filter; names are in <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>
    /// Whether the object only serves the program and is no part of a scene's content. Among
    /// <see cref="Scenes.Survivors"/>, such an object also outlives a restart of the world.
    /// </summary>
    public bool IsHidden { get; set; }

    /// <summary>
    /// Set this to false on what a component adds by itself while it runs, so that a copy of the component begins without
    /// it. Refer to it only in private fields: the copy of any other would refer to the original's.
    /// </summary>
    public bool IsCopiedWithParent { get; set; } = true;

    /// <summary>
    /// Whether the object itself is switched on; <see cref="IsActive"/> also depends on the objects above it.
    /// </summary>
    public bool IsActiveSelf => _isActiveSelf;

    /// <summary>Whether the object and all above it are switched on, and its scene is live.</summary>
    public bool IsActive { get; private set; }

    public int ComponentCount => _components.Count;

    public Component GetComponentAt(int index) => _components[index];

    /// <summary>Switches the object and all below it; the hooks run before this returns.</summary>
    public void SetActive(bool isActive)
    {
        ThrowIfDestroyed();
        _isActiveSelf = isActive;
        RefreshActivity();
    }

    /// <summary>Adds a component with what it requires; `author` sets its values before its first hook runs.</summary>
    public T AddComponent<T>(Action<T>? author = null)
        where T : Component, new()
    {
        var component = new T();
        Attach(component);
        author?.Invoke(component);
        Awaken(component);
        return component;
    }

    public Component AddComponent(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        Awaken(component);
        return component;
    }

    /// <summary>The first component that is a T, which may be an interface, or null.</summary>
    public T? GetComponent<T>()
        where T : class
    {
        ThrowIfDestroyed();
        foreach (var component in _components)
        {
            if (component is T match)
            {
                return match;
            }
        }

        return null;
    }

    public T GetOrAddComponent<T>()
        where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    /// <summary>
    /// Returns the first T on the object itself or on the nearest object above it that has a T, or null.
    /// </summary>
    public T? GetComponentInParent<T>()
        where T : class
    {
        for (var transform = Transform; transform is not null; transform = transform.Parent)
        {
            if (transform.SceneObject.GetComponent<T>() is { } match)
            {
                return match;
            }
        }

        return null;
    }

    /// <summary>The first T on the object or below it, depth first.</summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActive)
        {
            return null;
        }

        if (GetComponent<T>() is { } own)
        {
            return own;
        }

        foreach (var child in Transform)
        {
            if (child.SceneObject.GetComponentInChildren<T>(includeInactive) is { } match)
            {
                return match;
            }
        }

        return null;
    }

    /// <summary>Every T on the object and below it, depth first in hierarchy order.</summary>
    public List<T> GetComponentsInChildren<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        GetComponentsInChildren(found, includeInactive);
        return found;
    }

    public void GetComponentsInChildren<T>(List<T> found, bool includeInactive = false)
        where T : class
    {
        if (!includeInactive && !IsActive)
        {
            return;
        }

        GetComponents(found);
        foreach (var child in Transform)
        {
            child.SceneObject.GetComponentsInChildren(found, includeInactive);
        }
    }

    public void GetComponents<T>(List<T> found)
        where T : class
    {
        foreach (var component in _components)
        {
            if (component is T match)
            {
                found.Add(match);
            }
        }
    }

    /// <summary>Gives the layer to the object and everything below it.</summary>
    public void SetLayerOfTree(int layer)
    {
        Layer = layer;
        foreach (var child in Transform)
        {
            child.SceneObject.SetLayerOfTree(layer);
        }
    }

    /// <summary>Takes the object, with all below it, out of its scene, so that it outlives every scene load.</summary>
    public void KeepAcrossScenes()
    {
        Transform.SetParent(null);
        Scenes.Move(this, Scenes.Survivors);
    }

    /// <summary>Calls a method by name on all components that have it, with a text if the method takes one.</summary>
    public void SendMessage(string method, string? text = null) => Messages.Send(_components, method, text);

    internal bool HasMethod(string name) =>
        _components.Exists(component => Messages.MethodOf(component, name) is not null);

    /// <summary>
    /// The first active object of that exact name in the loaded scenes and <see cref="Scenes.Survivors"/>.
    /// </summary>
    public static SceneObject? Find(string name) => Scenes.FirstObject(name, static (o, name) => o.Name == name);

    /// <summary>
    /// Copies a template or a living object, and everything below it. References between the copied objects then point
    /// to their copies. Assets stay shared, and so do dictionaries, sets and objects of other classes, unless these are
    /// [Serializable] or [NotStored]. "(Copy)" is added to the name. The copy's hooks run before this returns.
    /// </summary>
    public static SceneObject Copy(SceneObject original, Transform? parent = null) =>
        ObjectCopier.Copy(original, parent, null);

    /// <summary>
    /// As above; the copy is placed in the world before its hooks run. A canvas element may end up elsewhere, because
    /// it follows its anchors.
    /// </summary>
    public static SceneObject Copy(
        SceneObject original,
        Vector3 position,
        Quaternion rotation,
        Transform? parent = null
    ) => ObjectCopier.Copy(original, parent, (position, rotation));

    /// <summary>Copies the object of a component and returns the copy's component.</summary>
    public static T Copy<T>(T original, Transform? parent = null)
        where T : Component
    {
        var index = original.SceneObject._components.IndexOf(original);
        return (T)ObjectCopier.Copy(original.SceneObject, parent, null)._components[index];
    }

    public override EngineObject Clone() => Copy(this);

    /// <summary>Adds what a component requires, and gives it its object.</summary>
    private void Attach(Component component)
    {
        ThrowIfDestroyed();
        foreach (RequiresAttribute requires in component.GetType().GetCustomAttributes(typeof(RequiresAttribute), true))
        {
            foreach (var type in requires.Types)
            {
                if (!_components.Exists(type.IsInstanceOfType))
                {
                    AddComponent(type);
                }
            }
        }

        component.AttachTo(this);
    }

    private void Awaken(Component component)
    {
        ThrowIfDestroyed();
        _components.Add(component);
        if (IsActive)
        {
            component.RefreshActivity();
        }
    }

    /// <summary>Adds a component that is not yet initialised, while the object itself is inactive.</summary>
    internal void TakeUnborn(Component component) => _components.Add(component);

    internal void Forget(Component component) => _components.Remove(component);

    internal void MoveToScene(Scene scene)
    {
        if (Scene == scene)
        {
            return;
        }

        Scene = scene;
        foreach (var child in Transform)
        {
            child.SceneObject.MoveToScene(scene);
        }
    }

    /// <summary>Determines whether the object is active, and updates everything on and below it.</summary>
    internal void RefreshActivity()
    {
        var isActive = _isActiveSelf && (Transform.Parent?.SceneObject.IsActive ?? Scene.IsLive);
        if (isActive == IsActive)
        {
            return;
        }

        using var changed = TemporaryList<SceneObject>.Rent();
        MarkTree(isActive, changed.Items);
        if (!isActive)
        {
            Routines.StopInactive();
        }

        Transform.OnActivityChanged();
        // Not by walking the tree, because hooks may add, remove, move and switch objects.
        foreach (var member in changed.Items)
        {
            member.RefreshComponents();
        }
    }

    /// <summary>The template that this is a copy of: the reference keeps it loaded.</summary>
    internal SceneObject? Template { get; set; }

    internal override void DestroySelf()
    {
        if (_isEnding || IsDestroyed)
        {
            return;
        }

        // The last hooks may add components and objects, which must end too.
        for (var round = 0; round < MostLastRounds && EndTree(); round++) { }

        // A hook may have destroyed a parent, and this with it.
        if (!IsDestroyed)
        {
            Transform.DetachFromTree();
            MarkTreeDestroyed();
        }
    }

    private void MarkTree(bool isParentActive, List<SceneObject> changed)
    {
        var isActive = isParentActive && _isActiveSelf;
        if (isActive == IsActive)
        {
            return;
        }

        IsActive = isActive;
        changed.Add(this);
        foreach (var child in Transform)
        {
            child.SceneObject.MarkTree(isActive, changed);
        }
    }

    private void RefreshComponents()
    {
        using var components = TemporaryList<Component>.Of(_components);
        foreach (var component in components.Items)
        {
            component.RefreshActivity();
        }
    }

    /// <summary>Ends all components on and below the object; returns false if there were none left.</summary>
    private bool EndTree()
    {
        _isEnding = true;
        var hasEnded = false;
        using var components = TemporaryList<Component>.Of(_components);
        foreach (var component in components.Items)
        {
            if (component is not Engine.Transform)
            {
                hasEnded |= component.EndLife();
            }
        }

        if (IsDestroyed)
        {
            return false;
        }

        using var children = TemporaryList<Transform>.Rent();
        foreach (var child in Transform)
        {
            children.Items.Add(child);
        }

        foreach (var child in children.Items)
        {
            if (!child.IsDestroyed)
            {
                hasEnded |= child.SceneObject.EndTree();
            }
        }

        return hasEnded;
    }

    private void MarkTreeDestroyed()
    {
        foreach (var child in Transform)
        {
            child.SceneObject.MarkTreeDestroyed();
        }

        IsActive = false;
        var transform = Transform;
        transform.EndLife();
        MarkDestroyed();

        // A remaining reference to this object must not keep its whole scene in memory.
        transform.ForgetRelatives();
        _components = [transform];
        Template = null;
    }
}
