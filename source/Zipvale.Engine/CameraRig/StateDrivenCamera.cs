namespace Zipvale.Engine;

/// <summary>
/// Chooses a virtual camera by an animator's state: the one below this object that has the state's name. A state
/// without a camera of its own leaves the choice as it is.
/// </summary>
public sealed class StateDrivenCamera : Component
{
    private VirtualCamera? _chosen;
    private int _chosenState;

    public Animator? Animator { get; set; }

    /// <summary>The blends between certain cameras. The first that fits is taken.</summary>
    public List<CameraBlend> Blends { get; set; } = [];

    /// <summary>The blend between cameras that <see cref="Blends"/> does not name.</summary>
    public CameraBlend DefaultBlend { get; set; } = new("", "", Ease.InOutSine, 1);

    /// <summary>The virtual camera of the animator's state; null until a state has had one.</summary>
    public VirtualCamera? Chosen
    {
        get
        {
            if (Animator != null && Animator.LayerCount > 0)
            {
                var next = Animator.GetNextState().ShortNameHash;
                Choose(next != 0 ? next : Animator.GetCurrentState().ShortNameHash);
            }

            return _chosen.OrNull();
        }
    }

    public CameraBlend BlendBetween(VirtualCamera from, VirtualCamera to)
    {
        foreach (var blend in Blends)
        {
            if (blend.Fits(from, to))
            {
                return blend;
            }
        }

        return DefaultBlend;
    }

    private void Choose(int state)
    {
        if (state == _chosenState && _chosen != null)
        {
            return;
        }

        _chosenState = state;
        using var cameras = TemporaryList<VirtualCamera>.Rent();
        SceneObject.GetComponentsInChildren(cameras.Items, includeInactive: true);
        foreach (var camera in cameras.Items)
        {
            if (Animator.HashOf(camera.Name) == state)
            {
                _chosen = camera;
                return;
            }
        }
    }
}
