/*
 * Registers two groups of models under fixed paths and builds each on demand as a grid on one side
 * of the view. Register passes the side and the number of copies to Add, which ties the path to a
 * Rows template. Rows copies the models in turn, places them and finally marks the whole as a prop
 * group.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>What the benchmark loads and draws: rows of models on both sides of the view, the nearest first.</summary>
internal sealed class BenchmarkProps : AssetGroup
{
    public const string Village = "Prefabs/Props/BenchmarkVillage";
    public const string Wood = "Prefabs/Props/BenchmarkWood";

    public override void Register()
    {
        Add(Village, side: -1, copies: 3, "Trains/Voren", "Scenery/House1", "Scenery/House2", "Scenery/LampPost");
        Add(Wood, side: 1, copies: 32, "Scenery/TreeGreen1", "Scenery/Pine1", "Scenery/BushMint", "Scenery/Grass1");
    }

    private static void Add(string path, float side, int copies, params string[] names)
    {
        string[] models = [.. names.Select(static name => "Models/" + name)];
        // Rows is created only when the factory runs, so registering builds no objects.
        Resources.Register(path, () => new Rows(side, copies, models).Make(), models);
    }

    private sealed class Rows(float side, int copies, string[] models) : Template
    {
        public override void Build(SceneObject root)
        {
            var count = copies * models.Length;
            // Both divisions drop the remainder. The village's 12 models give 3 / 2 + 1 = 2 per
            // row, the wood's 128 give 11 / 2 + 1 = 6.
            var rowLength = (int)MathF.Sqrt(count) / 2 + 1;
            for (var i = 0; i < count; i++)
            {
                var template = Resources.Load<SceneObject>(models[i % models.Length]);
                if (template != null)
                {
                    var copy = SceneObject.Copy(template, root.Transform);
                    // Rows start 2 from the middle and grow outwards and away in steps of 3. In
                    // the wood, i = 7 lands at x = 5, z = 3. A model that fails to load leaves its
                    // place empty.
                    copy.Transform.LocalPosition = new Vector3(side * (2 + i % rowLength * 3), 0, i / rowLength * 3);
                }
            }

            root.AddComponent<PropGroup>(static group => group._propTier = PropGroupController.ePropTier.Required)
                .UpdatePropList();
        }
    }
}
