using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>Models in rows, the nearest in front.</summary>
internal abstract class BenchmarkProps(float side, int copies, params string[] models) : Template
{
    private const int RowLength = 5;

    public override void Build(SceneObject root)
    {
        for (var i = 0; i < copies * models.Length; i++)
        {
            var template = Resources.Load<SceneObject>("Models/Scenery/" + models[i % models.Length]);
            if (template != null)
            {
                var copy = SceneObject.Copy(template, root.Transform);
                copy.Transform.LocalPosition = new Vector3(side * (2 + i % RowLength * 5), 0, i / RowLength * 6);
            }
        }

        root.AddComponent<PropGroup>(static group => group._propTier = PropGroupController.ePropTier.Required)
            .UpdatePropList();
    }
}

[Resource(Path)]
internal sealed class BenchmarkVillage()
    : BenchmarkProps(-1, 2, "House1", "House2", "House3", "Fence", "LampPost", "FlowersRed")
{
    public const string Path = "Prefabs/Props/BenchmarkVillage";
}

[Resource(Path)]
internal sealed class BenchmarkWood()
    : BenchmarkProps(1, 2, "TreeGreen1", "TreeGreen2", "TreeMint1", "Pine1", "BushMint", "Grass1")
{
    public const string Path = "Prefabs/Props/BenchmarkWood";
}
