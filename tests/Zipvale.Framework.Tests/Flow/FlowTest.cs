/*
 * Prepares the ground for tests of the flow: a graph of views and actions, small scenes for them,
 * and views that write down the calls they get. The constructor registers the scenes, parses the
 * graph and hands it to the flow manager; a test then calls Go and compares TakeRecorded and Stack
 * with what it expects. Scenes create the views from their type, so views and test share a static
 * list instead of a reference. Through FailsIn a test picks the step in which the view named
 * "Broken" throws, at once or some frames later.
 */
using System.Collections;
using System.Xml;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Flow;

/// <summary>A flow between small views that record their calls.</summary>
public abstract class FlowTest : WorldTest
{
    /// <summary>
    /// View names match the scenes registered in the constructor, except "Nowhere", which has no
    /// scene there. The action UNKNOWN points to a view that the graph lacks. The two CLOSE actions
    /// belong to their views, while the actions directly under the root are the ones that Read
    /// collects.
    /// </summary>
    protected const string Graph = """
        <flow>
          <view key="HOME" name="Home" contextName="Home" exitsOnBack="true" defaultAction="LIST" />
          <view key="LIST" name="List" contextName="List" defaultAction="HOME" />
          <view key="NOTE" name="Note" contextName="Note"><action key="CLOSE" /></view>
          <view key="HINT" name="Hint" overlayOffset="0"><action key="CLOSE" /></view>
          <view key="BROKEN" name="Broken" />
          <view key="RUIN" name="Ruin" />
          <view key="EMPTY" name="Empty" />
          <view key="NOWHERE" name="Nowhere" />
          <action key="HOME" view="HOME" />
          <action key="HOME_ANEW" view="HOME" loading="true" reload="true" />
          <action key="LIST" view="LIST"><parameter key="page">1</parameter></action>
          <action key="LIST_LATER" view="LIST" queue="true" />
          <action key="NOTE" view="NOTE" popup="true" />
          <action key="NOTE_LOADING" view="NOTE" popup="true" loading="true" />
          <action key="NOTE_INSTEAD" view="NOTE" popup="true" loading="true" unstackPreviousPopup="true" />
          <action key="HINT" view="HINT" popup="true" overlay="false" />
          <action key="HINT_INSTEAD" view="HINT" popup="true" unstackPreviousPopup="true" />
          <action key="LIST_ALONE" view="LIST" popup="true" unstackAllPopup="true" />
          <action key="NOTE_ALONE" view="NOTE" popup="true" unstackAllPopup="true" />
          <action key="CLOSE_ALL" popup="true" unstackAllPopup="true" />
          <action key="BROKEN" view="BROKEN" />
          <action key="BROKEN_NOTE" view="BROKEN" popup="true" />
          <action key="RUIN" view="RUIN" />
          <action key="RUIN_LOADING" view="RUIN" loading="true" />
          <action key="RUIN_NOTE" view="RUIN" popup="true" />
          <action key="EMPTY" view="EMPTY" />
          <action key="NOWHERE" view="NOWHERE" />
          <action key="UNKNOWN" view="UNKNOWN" />
        </flow>
        """;

    private static readonly List<string> s_recorded = [];

    protected FlowTest()
    {
        // Static state outlives the test instance, and xUnit makes a new instance for each test,
        // so whatever an earlier test left has to be wiped here.
        s_recorded.Clear();
        (Recorder.FailsIn, Recorder.IsEndingAnyway) = ("", false);
        foreach (var name in new[] { "Home", "List", "Note", "Hint", "Broken" })
        {
            Scenes.Register(name, () => new ViewScene(name));
        }

        Scenes.Register("Ruin", static () => new RuinScene());
        Scenes.Register("Empty", static () => new EmptyScene());
        Flow = FlowManager.Instance;
        (Flow.Views, Flow.FlowActions) = Read(Graph);
        // Read for the effect of the getter; the value itself is not used.
        _ = TouchManager.Instance;
    }

    protected FlowManager Flow { get; }

    /// <summary>
    /// Lists the stacked views in the order of the graph, not of the stack, and puts the current
    /// view behind the arrow. With NOTE over HOME it gives "HOME &lt; NOTE"; with HOME alone it
    /// gives " &lt; HOME", as Except takes the current key out of the left side.
    /// </summary>
    protected string Stack =>
        string.Join(" ", Flow.Views.Keys.Where(Flow.IsViewOnTheStack).Except([Flow.CurrentView.OrNull()?.Key]))
        + " < "
        + Flow.CurrentView.OrNull()?.Key;

    protected static FlowManagerXMLData Read(string graph)
    {
        var document = new XmlDocument();
        document.LoadXml(graph);
        var data = new FlowManagerXMLData([], []);
        FlowManager.ProcessXmlViewNodes(document, data.Views);
        foreach (var element in document.DocumentElement!.ChildrenNamed("action"))
        {
            var action = new ActionNode(element);
            data.FlowActions.Add(action.Key, action);
        }

        return data;
    }

    /// <summary>Shows the first view, then triggers the actions one by one and lets each of them finish.</summary>
    protected void Go(string first, params string[] actions)
    {
        Flow.Launch(null, null, first, useLoading: false);
        Frames(4);
        foreach (var action in actions)
        {
            // The joined log serves as the failure message, so a refused action shows what was
            // reported about it.
            Assert.True(Flow.TriggerAction(action), string.Join(" ", Logged));
            Frames(6);
        }
    }

    /// <summary>The calls that the views recorded since the last read.</summary>
    protected static string TakeRecorded()
    {
        var recorded = string.Join(", ", s_recorded);
        s_recorded.Clear();
        return recorded;
    }

    protected sealed class Recorder : View
    {
        /// <summary>The step in which the view of the scene "Broken" fails.</summary>
        public static string FailsIn { get; set; } = "";

        /// <summary>Whether that view opens and closes although a routine has failed meanwhile.</summary>
        public static bool IsEndingAnyway { get; set; }

        public override void OnViewLoading(Dictionary<string, object?>? parameters)
        {
            // Stays false for the other views. With "loading", Record throws below, before the
            // base call. With "loadingLater" the step does not match, so Record passes and the
            // routine throws later, with IsLoading set.
            IsLoading = Name == "Broken" && FailsIn.StartsWith("loading", StringComparison.Ordinal);
            if (IsLoading && FailsIn == "loadingLater")
            {
                StartRoutine(FailLater());
            }

            Record("loading");
            base.OnViewLoading(parameters);
        }

        public override void OnViewLoaded(Dictionary<string, object?>? parameters)
        {
            Record("loaded");
            base.OnViewLoaded(parameters);
        }

        public override void OpenView(Dictionary<string, object?>? parameters)
        {
            // The sender must be among the parameters: a null dictionary throws here, before
            // anything is recorded.
            Record($"opens from {parameters![ActionNode.FromParam]}");
            base.OpenView(parameters);
        }

        public override void GainFocus(Dictionary<string, object?>? parameters)
        {
            Record($"is back from {parameters![ActionNode.FromParam]}");
            base.GainFocus(parameters);
        }

        public override void LoseFocus(Dictionary<string, object?>? parameters)
        {
            Record("is covered");
            base.LoseFocus(parameters);
        }

        public override void CloseView(Dictionary<string, object?>? parameters)
        {
            Record("closes");
            base.CloseView(parameters);
        }

        public override void HandleAction(string action, Dictionary<string, object?>? parameters)
        {
            Record("handles " + action);
            base.HandleAction(action, parameters);
        }

        public override bool OnTriggerAction(string action, Dictionary<string, object?>? parameters)
        {
            // Adds nothing to the record, so a test notices the question only by letting it fail
            // with "asked".
            FailIf("asked");
            return base.OnTriggerAction(action, parameters);
        }

        protected override void StartOpeningSequence() => RunOrFailLater("opensLater", base.StartOpeningSequence);

        protected override void StartClosingSequence() => RunOrFailLater("closesLater", base.StartClosingSequence);

        protected override void OnDestroyed()
        {
            base.OnDestroyed();
            // Goes past Record, so no value of FailsIn can make the destruction throw.
            s_recorded.Add(Name + " goes");
        }

        /// <summary>
        /// Waits a frame before it throws, so the error comes out of the running routine and not
        /// out of the call that started it.
        /// </summary>
        private static IEnumerator FailLater()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }

        /// <summary>
        /// Yields twice where FailLater yields once, so the sequence ends after the failure and not
        /// before it.
        /// </summary>
        private IEnumerator RunLater(Action run)
        {
            yield return null;
            yield return null;
            Record("ends");
            run();
        }

        /// <summary>
        /// Runs the sequence at once unless this is the chosen step of "Broken". There a failing
        /// routine starts instead, and without IsEndingAnyway nothing here calls run, so the
        /// opening or closing stays unfinished.
        /// </summary>
        private void RunOrFailLater(string step, Action run)
        {
            if (Name == "Broken" && step == FailsIn)
            {
                StartRoutine(FailLater());
                if (IsEndingAnyway)
                {
                    StartRoutine(RunLater(run));
                }
            }
            else
            {
                run();
            }
        }

        private void Record(string step)
        {
            // Added before the check, so a step that throws still appears in the record.
            s_recorded.Add($"{Name} {step}");
            // The first word names the step: "opens from HOME" is matched as "opens". Both "is
            // back from" and "is covered" give "is", so that value fails in whichever comes first.
            FailIf(step.Split(' ')[0]);
        }

        private void FailIf(string step)
        {
            if (Name == "Broken" && step == FailsIn)
            {
                throw new InvalidOperationException("broken");
            }
        }
    }

    private sealed class ViewScene(string name) : SceneRecipe
    {
        protected override void Build() => new SceneObject(name, typeof(Recorder));
    }

    /// <summary>Fails while it is built.</summary>
    private sealed class RuinScene : SceneRecipe
    {
        protected override void Build()
        {
            // Made before the throw, so the build fails with an object already in existence.
            _ = new SceneObject("Ruin", typeof(Recorder));
            throw new InvalidOperationException("ruined");
        }
    }

    /// <summary>
    /// Overrides nothing, so no recorder is created and the scene brings no view.
    /// </summary>
    private sealed class EmptyScene : SceneRecipe;
}
