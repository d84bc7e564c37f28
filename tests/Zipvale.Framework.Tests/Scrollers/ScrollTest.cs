/*
 * Sets up a scene for tests that drag and tap a row of items. MakeScroller builds the item list,
 * the scroller and a touch area over it, and must run before Scroller, Area or AtCenter is read.
 * Drag then plays a finger through the simulated frames, and the scroller reports back through
 * OnNotify, which writes to the Recorded list. A test compares that list, or the item given by
 * AtCenter, with what it expects.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Touch;

namespace Zipvale.Framework.Tests.Scrollers;

/// <summary>
/// A test with a row of boxes, 100 wide with gaps of 50. The row reaches from x = 140 to x = 1140, at y = 300.
/// </summary>
public abstract class ScrollTest : TouchTest, IObserver
{
    protected const float Middle = 640;

    protected ScrollTest()
    {
        // Init comes before the first use of Instance. The log is emptied last, so that messages
        // from the set-up do not count in a test that examines it.
        CameraManager.Init();
        CameraManager.Instance.RegisterCamera("GUICamera", Camera, applyAspect: false);
        Logged.Clear();
    }

    protected ScrollItemController Scroller { get; private set; } = null!;

    protected ScrollTouchController Area { get; private set; } = null!;

    /// <summary>The item nearest to the centre, and its distance from there.</summary>
    protected (string Item, float Distance) AtCenter
    {
        get
        {
            var containers = Scroller.ItemContainers.Where(static container => container.IsActive);
            // Needs at least one active container: with none, MinBy gives null and the next lines
            // throw. Of two items equally far away, the first in the list wins.
            var nearest = containers.MinBy(static container => MathF.Abs(container.Transform.Position.X - Middle))!;
            return (
                nearest.GetComponent<ItemContainer>()!.ItemID,
                MathF.Round(nearest.Transform.Position.X - Middle, 2)
            );
        }
    }

    protected void MakeScroller(int items, Action<ScrollItemController>? author = null)
    {
        var list = MakeList(items);
        var holder = new SceneObject("Scroller");
        holder.Transform.Position = new Vector3(Middle, 300, 0);
        Scroller = holder.AddComponent<ScrollItemController>(scroller =>
        {
            scroller.InitialScrollData = list;
            scroller._beginClippingPoint = Point(140);
            scroller._endClippingPoint = Point(1140);
            scroller._firstItemAtBegin = false;
            scroller._snapItems = true;
            // Runs after the defaults above, so a test can override any of them.
            author?.Invoke(scroller);
        });
        Scroller.RegisterObserver(this);
        var area = new SceneObject("Area");
        area.Transform.Position = new Vector3(Middle, 300, -10);
        // The box covers x from 0 to 1280 and y from 200 to 400, so a finger put down outside that
        // band does not meet it.
        area.AddComponent<BoxCollider>(static box => box.Size = new Vector3(1280, 200, 0));
        Area = area.AddComponent<ScrollTouchController>(area => area.ScrollItemController = Scroller);
        Frame(0.02f);
    }

    protected static ScrollData MakeList(int items)
    {
        var list = new SceneObject("List").AddComponent<ScrollData>();
        for (var i = 0; i < items; i++)
        {
            // The object's name is padded and the ID is not: the item at index 7 is named "0007"
            // and has the ID "7".
            var item = new SceneObject($"{i:0000}", list.Transform).AddComponent<ScrollDataItem>(item =>
                item._itemID = $"{i}"
            );
            item.ToBeDisplayed = new SceneObject("Picture", item.Transform);
            item.ToBeDisplayed.AddComponent<BoxCollider>(static box => box.Size = new Vector3(100, 100, 0));
        }

        return list;
    }

    protected static void Drag(float from, float to, int frames = 10, float rest = 0.5f, float y = 300)
    {
        FingerDown(from, y);
        Frame(0.02f);
        // Starts at 1, so the first move already leaves the starting point and the last lands
        // exactly on the target. From 640 to 490 in 10 frames, the finger goes to 625, 610 and so
        // on down to 490.
        for (var i = 1; i <= frames; i++)
        {
            FingerMove(from + (to - from) * i / frames, y);
            Frame(0.02f);
        }

        // Holds the finger still before it lifts. With a rest of 0 the release follows the last
        // move directly, as in a flick.
        if (rest > 0)
        {
            Frame(rest);
        }

        FingerUp(to, y);
        Frame(0.02f);
    }

    void IObserver.OnNotify(ISubject subject, object? args)
    {
        // States are kept by name, and a container only if its touch is a tap; other notifications
        // are dropped.
        if (args is ScrollItemNotifyState state)
        {
            Recorded.Add(state.ToString());
        }
        else if (args is ItemContainer { TouchSubState: ItemContainerTouchSubStates.TouchTap } container)
        {
            Recorded.Add("tapped " + container.ItemID);
        }
    }

    protected static Transform Point(float x, float y = 300)
    {
        var point = new SceneObject("Point").Transform;
        point.Position = new Vector3(x, y, 0);
        return point;
    }
}
