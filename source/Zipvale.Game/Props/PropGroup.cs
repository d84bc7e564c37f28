using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The root of a template of track props that are loaded and unloaded together.</summary>
public sealed class PropGroup : Component
{
    internal PropGroupController.ePropTier _propTier;
    internal List<SceneObject> _props = [];

    public PropGroupController.ePropTier PropTier => _propTier;
    public IReadOnlyList<SceneObject> Props => _props;

    public void UpdatePropList()
    {
        _props.Clear();
        foreach (var child in Transform)
        {
            _props.Add(child.SceneObject);
        }
    }
}
