using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Touch;

namespace Zipvale.Framework.Tests.UI;

/// <summary>What grows from a scale of 0 must end like what was never scaled.</summary>
public sealed class GrowingTests : TouchTest
{
    [Theory]
    [InlineData("line")]
    [InlineData("lines")]
    [InlineData("slider")]
    [InlineData("panel")]
    [InlineData("pinched")]
    [InlineData("button")]
    public void WhatGrowsFromNothingIsAsIfItHadNeverBeenScaled(string kind) =>
        Assert.Equal(Use(kind, 400, grows: false), Use(kind, 900, grows: true));

    /// <summary>Makes an object, lets it grow, uses it, and describes how it ends.</summary>
    private string Use(string kind, float x, bool grows)
    {
        var thing = Box(kind, x);
        if (grows)
        {
            thing.Transform.LocalScale = Vector3.Zero;
        }

        var use = Add(thing, kind);
        if (grows)
        {
            var grow = DataAsset.Create<ScaleTransitionAsset>(static grow => grow._duration = 0.4f);
            grow.Subject = thing.Transform;
            grow.StartTransition();
        }

        Frames(6);
        var state = use(x);
        Frames(6);
        return FormattableString.Invariant($"{state()} scale {thing.Transform.LocalScale:0.##}");
    }

    private Func<float, Func<string>> Add(SceneObject thing, string kind)
    {
        switch (kind)
        {
            case "line" or "lines":
                var mesh = thing.AddComponent<TextMesh>(static mesh =>
                    (mesh.Text, mesh.CharacterSize) = ("The little engine can", 40)
                );
                thing.AddComponent<BoundedText>(text => text.IsMultiline = kind == "lines");
                return _ => () => $"{mesh.Text} {mesh.CharacterSize:0.##}";
            case "slider":
                var slider = thing.AddComponent<UISlider>(slider =>
                {
                    slider.Camera = Camera;
                    (slider.MinBound, slider.MaxBound, slider.Slider) = (Point(-40), Point(40), Point(0));
                });
                return x =>
                {
                    var before = slider.Slider.Position.X - x;
                    Down(x + 20);
                    Up(x + 20);
                    return () => $"{before:0.##} {slider.Ratio:0.##} {slider.Slider.Position.X - x:0.##}";
                };
            case "panel":
                var panel = thing.AddComponent<UIPanel>(static panel =>
                    panel.HiddenPositionDiff = new Vector3(0, 50, 0)
                );
                panel.Toggle(display: false);
                return _ => () => $"{panel.Position.Y:0.##}";
            case "pinched":
                CameraManager.Instance.MainCamera = Camera;
                thing.AddComponent<TransformableController>();
                return x =>
                {
                    Down(x);
                    Down(x + 100, finger: 1);
                    Move(x + 150, finger: 1);
                    Up(x);
                    Up(x + 150, finger: 1);
                    return () => "";
                };
            default:
                thing.AddComponent<UIButton>();
                thing.AddComponent<UIButtonScaleEffect>(static effect =>
                    (effect._useScaleByFactor, effect._scaleByFactor) = (true, 0.5f)
                );
                return x =>
                {
                    Down(x);
                    var pressed = thing.Transform.LocalScale.X;
                    Up(x);
                    return () => $"{pressed}";
                };
        }

        Transform Point(float x)
        {
            var point = new SceneObject("Point", thing.Transform).Transform;
            point.LocalPosition = new Vector3(x, 0, -1);
            return point;
        }
    }
}
