namespace Zipvale.Engine;

/// <summary>
/// Moves the camera on its object to the virtual camera that a <see cref="StateDrivenCamera"/> chooses, after
/// everything that is filmed has moved. If the choice changes during a blend, the next blend starts from the current
/// view.
/// </summary>
[Requires(typeof(Camera))]
public sealed class CameraBrain : Component
{
    private static readonly List<CameraBrain> s_active = [];

    /// <summary>The current camera, and after it those that are blending in.</summary>
    private readonly List<Shot> _shots = [];

    public StateDrivenCamera? Source { get; set; }

    /// <summary>The virtual camera that is shown or being blended to.</summary>
    public VirtualCamera? Live => _shots.Count > 0 ? _shots[^1].Camera.OrNull() : null;

    public bool IsBlending => _shots.Count > 1;

    internal static void RunFrame()
    {
        foreach (var brain in s_active)
        {
            brain.Step();
        }
    }

    protected override void OnActivated() => s_active.Add(this);

    protected override void OnDeactivated()
    {
        s_active.Remove(this);
        _shots.Clear();
    }

    private void Step()
    {
        _shots.RemoveAll(static shot => shot.Camera == null);
        foreach (var shot in _shots)
        {
            shot.Elapsed += Time.DeltaTime;
        }

        if (Source != null && Source.Chosen is { } chosen && chosen != Live)
        {
            var blend = Live is { } live ? Source.BlendBetween(live, chosen) : default;
            _shots.Add(new Shot(chosen, blend));
        }

        var arrived = _shots.FindLastIndex(static shot => shot.Elapsed >= shot.Blend.Seconds);
        if (arrived > 0)
        {
            _shots.RemoveRange(0, arrived);
        }

        if (_shots.Count > 0)
        {
            Show(Mix());
        }
    }

    private CameraView Mix()
    {
        var aspect = GetComponent<Camera>()!.Aspect;
        var view = _shots[0].Camera.See(aspect);
        for (var i = 1; i < _shots.Count; i++)
        {
            var shot = _shots[i];
            var ratio = Easing.Evaluate(shot.Blend.Style, shot.Elapsed / shot.Blend.Seconds);
            view = view.Blend(shot.Camera.See(aspect), ratio, ref shot.Swing);
        }

        return view;
    }

    private void Show(in CameraView view)
    {
        Transform.SetPositionAndRotation(view.Position, view.Rotation);
        GetComponent<Camera>()!.FieldOfView = view.FieldOfView;
    }

    private sealed class Shot(VirtualCamera camera, CameraBlend blend)
    {
        public float Swing;

        public VirtualCamera Camera { get; } = camera;

        public CameraBlend Blend { get; } = blend;

        public float Elapsed { get; set; }
    }
}
