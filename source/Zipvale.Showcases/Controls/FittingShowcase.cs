/*
 * Builds one menu screen whose parts adapt to the window's shape and to the length of the
 * translated words. Build makes sure that a localization service exists before it adds any text,
 * then fills one group for each part of the screen and gives most of them a second scale and place
 * for narrow windows. The arrows call Languages, which changes the locale on the shared service
 * and then shows the new language's name. Breathing animates the pictures of the trains on its
 * own.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>
/// One screen for every window and every language: corners stay corners, the middle makes room, long words shrink or
/// break. Try it with `--size 1024x768` and `--size 1792x768`.
/// </summary>
[SceneName("Showcase/Fitting", About = "a screen that fits every window and language; the arrows change the language")]
internal sealed class FittingShowcase : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        // A service that is already registered is kept, together with its current language.
        // Otherwise the save manager is started before the new service is made.
        if (!CoreServices.TryGet<ILocalizationService>(out _))
        {
            SaveManager.PrewarmInstance();
            CoreServices.Set<ILocalizationService>(new LocalizationService(null));
        }

        var screen = ScreenParts.AddGroup(null, "Screen");
        ScreenParts.AddMenuGround(screen);
        ScreenParts.AddButton<UIButton>(screen, "Back", -588, 290).HeldToSide();
        ScreenParts.AddButton<UIButton>(screen, "Settings", 592, 296).HeldToSide();
        ScreenParts.AddButton<UIButton>(screen, "Confirm", 546, -246).HeldToSide();
        AddLanguages(ScreenParts.AddGroup(screen, "Languages", 0, 298).OnNarrowScreens(0.72f, 0, 298));
        // Scaled overwrites the whole local scale, so it runs before OnNarrowScreens, whose own
        // scale it could otherwise undo.
        AddTrain(Scaled(ScreenParts.AddGroup(screen, "Train", -348, 16), 0.8f).OnNarrowScreens(0.66f, -330, 26));
        AddRows(ScreenParts.AddGroup(screen, "Rows", 228, 36).OnNarrowScreens(0.86f, 190, 32));
        AddTray(Scaled(ScreenParts.AddGroup(screen, "Tray", -70, -280), 0.84f).OnNarrowScreens(0.68f, -96, -276));
        ScreenShapes.OnlyOnWideScreens(AddGuest(screen, "Roska", -760), AddGuest(screen, "Winsa", 760));
    }

    /// <summary>Adds the language's own name for itself, between the arrows that change the language.</summary>
    private static void AddLanguages(Transform group)
    {
        ScreenParts.AddSprite(group, "Panels", "TitlePlate", z: 2);
        var name = ScreenParts.AddText(group, "", 0, 4, 54, 330);
        // The text starts empty and is handed over here, before Languages.Start writes the first
        // name into it.
        var languages = group.AddComponent<Languages>(languages => languages._name = name);
        ScreenParts.AddButton<UIButton>(group, "Left", -292, 0).ButtonFiredResponse += () => languages.Turn(-1);
        ScreenParts.AddButton<UIButton>(group, "Right", 292, 0).ButtonFiredResponse += () => languages.Turn(1);
    }

    private static void AddTrain(Transform group)
    {
        ScreenParts
            .AddSprite(group, "Effects", "RaysGold", z: 6)
            .AddComponent<Turning>(static turning => turning._degreesASecond = 12);
        ScreenParts.AddPicture(group, "CharacterFaces/Voren", 420, 540, 4).AddComponent<Breathing>();
    }

    private static void AddRows(Transform group)
    {
        AddRow("StartingSpeed", "TXT_STARTING_SPEED_UP", 134);
        AddRow("Acceleration", "TXT_ACCELERATION_UP", 0);
        AddRow("Boost", "TXT_BOOST_UP", -134);

        // The stat picks the sprite and the key picks the words, so a new row needs both. Rows lie
        // 134 apart around the middle of the group.
        void AddRow(string stat, string key, float y)
        {
            ScreenParts.AddSprite(group, "Panels", $"Row{stat}_Up", 0, y, 2);
            ScreenParts.AddText(group, key, 46, y + 6, 46, 440);
        }
    }

    /// <summary>A long text: it breaks, and shrinks if that is not enough.</summary>
    private static void AddTray(Transform group)
    {
        ScreenParts.AddSprite(group, "Panels", "EndTray", z: 2, scale: 0.94f);
        var text = ScreenParts.AddText(group, "HOW_TO_PLAY_COGS_ANSWER", 0, 8, 40, 820);
        text.IsMultiline = true;
        // The box has the same width of 820 that the text was given, and a height of 130 that
        // leaves room for more than one line. AddText must have added the collider, as its absence
        // is not handled here.
        text.GetComponent<BoxCollider>()!.Size = new Vector3(820, 130, 0);
    }

    /// <summary>Adds a train at the side, which only very wide windows show.</summary>
    private static SceneObject AddGuest(Transform screen, string name, float x)
    {
        var guest = ScreenParts.AddPicture(
            ScreenParts.AddGroup(screen, name, x, 30),
            "CharacterFaces/" + name,
            315,
            405,
            8
        );
        guest.AddComponent<Breathing>();
        return guest;
    }

    /// <summary>
    /// Replaces the scale instead of multiplying it, leaves depth at 1, and returns the same group
    /// so that calls can be chained.
    /// </summary>
    private static Transform Scaled(Transform group, float scale)
    {
        group.LocalScale = new Vector3(scale, scale, 1);
        return group;
    }

    private sealed class Languages : Component
    {
        internal LocalizedText? _name;

        public void Turn(int by)
        {
            var service = CoreServices.Get<ILocalizationService>()!;
            // The current locale is found by its ID, not by reference. Adding the count before the
            // remainder keeps a step to the left from going negative: with 5 locales, index 0 and
            // a step of -1, (0 - 1 + 5) % 5 gives 4, the last one. If the current locale is not in
            // the list, the index is -1 and a step to the right leads to the first.
            var all = service.SupportedLocales!;
            var current = all.ToList().FindIndex(locale => locale.ID == service.Locale!.ID);
            service.Locale = all[(current + by + all.Count) % all.Count];
            Show();
        }

        protected override void Start()
        {
            base.Start();
            Show();
        }

        private void Show()
        {
            var locale = CoreServices.Get<ILocalizationService>()!.Locale!;
            // The key is built from the locale that the service holds now, so Turn has to set the
            // locale before it calls this.
            _name!.SetKey("LANGUAGE_NAME_" + XmlContentProvider.GetTavroLocaleID(locale));
        }
    }

    /// <summary>Breathes like an engine that waits.</summary>
    private sealed class Breathing : Component
    {
        /// <summary>
        /// The scale at rest, read once on creation. Update works from it each time, so the swings
        /// don't add up, and a scale set on this transform later is overwritten in the next frame.
        /// </summary>
        private Vector3 _scale;

        protected override void OnCreate()
        {
            base.OnCreate();
            _scale = Transform.LocalScale;
        }

        protected override void Update()
        {
            // Width and height swing against each other by up to 2 percent, which keeps the area
            // nearly the same. At the peak the scale is 0.98 by 1.02, and a full breath takes 2π /
            // 5, or about 1.26 seconds.
            var swing = 0.02f * MathF.Sin(Time.Now * 5);
            Transform.LocalScale = _scale * new Vector3(1 - swing, 1 + swing, 1);
        }
    }
}
