using System.Xml;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Flow;

public sealed class FlowGraphTests : WorldTest
{
    [Fact]
    public void WhatAnElementDoesNotSayHasItsDefault()
    {
        var action = Action("<action key='GO' view='V' popup=' TRUE ' overlay='no' queue='1' />");
        Assert.Equal((true, true, false), (action.Popup, action.Overlay, action.Queue));
        Assert.Equal((true, false, false), (action.Reposition, action.Loading, action.Reload));

        var view = new ViewNode(Element("<view key='V' overlayOffset='-2.5e0' trackTelemetry='false' />"));
        Assert.Equal((-2.5f, false), (view.OverlayOffset!.Value, view.TrackTelemetry));
        Assert.Equal(1, new ViewNode(Element("<view key='V' overlayOffset='' />")).OverlayOffset);
    }

    [Fact]
    public void TheFirstOfEqualKeysStays()
    {
        var action = Action(
            "<action key='GO'><parameter key='ACTION'>x</parameter><parameter key='a'>1<b>2</b>3</parameter>"
                + "<parameter key='a'>4</parameter><parameter>5</parameter></action>"
        );
        Assert.Equal(["ACTION=GO", "a=123"], action.Parameters.Select(static pair => $"{pair.Key}={pair.Value}"));
        var view = new ViewNode(Element("<view key='V'><action key='A' view='1'/><action key='A' view='2'/></view>"));
        Assert.Equal("1", view.GetAction("A")!.View);
        Assert.Equal(
            [
                "Log: A parameter with the key ACTION already exists in the action GO",
                "Log: A parameter with the key a already exists in the action GO",
                "Log: An action with the key A already exists in the view V",
            ],
            Logged
        );
    }

    [Fact]
    public void OverridesReplaceWholeViewsAndGlobalActions()
    {
        Resources.Register(
            "Tests/FlowOverrides",
            static () =>
                new TextAsset(
                    "<flow popupDepth='9'><view key='V' name='New'/><view key='V' name='Newer'/><action key='A' view='V'/></flow>"
                )
        );
        var views = new Dictionary<string, ViewNode> { ["V"] = new(Element("<view key='V'><action key='A'/></view>")) };
        var actions = new Dictionary<string, ActionNode>();
        FlowManager.LoadOverrides("Tests/FlowOverrides", views, actions);
        FlowManager.LoadOverrides("Tests/Nothing", views, actions);
        Assert.Equal(("New", 0), (views["V"].Name, views["V"].Actions.Count));
        Assert.Equal("V", actions["A"].View);
        Assert.Equal("Warning: FlowManager: A view with the key V already exists", Assert.Single(Logged));
    }

    [Fact]
    public void OneFileThatCannotBeReadLeavesAnEmptyGraph()
    {
        Resources.Register("Tests/FlowDamaged", static () => new TextAsset("<flow><view"));
        var graph = FlowManager.Load("Tests/FlowDamaged");
        Assert.Empty(graph.Views);
        Assert.Empty(graph.FlowActions);
    }

    [Fact]
    public void WithoutAnyScreenTheGameEnds()
    {
        Resources.Register("Tests/FlowDamaged", static () => new TextAsset("<flow><view"));
        FlowManager.Instance.Initialize("Tests/FlowDamaged", null, "V");
        DataAsset.Create<FlowPostInitializationAction>().Invoke();
        Assert.True(Application.IsQuitRequested);
    }

    private static ActionNode Action(string text) => new(Element(text));

    private static XmlElement Element(string text)
    {
        var document = new XmlDocument();
        document.LoadXml(text);
        return document.DocumentElement!;
    }
}
