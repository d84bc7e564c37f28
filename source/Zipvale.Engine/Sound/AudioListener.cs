namespace Zipvale.Engine;

/// <summary>
/// The position from which 3D sounds are heard. The latest active one is used. Without one, they are heard at full
/// volume wherever they are.
/// </summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> s_active = [];

    public static AudioListener? Current => s_active.Count > 0 ? s_active[^1] : null;

    protected override void OnActivated() => s_active.Add(this);

    protected override void OnDeactivated() => s_active.Remove(this);
}
