using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Resets the render queue of materials while a view covers their screen: with a raised
/// queue they would show through it.
/// </summary>
internal sealed class CoveredMaterials
{
    private const int SolidQueue = 2000;
    private const int SeeThroughQueue = 3000;

    private readonly Dictionary<Material, int> _queuesBefore = [];

    public void Cover(IEnumerable<Material> materials)
    {
        foreach (var material in materials)
        {
            if (material != null)
            {
                _queuesBefore[material] = material.Queue;
                material.Queue = material.Queue < SeeThroughQueue ? SolidQueue : SeeThroughQueue;
            }
        }
    }

    public void Uncover()
    {
        foreach (var (material, queue) in _queuesBefore)
        {
            material.OrNull()?.Queue = queue;
        }

        _queuesBefore.Clear();
    }
}
