/*
 * Shows one picture whose animator gets all its clips from code, with six buttons that try them
 * out. Build makes the clips, then a controller with a triggered state for each, and then the
 * components on the actor that use the controller. Five buttons act on the TavroAnimator, four of
 * them by clip name, while the last one swaps a clip underneath that name. A Caption observes the
 * same animator and writes down what it plays.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A train that idles, with a button for each thing that its animator can do.</summary>
[SceneName("Showcase/Animators", About = "a train that plays, queues, loops and swaps its clips")]
internal sealed class AnimatorsShowcase : SceneRecipe
{
    /// <summary>
    /// Build registers the overrides under this name and the swap button asks for them by it, so
    /// both have to use the same one.
    /// </summary>
    private const string HighJump = "Showcase/HighJump";

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        var board = ScreenParts.AddGroup(null, "Board");
        ScreenParts.AddMenuGround(board);
        // The offset of 20 belongs to the actor and not to Root, because the clips set the
        // position of Root itself, and a jump starts and ends at zero. The clips find Root by its
        // name.
        var actor = ScreenParts.AddGroup(board, "Actor", y: 20);
        ScreenParts.AddPicture(ScreenParts.AddGroup(actor, "Root"), "Characters/Voren", 350, 300);

        var breathe = new AnimationClip("Breathe", 1.6f).Scale(
            "Root",
            (0, Vector3.One),
            (0.8f, new(1.05f)),
            (1.6f, Vector3.One)
        );
        var controller = new AnimationController("Actor").AddParameter(
            TavroAnimator.SpeedParameterId,
            AnimatorParameterType.Float,
            1
        );
        controller.AddState(TavroAnimator.IdleStateId);
        foreach (
            var clip in (AnimationClip[])
                [breathe, Jump("Jump", 70), Turn("Spin", 360), Turn("Lean", 25), new("Custom000", 1)]
        )
        {
            // The state takes the name of the clip, and the buttons call Play with that name.
            // Renaming a clip means changing its button as well.
            controller.AddTriggeredState(
                clip.Name,
                TavroAnimator.AddEventsToAnimationClip(clip),
                TavroAnimator.SpeedParameterId
            );
        }

        // The key has to be the name of a clip in the controller. While these overrides are in
        // force, the name "Jump" stands for a jump of 200 instead of 70.
        Resources.Register(
            HighJump,
            () =>
                DataAsset.Create<AnimatorClipOverridesAsset>(asset =>
                    asset._controller = new(controller)
                    {
                        ["Jump"] = TavroAnimator.AddEventsToAnimationClip(Jump("HighJump", 200)),
                    }
                )
        );
        var animator = actor.AddComponent<Animator>(animator => animator.Controller = controller);
        var overrides = actor.AddComponent<AnimatorClipOverrides>(overrides => overrides._animator = animator);
        var player = actor.AddComponent<TavroAnimator>(player => player._defaultAnimations = [breathe]);
        // Two full turns against the direction of Spin. The controller has no state for this clip,
        // which is why its button asks for missing clips to be added.
        var backflip = Turn("Backflip", -720);
        player.RegisterObserver(new Caption(ScreenParts.AddWords(board, "", 0, 330, 44)));

        AddButton(-2.5f, "Jump", () => player.Play("Jump"));
        AddButton(-1.5f, "Queue a spin", () => player.Play("Spin", With(AnimationParameters.Queue, true)));
        AddButton(-0.5f, "Loop", () => player.Play("Jump", With(AnimationParameters.WrapMode, AnimationWrapMode.Loop)));
        // Lean ends 25 degrees off upright. Running it backwards brings the train upright
        // smoothly, where a plain loop would jerk.
        AddButton(
            0.5f,
            "To and fro",
            () => player.Play("Lean", With(AnimationParameters.WrapMode, AnimationWrapMode.PingPong))
        );
        AddButton(1.5f, "Added clip", () => player.PlayAnimationClip(backflip, autoAddMissingClips: true));
        AddButton(
            2.5f,
            "Swap the jump",
            () =>
            {
                // Works as a switch: if there were overrides, this has just removed them. Null
                // means that there were none, so they are put on.
                if (overrides.PopOverrides() is null)
                {
                    overrides.PushOverrides(new(HighJump));
                }
            }
        );

        void AddButton(float place, string words, UIButtonResponse act)
        {
            // Places count button widths from the middle, so the six buttons stand 215 apart, from
            // -537.5 to 537.5.
            ScreenParts.AddButton<UIButton>(board, "Play", place * 215, -225, scale: 0.5f).ButtonFiredResponse += act;
            ScreenParts.AddWords(board, words, place * 215, -335, 28);
        }
    }

    private static AnimationClip Jump(string name, float height) =>
        new AnimationClip(name, 0.7f).Move(
            "Root",
            (0, Vector3.Zero),
            (0.35f, Vector3.UnitY * height),
            (0.7f, Vector3.Zero)
        );

    private static AnimationClip Turn(string name, float degrees) =>
        new AnimationClip(name, 0.8f).Turn("Root", (0, Vector3.Zero), (0.8f, Vector3.UnitZ * degrees));

    private static Dictionary<AnimationParameters, object?> With(AnimationParameters key, object value) =>
        new() { [key] = value };

    /// <summary>Names the animation that plays.</summary>
    private sealed class Caption(TextMesh words) : IObserver
    {
        /// <summary>
        /// Lets other notifications pass. The text is the second argument, so a play notification
        /// needs at least two.
        /// </summary>
        public void OnNotify(ISubject subject, object? args)
        {
            if (args is Notification { Key: TavroAnimator.OnPlayAnimation } played)
            {
                words.Text = $"{played.Args[1]}";
            }
        }
    }
}
