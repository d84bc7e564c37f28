using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Scrollers;

public class ScrollDataTests : WorldTest
{
    [Fact]
    public void ItemsAreSortedMoveAndAreFoundByTheirId()
    {
        var list = new SceneObject("List").AddComponent<ScrollData>();
        foreach (var name in new[] { "b", "a", "c" })
        {
            new SceneObject(name, list.Transform).AddComponent<ScrollDataItem>(item => item._itemID = name);
        }

        list.Initialization(forceInitialized: true);
        Assert.Equal("abc", Order());
        Assert.Equal((1, -1), (list.GetIndex("b"), list.GetIndex("d")));

        var (a, b, c) = (list.ComponentList[0], list.ComponentList[1], list.ComponentList[2]);
        list.InsertBefore(c, a);
        Assert.Equal("cab", Order());
        list.InsertBefore(c, null);
        Assert.Equal("abc", Order());
        list.InsertAfter(a, b);
        Assert.Equal("bac", Order());
        list.InsertAfter(c, null);
        Assert.Equal("cba", Order());

        string Order() => string.Concat(list.ComponentList.Select(static item => item.ItemID));
    }
}
