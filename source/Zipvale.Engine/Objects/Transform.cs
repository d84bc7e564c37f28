using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Position, rotation and scale of a scene object, and its place in the hierarchy. x is right, y up, z forward;
/// angles are in degrees, applied about z, then x, then y.
/// </summary>
public class Transform : Component
{
    private List<Transform> _children = [];
    private Transform? _parent;

    [Stored]
    private Vector3 _localPosition;

    [Stored]
    private Quaternion _localRotation = Quaternion.Identity;

    [Stored]
    private Vector3 _localScale = Vector3.One;

    private Matrix4x4 _localToWorld = Matrix4x4.Identity;
    private Quaternion _rotation = Quaternion.Identity;
    private bool _isOutdated = true;

    /// <summary>
    /// Incremented whenever the world placement may have changed: derived values can be cached until then.
    /// </summary>
    public int Version { get; private set; }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            _localPosition = value;
            Invalidate();
            OnPlaced();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value;
            Invalidate();
            OnPlaced();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            _localScale = value;
            Invalidate();
            OnPlaced();
        }
    }

    /// <summary>Degrees, read back in 0..360.</summary>
    public Vector3 LocalEulerAngles
    {
        get => Rotations.ToEuler(_localRotation);
        set => LocalRotation = Rotations.FromEuler(value);
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = _parent is null ? value : _parent.PointToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return _rotation;
        }
        set =>
            LocalRotation = _parent is null
                ? value
                : Quaternion.Normalize(Quaternion.Inverse(_parent.Rotation) * value);
    }

    /// <summary>Degrees, read back in 0..360.</summary>
    public Vector3 EulerAngles
    {
        get => Rotations.ToEuler(Rotation);
        set => Rotation = Rotations.FromEuler(value);
    }

    /// <summary>
    /// The scale in the world along the object's own axes; only approximate if an object above is unevenly scaled and
    /// this one is rotated relative to it.
    /// </summary>
    public Vector3 WorldScale
    {
        get
        {
            ref readonly var m = ref LocalToWorld;
            var unturned = m * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(_rotation));
            return new Vector3(unturned.M11, unturned.M22, unturned.M33);
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            Refresh();
            return ref _localToWorld;
        }
    }

    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    /// <summary>Setting it keeps the placement in the world; <see cref="SetParent"/> can keep the local one.</summary>
    public Transform? Parent
    {
        get => _parent;
        set => SetParent(value);
    }

    public Transform Root => _parent?.Root ?? this;

    public int ChildCount => _children.Count;

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            OnTreeChanged(_parent);
        }
    }

    private List<Transform> Siblings => _parent?._children ?? SceneObject.Scene.Roots;

    public Transform GetChild(int index) => _children[index];

    public List<Transform>.Enumerator GetEnumerator() => _children.GetEnumerator();

    /// <summary>
    /// The descendant at a path of names such as "Body/Wheel", or null. Of several children with the same name, only
    /// the first is searched.
    /// </summary>
    public Transform? Find(string path)
    {
        var (name, rest) = path.IndexOf('/') is >= 0 and var slash ? (path[..slash], path[(slash + 1)..]) : (path, "");
        foreach (var child in _children)
        {
            if (child.Name == name)
            {
                return rest.Length == 0 ? child : child.Find(rest);
            }
        }

        return null;
    }

    /// <summary>Makes the object a child of another, or a root of its scene.</summary>
    public void SetParent(Transform? parent, bool keepWorldPlacement = true)
    {
        ThrowIfDestroyed();
        if (parent == null)
        {
            parent = null;
        }

        if (ReferenceEquals(parent, _parent))
        {
            return;
        }

        for (var above = parent; above is not null; above = above._parent)
        {
            if (ReferenceEquals(above, this))
            {
                throw new InvalidOperationException($"{this} cannot hang below itself.");
            }
        }

        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        var scene = parent?.SceneObject.Scene ?? SceneObject.Scene;
        var formerParent = _parent;
        Siblings.Remove(this);
        _parent = parent;
        if (parent is null)
        {
            scene.AddRoot(this);
        }
        else
        {
            parent._children.Add(this);
        }

        SceneObject.MoveToScene(scene);
        Invalidate();
        OnTreeChanged(formerParent);
        if (keepWorldPlacement)
        {
            var parentScale = parent?.WorldScale ?? Vector3.One;
            _localScale = new Vector3(
                parentScale.X == 0 ? 0 : scale.X / parentScale.X,
                parentScale.Y == 0 ? 0 : scale.Y / parentScale.Y,
                parentScale.Z == 0 ? 0 : scale.Z / parentScale.Z
            );
            SetPositionAndRotation(position, rotation);
        }

        SceneObject.RefreshActivity();
    }

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 PointToLocal(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    /// <summary>Rotates a direction without changing its length.</summary>
    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionToLocal(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>
    /// Turns the forward axis towards a point; keeps the rotation if the object is already at that point.
    /// </summary>
    public void LookAt(Vector3 target, Vector3? up = null)
    {
        var direction = target - Position;
        if (direction.LengthSquared() > 1e-10f)
        {
            Rotation = Rotations.Look(direction, up ?? Vector3.UnitY);
        }
    }

    /// <summary>Turns by degrees about the object's own axes, or about the world's.</summary>
    public void Rotate(Vector3 eulerAngles, Space space = Space.Self)
    {
        var turn = Rotations.FromEuler(eulerAngles);
        if (space == Space.Self)
        {
            LocalRotation = Quaternion.Normalize(_localRotation * turn);
        }
        else
        {
            Rotation = Quaternion.Normalize(turn * Rotation);
        }
    }

    public void Translate(Vector3 offset, Space space = Space.Self) =>
        Position += space == Space.Self ? DirectionToWorld(offset) : offset;

    /// <summary>
    /// Converts a size in the world, such as that of <see cref="Bounds"/>, to the object's own units. Keep sizes in these
    /// units, because the object or a parent may still grow.
    /// </summary>
    public Vector3 SizeToLocal(Vector3 world)
    {
        using var size = AtFullSize();
        return world / Vector3.Abs(WorldScale);
    }

    public Vector3 SizeToWorld(Vector3 local)
    {
        using var size = AtFullSize();
        return local * Vector3.Abs(WorldScale);
    }

    /// <summary>
    /// Lets each scale of 0, here and above, count as 1 in the world until the result is disposed, so that objects about
    /// to grow from nothing can be measured and laid out. Their <see cref="LocalScale"/> still returns 0, and they must
    /// not get another parent meanwhile, because they would stay at full size.
    /// </summary>
    public FullSize AtFullSize() => new(this);

    /// <summary>Whether a scale of 0 counts as 1 at present.</summary>
    internal bool IsAtFullSize
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    internal void Invalidate()
    {
        Version++;
        if (_isOutdated)
        {
            // While this transform is outdated, all below it are too: reading the placement of one of them would have
            // refreshed this one.
            return;
        }

        _isOutdated = true;
        foreach (var child in _children)
        {
            child.Invalidate();
        }
    }

    internal void DetachFromTree()
    {
        OnActivityChanged();
        Siblings.Remove(this);
        _parent = null;
    }

    /// <summary>Replaces the list of children instead of clearing it, because it may be being iterated.</summary>
    internal void ForgetRelatives() => (_parent, _children) = (null, []);

    /// <summary>Called when the object was switched on or off, or is about to be destroyed.</summary>
    internal virtual void OnActivityChanged() { }

    /// <summary>Called when the local position, rotation or scale was set.</summary>
    private protected virtual void OnPlaced() { }

    /// <summary>Called when the parent, or the place among the siblings, has changed.</summary>
    private protected virtual void OnTreeChanged(Transform? formerParent) { }

    private void Refresh()
    {
        if (!_isOutdated)
        {
            return;
        }

        var scale = IsAtFullSize ? _localScale.WithoutZeros() : _localScale;
        var local = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        local.Translation = _localPosition;
        if (_parent is null)
        {
            _localToWorld = local;
            _rotation = _localRotation;
        }
        else
        {
            _localToWorld = local * _parent.LocalToWorld;
            _rotation = _parent._rotation * _localRotation;
        }

        _isOutdated = false;
    }
}

/// <summary>Whose axes a position, movement or rotation refers to: the world's or the object's own.</summary>
public enum Space
{
    World = 0,
    Self = 1,
}
