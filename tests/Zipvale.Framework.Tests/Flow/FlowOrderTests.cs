/*
 * Drives the view flow through 60 seeded runs of 25 steps and checks after each run that the flow,
 * scenes, view states and telemetry agree. A step triggers an action or tries to unload a scene,
 * then lets a few frames pass, so it can land in the middle of another view's sequence.
 * WhatIsWrong yields a text per broken rule, and a run passes when it yields none.
 */
using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Flow;

/// <summary>
/// Triggers random actions at random moments, and unloads scenes behind the flow's back. The seeds are constant, so a
/// failure can be repeated.
/// </summary>
public sealed class FlowOrderTests : FlowTest
{
    private static readonly string[] s_scenes = ["Home", "List", "Note", "Hint"];
    /// <summary>
    /// Shared by the step choices and the delays in SlowView, so an added or moved draw changes
    /// what follows for a given seed.
    /// </summary>
    private static Random s_random = new(0);

    [Fact]
    public void AnyOrderOfActionsLeavesTheFlowUsable()
    {
        foreach (var name in s_scenes)
        {
            Scenes.Register(name, () => new SlowScene(name));
        }

        // The others lead to views that cannot be shown.
        var actions = Flow
            .FlowActions.Values.Where(static action => action.View is "HOME" or "LIST" or "NOTE" or "HINT" or "")
            .Select(static action => action.Key)
            .Append("CLOSE")
            .ToArray();
        for (var seed = 0; seed < 60; seed++)
        {
            // Reseeded before HOME is requested, because views opening there may already draw
            // their delays.
            s_random = new Random(seed);
            Go("HOME");
            var steps = new List<string>();
            for (var step = 0; step < 25; step++)
            {
                steps.Add(s_random.Next(5) == 0 ? UnloadOne() : Trigger(actions[s_random.Next(actions.Length)]));
                // Draws 0 to 5 frames; after 0 the next step follows with no frame between.
                Frames(s_random.Next(6));
            }

            Frames(60);
            var wrong = string.Join(" and ", WhatIsWrong());
            Assert.True(wrong.Length == 0, $"Seed {seed}: {wrong} after {string.Join(", ", steps)}");
        }
    }

    private static string UnloadOne()
    {
        var name = s_scenes[s_random.Next(s_scenes.Length)];
        // Skips a scene that is not loaded, and the last one left. The step is logged either way,
        // so "without Note" may stand for no unload.
        if (Scenes.Find(name) is { } scene && Scenes.All.Count > 1)
        {
            Scenes.Unload(scene);
        }

        return "without " + name;
    }

    private string Trigger(string action)
    {
        Flow.TriggerAction(action);
        return action;
    }

    private IEnumerable<string> WhatIsWrong()
    {
        if (Application.Failure is { } failure)
        {
            yield return failure;
        }

        if (Flow.IsBusy || !FlowManager.IsTouchInputEnabled())
        {
            yield return "the flow is busy";
        }

        var views = Scenes.FindComponents<View>();
        if (views.Count != Flow.OverlayStack.Count || !views.TrueForAll(view => Flow.IsViewOnTheStack(view.Key)))
        {
            yield return "the stack differs from the scenes";
        }

        foreach (var view in views)
        {
            // With three views on the stack, the current one must be Opened and the other two
            // FocusLost.
            if (view.State != (view == Flow.CurrentView ? ViewStateId.Opened : ViewStateId.FocusLost))
            {
                yield return $"{view.Name} is {view.State}";
            }
        }

        // Expects one dot in the telemetry context per view, so two views need two dots.
        if (TavroTelemetry.GetFullContext().Count(static sign => sign == '.') != views.Count)
        {
            yield return "analytics are in " + TavroTelemetry.GetFullContext();
        }
    }

    private sealed class SlowScene(string name) : SceneRecipe
    {
        protected override void Build() => new SceneObject(name, typeof(SlowView));
    }

    /// <summary>Takes up to three frames for everything.</summary>
    private sealed class SlowView : View
    {
        protected override void StartOpeningSequence() => StartRoutine(Wait(base.StartOpeningSequence));

        protected override void StartClosingSequence() => StartRoutine(Wait(base.StartClosingSequence));

        protected override void StartFocusGainingSequence() => StartRoutine(Wait(base.StartFocusGainingSequence));

        protected override void StartFocusLosingSequence() => StartRoutine(Wait(base.StartFocusLosingSequence));

        private static IEnumerator Wait(Action then)
        {
            // Draws 0 to 3; at 0 the loop yields nothing and the base sequence starts on the
            // routine's first step.
            for (var frames = s_random.Next(4); frames > 0; frames--)
            {
                yield return null;
            }

            then();
        }
    }
}
