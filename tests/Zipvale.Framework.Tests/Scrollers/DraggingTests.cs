using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Scrollers;

public sealed class DraggingTests : ScrollTest
{
    private DraggableItemContainerManager? _manager;
    private DraggableScrollItemController _row = null!;

    public DraggingTests() => CameraManager.Instance.MainCamera = Camera;

    private List<SceneObject> Dragged => _manager!.CurrentDraggableItemContainers;

    [Theory]
    [InlineData(29, false)]
    [InlineData(31, true)]
    [InlineData(-31, true)]
    public void AnItemLeavesItsRowBeyondTheTolerance(float across, bool leaves)
    {
        var (container, place) = MakeRow();
        Down(place.X, place.Y);
        Move(place.X, place.Y + across);
        Assert.Equal(leaves, container.IsDragging);
        Assert.Equal(leaves, _manager!.IsManaged(container.SceneObject));
        Assert.Equal(place, _row.ItemContainers[1].Transform.Position);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADroppedOrCancelledItemGoesAndItsCopyCanBePulledOutAgain(bool isCancelled)
    {
        var (_, place) = MakeRow();
        for (var i = 0; i < 2; i++)
        {
            var container = _row.ItemContainers[1];
            Down(place.X, place.Y);
            Move(place.X, 400);
            Move(700, 500);
            Assert.Equal(0, Vector3.Distance(new Vector3(700, 500, -0.01f), container.Transform.Position), 0.001f);
            if (isCancelled)
            {
                FingerCancel(700, 500);
                Frame();
            }
            else
            {
                Up(700, 500);
            }

            Assert.True(container.IsDestroyed);
            Assert.Empty(Dragged);
            Assert.False(_row.IsItemContainerDragged);
            Assert.Same(
                _row.ItemContainers[1].Transform,
                _row.ScrollData!.ComponentList[1].ToBeDisplayed!.Transform.Parent
            );
        }

        Assert.Equal(isCancelled ? 0 : 2, Logged.Count(static line => line.EndsWith("OnItemTouchDrop: 1")));
    }

    [Theory]
    [InlineData("OnItemDraggedOut")]
    [InlineData("ItemCloned")]
    [InlineData("ContainerCloned")]
    public void AHandlerMayCancelADragThatBegins(string when)
    {
        var (container, place) = MakeRow();
        container.OnItemDraggedOut += _ => CancelIf("OnItemDraggedOut");
        container.ContainerCloned += _ => CancelIf("ContainerCloned");
        _manager!.ItemCloned += _ => CancelIf("ItemCloned");
        Down(place.X, place.Y);
        Move(place.X, 400);
        Move(place.X, 500);
        Up(place.X, 500);

        Assert.Empty(Dragged);
        Assert.Equal(3, _row.Transform.ChildCount);
        Assert.Equal(place, _row.ItemContainers[1].Transform.Position);

        void CancelIf(string now)
        {
            if (now == when)
            {
                container.CancelDragging();
            }
        }
    }

    [Fact]
    public void WithoutAManagerNothingLeavesTheRow()
    {
        var (container, place) = MakeRow(hasManager: false);
        Down(place.X, place.Y);
        Move(place.X, 500);
        Up(place.X, 500);
        Assert.Equal(place, container.Transform.Position);
    }

    [Theory]
    [InlineData(700, 300, 2, 3, 0)]
    [InlineData(420, 300, 0.5f, 0.2f, 0)]
    [InlineData(400, 400, 1, 1, 90)]
    [InlineData(300, 300, 1, 1, 180)]
    public void ASecondFingerPinchesAndTurns(float x, float y, float scale, float unclamped, float turn)
    {
        var toy = MakeToy(400);
        Down(400, 300);
        Down(500, 300, finger: 1);
        Move(x, y, finger: 1);
        Assert.Equal(scale, toy.Transform.LocalScale.X, 0.001f);
        Assert.Equal(unclamped, toy.UnclampedScaleRatio, 0.001f);
        Assert.Equal(0, Rotations.AngleBetween(Rotations.FromEuler(0, 0, turn), toy.Transform.Rotation), 0.2f);
        Up(x, y, finger: 1);
        Move(450, 350);
        Assert.False(toy.IsUsingTwoFingers);
        Assert.Equal(0, Vector3.Distance(new Vector3(450, 350, 0), toy.Transform.Position), 0.01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AToyStaysUnderTheFingersOfAnyCamera(bool isPerspective)
    {
        (Camera.IsOrthographic, Camera.Near) = (!isPerspective, 1);
        var toy = MakeToy(400);
        toy.Transform.Position = Camera.ScreenToWorld(new Vector3(400, 300, 500));
        Down(405, 300);
        foreach (var x in new[] { 405, 465 })
        {
            Move(x, 300);
            Assert.Equal(x - 5, Camera.WorldToScreen(toy.Transform.Position).X, 0.1f);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1f)]
    public void AToyThatHasGrownToHalfItsSizeIsPinchedFromThere(float from)
    {
        var toy = Box("Toy", 400, 300);
        toy.Transform.LocalScale = new Vector3(from);
        var pinch = toy.AddComponent<TransformableController>();
        toy.Transform.LocalScale = new Vector3(0.5f);
        pinch.SetTransformableScale(1.5f);
        Assert.Equal(0.75f, toy.Transform.LocalScale.X);
    }

    [Fact]
    public void ACopyOfAnEnlargedToyGoesOnFromItsSize()
    {
        var toy = MakeToy(400);
        toy.SetTransformableScale(1.5f);
        var copy = SceneObject.Copy(toy);
        Assert.Equal(toy.StartingLocalScale, copy.StartingLocalScale);
        copy.SetTransformableScale();
        Assert.Equal(1.5f, copy.Transform.LocalScale.X);
    }

    [Fact]
    public void AToyBelowAHiddenObjectLeavesPinchingToOthers()
    {
        var parent = new SceneObject("Page");
        var hidden = Box("Hidden", 900, 300).AddComponent<TransformableController>();
        hidden.Transform.SetParent(parent.Transform);
        hidden.CreateFingerController();
        parent.SetActive(false);
        var toy = MakeToy(400);
        Down(400, 300);
        Down(500, 300, finger: 1);
        Assert.True(toy.IsUsingTwoFingers);
    }

    [Theory]
    [InlineData("cancelled")]
    [InlineData("crossed")]
    [InlineData("destroyed")]
    public void HoweverAGripEndsNothingStaysHeld(string how)
    {
        var (toy, other) = (MakeToy(400), MakeToy(900));
        Down(400, 300);
        Down(900, 300, finger: 1);
        MakeToy(100);
        Assert.Null(other.FirstFinger);
        Down(400, 300, finger: 2);
        Move(300, 300, finger: 2);
        Move(500, 300, finger: 2);
        Assert.True(float.IsFinite(toy.Transform.LocalScale.X));
        if (how == "destroyed")
        {
            EngineObject.Destroy(toy.SceneObject);
        }

        foreach (var finger in (int[])[0, 2, 1])
        {
            if (how == "cancelled")
            {
                FingerCancel(400, 300, finger);
            }
            else
            {
                Up(400, 300, finger);
            }
        }

        Frames(2);
        Down(900, 300);
        Move(800, 200);
        Assert.Equal(800, other.Transform.Position.X, 0.01f);
        Assert.False(other.IsUsingTwoFingers);
        Assert.Empty(Logged);
    }

    [Fact]
    public void ADroppedItemTakesItsLooksColliderOrGoes()
    {
        var assets = ScrollItemAssetManager.Instance;
        assets.UseDefaultLoadDropItem = false;
        assets.OnLoadedDropItem += static (string id, ref SceneObject? item) => item = id == "Box" ? Box(id, 0) : null;
        var (found, lost) = (
            new SceneObject("Found").AddComponent<DroppedItem>(),
            new SceneObject("Lost").AddComponent<DroppedItem>()
        );
        Assert.True(found.LoadDropItem("Box"));
        Assert.False(lost.LoadDropItem("Nothing"));
        Frames(2);
        Down(20, 20);
        Move(220, 120);
        Assert.Equal(200, found.Transform.Position.X, 0.01f);
        Assert.True(lost.IsDestroyed);
    }

    private static TransformableController MakeToy(float x)
    {
        var toy = Box("Toy", x, 300).AddComponent<TransformableController>();
        Frames(2);
        return toy;
    }

    private (DraggableItemContainer Container, Vector3 Place) MakeRow(bool hasManager = true)
    {
        var list = new SceneObject("List").AddComponent<ScrollData>();
        for (var i = 0; i < 3; i++)
        {
            var item = new SceneObject($"{i}", list.Transform).AddComponent<DraggableScrollDataItem>(item =>
                item._itemID = $"{i}"
            );
            item.ToBeDisplayed = Box("Picture", 0, 0);
            item.ToBeDisplayed.Transform.SetParent(item.Transform);
        }

        var holder = Point(Middle);
        _manager = hasManager ? holder.AddComponent<DraggableItemContainerManager>() : null;
        _row = holder.AddComponent<DraggableScrollItemController>(row =>
        {
            (row.InitialScrollData, row.ItemContainersManager, row.LayerMask) = (list, _manager, "Default");
            (row.BeginClippingPoint, row.EndClippingPoint) = (Point(140), Point(1140));
        });
        holder.AddComponent<DraggableScrollItemControllerModuleExample>(example => example.SubjectsList = [_row]);
        Frames(2);
        return (
            _row.ItemContainers[1].GetComponent<DraggableItemContainer>()!,
            _row.ItemContainers[1].Transform.Position
        );
    }
}
