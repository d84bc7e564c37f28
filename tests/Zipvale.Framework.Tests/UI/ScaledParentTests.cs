using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Touch;

namespace Zipvale.Framework.Tests.UI;

/// <summary>Components that measure their parts must place them in the same way whatever the scale of their parent.</summary>
public sealed class ScaledParentTests : TouchTest
{
    public ScaledParentTests()
    {
        CameraManager.Init();
        CameraManager.Instance.RegisterCamera("GUICamera", Camera, applyAspect: false);
    }

    /// <summary>From a scale below a half, the parent grows to its full size.</summary>
    public static MatrixTheoryData<string, float> Cases =>
        new(["row", "gliding row", "text", "slider", "switch", "window", "box"], [0, 0.1f, 0.7f]);

    [Theory]
    [MemberData(nameof(Cases))]
    [InlineData("panel", 0)]
    [InlineData("dropped item", 0)]
    public void PartsHaveTheSamePlacesBelowAParentOfAnyScale(string kind, float scale) =>
        Assert.Equal(Make(kind, 1), Make(kind, scale));

    [Fact]
    public void ACopiedBoxFitsItsContentBelowASmallerParent()
    {
        var thing = new SceneObject("Thing").Transform;
        Add(thing, "box");
        Frame();
        var parent = new SceneObject("Parent").Transform;
        parent.LocalScale = new Vector3(0.5f);
        var copy = SceneObject.Copy(thing.SceneObject, parent).GetComponent<ScalableBox>()!;
        copy.UpdateBoxSize(90);

        // Two caps of 10 leave 88 of 108 for repetitions of 10.
        Assert.Equal(9, copy.MiddlePiece!.Transform.LocalScale.X, 0.001f);
    }

    /// <summary>Returns the places and sizes of all parts.</summary>
    private List<string> Make(string kind, float scale)
    {
        var parent = new SceneObject("Parent").Transform;
        (parent.Position, parent.LocalScale) = (new Vector3(640, 300, 0), new Vector3(scale));
        Add(new SceneObject("Thing", parent).Transform, kind);
        if (scale < 0.5f)
        {
            var grow = DataAsset.Create<ScaleTransitionAsset>(static grow => grow._duration = 0.4f);
            grow.Subject = parent;
            grow.StartTransition();
        }

        Frames(30);
        var parts = new List<string>();
        foreach (var part in parent.SceneObject.GetComponentsInChildren<Transform>().Skip(1))
        {
            var box = part.GetComponent<BoxCollider>().OrNull();
            parts.Add(
                $"{part.Name} {Round(part.LocalPosition)} {Round(part.LocalScale)} {Round(box?.Size ?? default)}"
            );
        }

        EngineObject.DestroyNow(parent.SceneObject);
        return parts;
    }

    private void Add(Transform thing, string kind)
    {
        switch (kind)
        {
            case "text":
                var word = new SceneObject("Word").AddComponent<TextMesh>(static mesh =>
                    (mesh.CharacterSize, mesh.Anchor) = (40, TextAnchor.MiddleLeft)
                );
                var bounds = thing.AddComponent<BoxCollider>(static box => box.Size = new Vector3(240, 1, 0));
                thing.AddComponent<TextArea>(area =>
                {
                    (area.DefaultText, area.TextBounds) = ("words that need more than one line", bounds);
                    area.NormalTextTemplate = area.BoldTextTemplate = word.SceneObject;
                    area.ShouldAlignCenter = true;
                });
                break;
            case "slider":
                var group = Part(thing, 5);
                thing.AddComponent<UISlider>(slider =>
                    (slider.MinBound, slider.MaxBound, slider.Slider) = (
                        Part(group, -40),
                        Part(group, 40),
                        Part(group, 9)
                    )
                );
                break;
            case "switch":
                thing.AddComponent<TUIToggleSwitch>(toggle =>
                {
                    (toggle._offPositionAnchor, toggle._onPositionAnchor) = (Rect(-20), Rect(20));
                    toggle._stateIndicator = Rect(0);
                });
                break;
            case "window":
                var content = Part(thing, 0);
                content.AddComponent<BoxCollider>(static box => box.Size = new Vector3(100, 1000, 0));
                thing.AddComponent<BoxCollider>(static box =>
                    (box.Size, box.Center) = (new Vector3(100, 100, 0), new Vector3(0, 30, 0))
                );
                thing.AddComponent<ScrollableView>(view => view.ScrollingObject = content.SceneObject);
                break;
            case "panel":
                thing.LocalPosition = new Vector3(50, 0, 0);
                thing.AddComponent<UIPanel>(static panel =>
                    (panel.IsLocal, panel.ShouldHideOnStart, panel.HiddenPositionDiff) = (
                        false,
                        true,
                        new Vector3(0, 9, 0)
                    )
                );
                break;
            case "box":
                thing.AddComponent<ScalableBox>(box =>
                {
                    (box.LeftPiece, box.MiddlePiece, box.RightPiece) = (Piece(), Piece(), Piece());
                    (box.ExpendAnchor, box.DefaultSize) = (Part(box.MiddlePiece.Transform, 20), 100);
                });
                break;
            case "dropped item":
                var toy = new SceneObject("Toy").Transform;
                toy.AddComponent<BoxCollider>(static box => box.Size = new Vector3(80, 60, 0));
                thing.AddComponent<DroppedItem>().InitializeLoadedItem(toy.SceneObject, "Toy");
                break;
            case "row":
                AddRow(thing);
                break;
            case "gliding row":
                AddRow(thing).ScrollTo(600, 4, true, false);
                break;
        }

        RectTransform Rect(float x)
        {
            var rect = new SceneObject("Rect", thing, typeof(RectTransform)).Transform;
            rect.LocalPosition = new Vector3(x, 0, 0);
            return (RectTransform)rect;
        }

        SceneObject Piece()
        {
            var piece = Part(thing, 0);
            Picture(piece, 20);
            return piece.SceneObject;
        }
    }

    private static ScrollItemController AddRow(Transform thing)
    {
        var list = Part(thing, 0).AddComponent<ScrollData>();
        for (var i = 0; i < 12; i++)
        {
            var item = Part(list.Transform, 0).AddComponent<ScrollDataItem>();
            (item.ItemID, item.ToBeDisplayed) = ($"{i}", Part(item.Transform, 0).SceneObject);
            Picture(item.ToBeDisplayed.Transform, 100);
        }

        return thing.AddComponent<ScrollItemController>(row =>
        {
            (row.InitialScrollData, row._fixedPadding, row._snapItems) = (list, 10, true);
            (row._beginClippingPoint, row._endClippingPoint) = (Part(thing, -300), Part(thing, 300));
        });
    }

    private static Transform Part(Transform parent, float x)
    {
        var part = new SceneObject("Part", parent).Transform;
        part.LocalPosition = new Vector3(x, 0, 0);
        return part;
    }

    private static void Picture(Transform part, float width)
    {
        part.AddComponent<MeshFilter>().SharedMesh = new Mesh
        {
            Vertices = [new(0, 0, 0), new(width, 0, 0), new(0, 9, 0)],
            Triangles = [0, 1, 2],
        };
        part.AddComponent<MeshRenderer>().SharedMaterial = new Material("Zipvale/SpriteBlendColor");
    }

    private static Vector3 Round(Vector3 vector) =>
        new(MathF.Round(vector.X, 1) + 0f, MathF.Round(vector.Y, 1) + 0f, MathF.Round(vector.Z, 1) + 0f);
}
