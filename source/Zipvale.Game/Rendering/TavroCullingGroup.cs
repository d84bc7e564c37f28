using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Culls an object beside the track: disables its renderers while no player's camera sees it.</summary>
public sealed class TavroCullingGroup : Component
{
    /// <summary>Bounds of the object; disabled once they have been read.</summary>
    internal List<SphereCollider> _sphereColliders = [];
    internal List<Renderer> _renderers = [];

    /// <summary>The renderer that <see cref="Remove"/> removes from the list.</summary>
    internal Renderer? _removal;

    private readonly List<BoundingSphere> _boundingSpheres = [];
    private VisibilityGroup? _player1Group;
    private VisibilityGroup? _player2Group;
    private bool _group1Visible = true;
    private bool _group2Visible = true;

    protected override void Start()
    {
        base.Start();
        if (RaceUtilities.Instance.OrNull() is not { } track)
        {
            return;
        }

        var (left, right) = (track.LeftCameraStateMachineController, track.RightCameraStateMachineController);
        if (left != null && right != null)
        {
            // Both cameras, even for one player: the lane is chosen at random only after the track was initialised.
            Watch(left.PlayerCamera, right.PlayerCamera);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _player1Group?.Dispose();
        _player2Group?.Dispose();
        _player1Group = _player2Group = null;
    }

    public void Show() => SetEnabled(true);

    public void Hide() => SetEnabled(false);

    public void SetEnabled(bool status)
    {
        foreach (var renderer in _renderers)
        {
            if (renderer != null)
            {
                renderer.IsEnabled = status;
            }
        }
    }

    /// <summary>For authoring: collects all child renderers, and adds a first sphere.</summary>
    public void Reset()
    {
        Populate();
        AddCollider();
    }

    public void Populate()
    {
        _renderers.Clear();
        SceneObject.GetComponentsInChildren(_renderers, includeInactive: true);
    }

    public void AddCollider() => _sphereColliders.Add(SceneObject.AddComponent<SphereCollider>());

    public void Remove()
    {
        if (!_renderers.Remove(_removal!))
        {
            Log.Info("NOT IN LIST", this);
        }
    }

    private void Watch(Camera playerOne, Camera playerTwo)
    {
        foreach (var collider in _sphereColliders)
        {
            _boundingSpheres.Add(new BoundingSphere(collider.Center + Transform.Position, collider.Radius));
            collider.IsEnabled = false;
        }

        _group1Visible = SetupGroup(out _player1Group, playerOne, PlayerOneChanged);
        _group2Visible = SetupGroup(out _player2Group, playerTwo, PlayerTwoChanged);
        ShowIfSeen();
    }

    /// <summary>Returns whether the camera sees any of the spheres now.</summary>
    private bool SetupGroup(out VisibilityGroup? group, Camera camera, Action<VisibilityEvent> callback)
    {
        group = new VisibilityGroup(camera, _boundingSpheres, callback);
        return group.IsAnyVisible;
    }

    // One sphere may leave the view while another is still in it, so the whole group is checked.
    private void PlayerOneChanged(VisibilityEvent change)
    {
        _group1Visible = _player1Group!.IsAnyVisible;
        ShowIfSeen();
    }

    private void PlayerTwoChanged(VisibilityEvent change)
    {
        _group2Visible = _player2Group!.IsAnyVisible;
        ShowIfSeen();
    }

    private void ShowIfSeen() => SetEnabled(_group1Visible || _group2Visible);
}
