using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>What the benchmark loads and draws: models in rows on both sides, the nearest in front.</summary>
internal sealed class BenchmarkProps : AssetGroup
{
    public const string Village = "Prefabs/Props/BenchmarkVillage";
    public const string Wood = "Prefabs/Props/BenchmarkWood";

    private const int Copies = 3;
    private const int RowLength = 5;

    public override void Register()
    {
        Add(Village, -1, "House1", "House2", "Fence", "LampPost");
        Add(Wood, 1, "TreeGreen1", "Pine1", "BushMint", "Grass1");
    }

    private static void Add(string path, float side, params string[] names)
    {
        string[] models = [.. names.Select(static name => "Models/Scenery/" + name)];
        Resources.Register(path, () => new Rows(side, models).Make(), models);
    }

    private sealed class Rows(float side, string[] models) : Template
    {
        public override void Build(SceneObject root)
        {
            for (var i = 0; i < Copies * models.Length; i++)
            {
                var template = Resources.Load<SceneObject>(models[i % models.Length]);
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
}
