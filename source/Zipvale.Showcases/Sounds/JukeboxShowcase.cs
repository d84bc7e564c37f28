/*
 * Builds the jukebox screen: a board with a title, three switches and two arrows, all tied to one
 * Jukebox component. The component keeps the list of pages for its whole life but has the keys of
 * only one page in the scene; Turn destroys them and builds those of the next. Sounds therefore
 * remember their state while their page is out of sight. The switches are not listened to but read
 * in every frame, and their state is passed to the audio and voice-over managers.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>All sounds of the game, one group per page, with the switches for music, effects and voices.</summary>
[SceneName(
    "Showcase/Jukebox",
    About = "everything that sounds, by name: touch it to hear it, touch a loop again to end it"
)]
internal sealed class JukeboxShowcase : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        new SceneObject(nameof(CameraManager), typeof(CameraManager));
        DataAsset.Create<LocalizationInitializer>().Initialize();
        ScreenParts.AddMenuGround(ScreenParts.AddGroup(null, "Ground"));
        var board = ScreenParts.AddGroup(null, "Board").OnNarrowScreens(0.74f, 0, 0);
        ScreenParts.AddSprite(board, "Panels", "TitlePlate", -316, 316, 1);
        // Sets the fields that OnCreate and Update rely on; the first Turn already writes to
        // Title.
        board.AddComponent<Jukebox>(jukebox =>
        {
            jukebox.Title = ScreenParts.AddWords(board, "", -316, 322, 44);
            jukebox.Music = AddSwitch(board, "Music", 398);
            jukebox.Effects = AddSwitch(board, "Sounds", 506);
            jukebox.Voices = AddSwitch(board, "Voices", 614);
            AddArrow("Left", -592).ButtonFiredResponse += () => jukebox.Turn(-1);
            AddArrow("Right", 592).ButtonFiredResponse += () => jukebox.Turn(1);
        });

        UIButton AddArrow(string name, float x) => ScreenParts.AddButton<UIButton>(board, name, x, -24, scale: 0.85f);
    }

    private static UIToggleButton AddSwitch(Transform board, string name, float x)
    {
        // The toggle starts switched on, and its name also selects the sprite for off, as in
        // "Music_Off".
        var toggle = ScreenParts.AddToggle(board, name, name, x, 314, scale: 0.72f);
        (toggle.ButtonOffSpriteName, toggle.ButtonOn) = (name + "_Off", true);
        return toggle;
    }

    /// <summary>Turns the pages and obeys the switches.</summary>
    private sealed class Jukebox : Component
    {
        internal TextMesh Title = null!;
        internal UIToggleButton Music = null!;
        internal UIToggleButton Effects = null!;
        internal UIToggleButton Voices = null!;

        private readonly List<JukeboxPage> _pages = JukeboxPage.MakeAll();
        private SceneObject? _page;
        /// <summary>
        /// Index of the page on show, kept from 0 to _pages.Count - 1 by Turn.
        /// </summary>
        private int _number;

        public void Turn(int step)
        {
            Destroy(_page);
            // Adding the count keeps the remainder from turning negative: with 12 pages, a step of
            // -1 from page 0 gives 11 % 12 = 11, the last page.
            _number = (_number + step + _pages.Count) % _pages.Count;
            Title.Text = _pages[_number].Title;
            _page = ScreenParts.AddGroup(Transform, "Page").SceneObject;
            _pages[_number].Build(_page.Transform);
        }

        protected override void OnCreate()
        {
            base.OnCreate();
            AudioManager.Instance.SetMusicAsLooping(true);
            // A step of 0 builds the first page.
            Turn(0);
        }

        protected override void Update()
        {
            base.Update();
            // The two mute calls take the opposite of the switch, while the voice calls below take
            // it as it is.
            AudioManager.Instance.MuteMusic(!Music.ButtonOn);
            AudioManager.Instance.MuteSFX(!Effects.ButtonOn);
            AudioManager.Instance.EnableVO(Voices.ButtonOn);
            VoiceoverManager.Instance.IsEnabled = Voices.ButtonOn;
        }
    }
}
