/*
 * Turns the callbacks of the VoiceoverManager into one state, which is also the name of the
 * bubble's sprite; the empty state hides the bubble. A touch leads from empty through waiting to
 * speaking, then to resting if the words have a pause, and back to empty. Show makes every change
 * of state, so that bubble and tint always match it.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>
/// Requests its voice-over when touched, and shows in a bubble that it is queued, playing, or not ready to be repeated.
/// </summary>
internal sealed class Speaker : Component
{
    internal VoiceoverResource Words = null!;
    internal Transform Face = null!;
    internal TavroSprite Bubble = null!;

    private const string Waits = "BubbleWaits";
    private const string Speaks = "BubbleSpeaks";
    private const string Rests = "BubbleRests";

    private Vector3 _size;
    private string _state = "";
    private float _wakeTime;

    protected override void Start()
    {
        base.Start();
        _size = Face.LocalScale;
        Show("");
        GetComponent<UIButton>()!.ButtonDownResponse += Ask;
    }

    protected override void Update()
    {
        base.Update();
        if (_state == Rests && Time.Now > _wakeTime)
        {
            Show("");
        }

        var beat = _state == Speaks ? MathF.Abs(MathF.Sin(Time.Now * 9)) : 0;
        // Starts from the size stored in Start, so the bounce does not add up; it peaks about
        // every 0.35 seconds.
        Face.LocalScale = _size * new Vector3(1 + 0.03f * beat, 1 + 0.09f * beat, 1);
        Bubble.Transform.LocalScale = new Vector3(1 + 0.06f * beat);
    }

    private void Ask()
    {
        // Belongs to this one request and is shared by its callbacks. Once the request is ignored,
        // its start and end leave the state of an earlier request alone.
        var isIgnored = false;
        if (_state.Length == 0)
        {
            // Shown before Play, whose callbacks may replace it.
            Show(Waits);
        }

        VoiceoverManager.Instance.Play(
            Words,
            onStart: _ => Show(isIgnored ? _state : Speaks),
            onEnd: _ => Show(isIgnored ? _state : EndOf(Words)),
            onIgnore: _ =>
            {
                isIgnored = true;
                // A refusal takes back only the waiting bubble; a friend who speaks or rests goes
                // on doing so.
                Show(_state == Waits ? "" : _state);
                Face.ShakePosition(0.4f, new Vector3(14, 0, 0));
            }
        );
    }

    private string EndOf(VoiceoverResource words)
    {
        // With a pause of 5 seconds, words that end at 20 keep the friend resting until just after
        // 25.
        _wakeTime = Time.Now + words.DisableDuration;
        return words.DisableDuration > 0 ? Rests : "";
    }

    private void Show(string state)
    {
        _state = state;
        Bubble.SceneObject.SetActive(state.Length > 0);
        if (state.Length > 0)
        {
            Bubble.SwitchSprite(state);
        }

        Face.GetComponent<MeshRenderer>()!.Tint = state == Rests ? Color.FromHex("8C96C8") : Color.White;
    }
}
