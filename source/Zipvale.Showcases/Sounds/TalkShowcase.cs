/*
 * Sets up six friends whose voice-overs differ in priority, queueing and rest, to show how the
 * VoiceoverManager settles competing requests. Build calls its local Add once per friend, which
 * writes these rules into the voice-over, builds the figure and hands both to a Speaker. From then
 * on the Speaker does the work: it requests the words on touch and shows the outcome. Line, Story
 * and AnyOf create the voice-overs in memory, as single lines, sequences or random choices.
 */
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Six friends who all want to speak, each in a way of its own. Stars show who may interrupt whom.</summary>
[SceneName("Showcase/Talk", About = "six friends who wait, cut in, give way or need a rest: touch them all at once")]
internal sealed class TalkShowcase : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        DataAsset.Create<LocalizationInitializer>().Initialize();
        ScreenParts.AddMenuGround(ScreenParts.AddGroup(null, "Ground"), "MenuViolet");
        var stage = ScreenParts.AddGroup(null, "Stage").OnNarrowScreens(0.76f, 0, 0);
        // Places count from -1 to 4, so that the six friends stand evenly from x = -525 to 525.
        Add("Voren", 2, "waits", Story("CHAR_NAME_VOREN", "TITLESCREEN_ACCESSED"), -1, waits: true);
        Add("Peldor", 2, "waits", Story("CHAR_NAME_PELDOR", "RACING_FINISH_WIN_2_C"), 0, waits: true);
        Add("Zibb", 2, "surprises", AnyOf("RACING_STUNT_A", "RACING_STUNT_B", "RACING_STUNT_C"), 1);
        Add("Dumlo", 1, "gives way", Story("CHAR_NAME_DUMLO", "RACING_FINISH_WIN_2_A"), 2);
        Add("Haldo", 2, "needs a rest", Line("CHAR_NAME_HALDO"), 3, rest: 5);
        Add("Kroven", 3, "cuts in", Story("CHAR_NAME_KROVEN", "RACING_STUNT_D"), 4);

        void Add(
            string name,
            int stars,
            string manner,
            VoiceoverResource words,
            int place,
            bool waits = false,
            float rest = 0
        )
        {
            words.Name = name;
            // Two stars are the neutral priority 0, one star gives -1000 and three give 1000, so
            // the stars on show match the real order.
            words.Priority = (VoiceoverInterruptPriority)((stars - 2) * 1000);
            (words.IsQueueable, words.DisableDuration) = (waits, rest);
            var friend = ScreenParts.AddGroup(stage, name, -315 + 210 * place, -24);
            friend.AddComponent<BoxCollider>(static box => box.Size = new(206, 330, 0));
            // Speaker.Start looks for this button on the same object.
            friend.AddComponent<UIButton>();
            for (var i = 0; i < stars; i++)
            {
                // Centres the row: two stars lie at -17 and 17, three at -34, 0 and 34.
                ScreenParts.AddSprite(friend, "Panels", "Star", 34 * (i - (stars - 1) / 2f), -186, scale: 0.56f);
            }

            ScreenParts.AddWords(friend, manner, 0, -234, 26, 200);
            var face = ScreenParts.AddPicture(friend, "CharacterFaces/" + name, 227, 292);
            // The sprite is only a first one; Speaker hides the bubble at its start and switches
            // sprites by state.
            var bubble = ScreenParts.AddSprite(friend, "Panels", "BubbleWaits", 0, 138, -1);
            friend.AddComponent<Speaker>(speaker =>
                (speaker.Words, speaker.Face, speaker.Bubble) = (words, face.Transform, bubble)
            );
        }
    }

    /// <summary>
    /// The name serves both as the line's name and as the name of its clip.
    /// </summary>
    private static Voiceover Line(string name) =>
        DataAsset.Create<Voiceover>(line => (line.Name, line.ClipName) = (name, name));

    private static VoiceoverSequence Story(params string[] lines) =>
        DataAsset.Create<VoiceoverSequence>(story => story.Voiceovers = [.. lines.Select(Line)]);

    /// <summary>
    /// The mode excludes the previous choice, so the same line does not come twice in a row.
    /// </summary>
    private static RandomVoiceover AnyOf(params string[] lines) =>
        DataAsset.Create<RandomVoiceover>(set =>
            (set.Voiceovers, set._randomMode) = ([.. lines.Select(Line)], RandomVoiceoverMode.PreviousExcluded)
        );
}
