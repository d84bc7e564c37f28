using System.Collections;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Transition between two heavy screens on weak devices. It shows the last frame of the first, frees memory, then opens
/// the second with all the parameters that it received.
/// </summary>
public sealed class BufferView : ZVLView
{
    public const string NEXT_ACTION_KEY = "NEXT_ACTION";
    public const string BUFFER_FROM = "BUFFER_FROM";
    public const string LAST_ACTIVE_SCENE_BEFORE_BUFFER = "LAST_ACTIVE_SCENE_BEFORE_BUFFER";

    /// <summary>Keeps the last frame on the screen and opens this view. To be called at the end of a frame.</summary>
    public static void PassThrough(string nextAction, Dictionary<string, object?>? parameters = null)
    {
        var cameras = CameraManager.Instance;
        cameras.MainCamera!.IsEnabled = false;
        cameras.GUICamera!.IsEnabled = false;
        cameras.GUICamera.Draw();
        FlowManager.Instance.TriggerAction("GO_TO_BUFFER", new(parameters ?? []) { [NEXT_ACTION_KEY] = nextAction });
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        parameters ??= [];
        parameters[LAST_ACTIVE_SCENE_BEFORE_BUFFER] = FlowManager.Instance.LastActiveViewKey;
        parameters.Remove(NEXT_ACTION_KEY, out var nextAction);
        if (parameters.TryGetValue(ActionNode.FromParam, out var from))
        {
            parameters[BUFFER_FROM] = from;
        }

        var rig = GetParameter(CardEvolutionSceneView.PAYOFF_TRAIN_CAMERA_PARAMETER) as PayoffTrainCamera;
        rig.OrNull()?.OnSceneSwitch();
        if (nextAction is string { Length: > 0 } action)
        {
            StartRoutine(CleanUpAndGoOn(action, parameters));
        }
    }

    /// <summary>Queued actions wait for the next screen, because this view closes by itself.</summary>
    public override bool HandlesQueuedActions => false;

    private static IEnumerator CleanUpAndGoOn(string nextAction, Dictionary<string, object?> parameters)
    {
        // The previous screen is unloaded at the end of this frame, and holds its assets until then.
        yield return null;
        Resources.ReleaseUnused(waitsForMemory: true);
        do
        {
            yield return WaitForEndOfFrame.Instance;
        } while (FlowManager.Instance.IsBusy);

        FlowManager.Instance.TriggerAction(nextAction, FlowManager.ForNextView(parameters));
    }
}
