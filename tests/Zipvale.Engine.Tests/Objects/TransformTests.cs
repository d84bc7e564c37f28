using System.Numerics;

namespace Zipvale.Engine.Tests.Objects;

public class TransformTests : WorldTest
{
    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.03f, $"expected {expected}, got {actual}");

    [Theory]
    [InlineData(30, 40, 50)]
    [InlineData(0, 190, 0)]
    [InlineData(350, 10, 0)]
    [InlineData(90, 20, 0)]
    public void AnglesAreReadBackWithinAFullTurn(float x, float y, float z)
    {
        var transform = new SceneObject("a").Transform;
        transform.EulerAngles = new(x, y, z);
        Near(new(x, y, z), transform.EulerAngles);
    }

    [Fact]
    public void AxesAreLeftHanded()
    {
        var transform = new SceneObject("a").Transform;
        transform.EulerAngles = new(0, 90, 0);
        Near(Vector3.UnitX, transform.Forward);
        transform.EulerAngles = new(0, 0, 90);
        Near(Vector3.UnitY, transform.Right);
        transform.LookAt(new(0, 0, -5));
        Near(-Vector3.UnitX, transform.Right);
    }

    [Fact]
    public void AParentCarriesItsChildren()
    {
        var parent = new SceneObject("parent").Transform;
        var child = new SceneObject("child").Transform;
        child.Position = new(1, 0, 0);
        child.SetParent(parent);
        Near(new(1, 0, 0), child.Position);

        parent.Position = new(0, 5, 0);
        parent.EulerAngles = new(0, 90, 0);
        parent.LocalScale = new(2, 2, 2);
        Near(new(0, 5, -2), child.Position);
        Near(new(2, 2, 2), child.WorldScale);
        Near(new(1, 0, 0), child.LocalPosition);
        Near(new(3, 4, 5), child.PointToLocal(child.PointToWorld(new(3, 4, 5))));

        child.SetParent(null);
        Near(new(0, 5, -2), child.Position);
        Near(new(2, 2, 2), child.LocalScale);

        child.SetParent(parent, keepWorldPlacement: false);
        Near(new(0, 5, -2), child.LocalPosition);
    }

    [Fact]
    public void WhatGrowsFromNothingIsMeasuredAtFullSize()
    {
        var parent = new SceneObject("parent").Transform;
        var child = new SceneObject("child", parent).Transform;
        (parent.LocalScale, child.LocalScale) = (Vector3.Zero, new(2, 0, 2));
        using (child.AtFullSize())
        {
            Near(new(2, 1, 2), child.WorldScale);
            child.Position = new(3, 4, 5);
        }

        Near(Vector3.Zero, child.Position);
        Near(new(2, 0, 2), child.LocalScale);
        using (child.AtFullSize())
        {
            parent.LocalScale = new(0.5f);
        }

        Near(new(0.5f), parent.LocalScale);
        parent.LocalScale = Vector3.Zero;
        Near(new(4, 3, 4), child.SizeToWorld(new(2, 3, 2)));
        Near(new(2, 3, 2), child.SizeToLocal(new(4, 3, 4)));
        using (child.AtFullSize())
        {
            parent.LocalScale = Vector3.One;
        }

        Near(new(3, 4, 5), child.Position);
    }
}
