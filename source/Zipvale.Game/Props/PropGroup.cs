using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Things beside a track that come and go together: the root of their template.</summary>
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
