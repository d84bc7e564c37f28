using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A camera position with the buttons that belong to it.</summary>
internal abstract class Act : Component
{
    internal Camera _eye = null!;
    internal Transform _screen = null!;

    /// <summary>Receives the touches that no button handles.</summary>
    internal TouchHandlerBehaviour _window = null!;

    public virtual void Enter()
    {
        SceneObject.SetActive(true);
        _screen.SceneObject.SetActive(true);
    }

    public virtual void Leave()
    {
        SceneObject.SetActive(false);
        _screen.SceneObject.SetActive(false);
    }
}
