/*
 * Builds one panel that serves several kinds of gates, and publishes its parts through
 * `AgeGateViewUi`, `AgeGateLabels` and `AgeGateKeypad`. The constructor creates the parts for all
 * challenges and leaves most of the special ones hidden. The caller then connects `Erase` and
 * `Check`, and calls `Finish` once to add navigation and the controller of its gate. The keypad's
 * button list ties these steps together: `Finish` finds buttons by their position, which depends
 * on the order in which the constructor adds them.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.GrownUps;

/// <summary>A gate's panel: the words on the left, and keys, shapes, T-shirts or years on the right.</summary>
internal sealed class GateScreen
{
    /// <summary>
    /// The middle of the column of words. With a width of 380 it reaches from -420 to -40, inside a
    /// panel that begins at -450, and leaves the right half to the keys.
    /// </summary>
    private const float WordsX = -230;
    private const float WordsWidth = 380;

    /// <summary>
    /// A copy of the label style with a fixed size; the shared style stays as it is.
    /// </summary>
    private static readonly FontData s_words = Paper.Label with { IsBestFit = false, Size = 26 };

    private readonly AgeGateView _view;
    private readonly RectTransform _canvas;
    private readonly RectTransform _panel;
    private readonly AgeGateViewUi _ui;
    private readonly AgeGateLabels _labels;

    public GateScreen(string name)
    {
        _view = new SceneObject(name).AddComponent<AgeGateView>();
        _canvas = _view.AddCanvas();
        _ui = _canvas.AddComponent<AgeGateViewUi>();
        _canvas.AddFill("Overlay", Paper.Shade);
        _ui._fullScreenCloseButton = _canvas.AddBackgroundButton();
        // Both anchors are at the middle, so the insets of -450 alone give the width of 900. The
        // height is 68% of the canvas, from 0.16 to 0.84.
        _panel = _ui.Background = _canvas
            .AddPanel(900, 0)
            .Between(new Vector2(0.5f, 0.16f), new Vector2(0.5f, 0.84f), new Insets(-450, 0));
        _labels = _ui.Labels = _panel.AddComponent<AgeGateLabels>();
        Keypad = _ui.Keypad = _panel.AddRect("Keypad").AddComponent<AgeGateKeypad>();
        (_ui._ageGateFailShakeTransform, _ui._exitGateFailSFX) = (_panel, ScreenParts.Sound("Gate_Fail"));

        AddWords();
        // Numbers, shapes and shirts must be added in this order. They fill `Keypad._buttons` with
        // the digits at 0 to 9, the shapes at 10 to 13 and the shirts at 14 to 22, and `Finish`
        // relies on these positions.
        var numbers = AddNumbers();
        Erase = AddIconKey(numbers, "Erase", -128);
        Check = AddIconKey(numbers, "Check", 128);
        AddShapes();
        AddShirts();
        AddYears();
        AddExitGate();

        // The flow handles Escape: at some gates, it offers to quit the game instead of closing the gate.
        _ui.CloseButtonGraphic = _panel.AddRect("Corner").At(-25, -25, 0, 0, TextAnchor.UpperRight);
        _ui._closeButton = _ui.CloseButtonGraphic.AddCross(takesEscape: false).At(-25, -25, 64, 64);
    }

    public Transform Root => _view.Transform;

    public AgeGateKeypad Keypad { get; }

    /// <summary>
    /// Like `Check`, this key is not in `Keypad._buttons`, and `Finish` does not connect it. The
    /// caller assigns both, either to the keypad or, for the mixed audience, to the gate itself.
    /// </summary>
    public TUIButton Erase { get; }

    public TUIButton Check { get; }

    private RectTransform Keys => (RectTransform)Keypad.Transform;

    /// <summary>Adds the controller, and the navigation by arrow keys.</summary>
    public void Finish<T>(Action<T>? author = null)
        where T : AgeGate, new()
    {
        // Shapes and shirts are hidden at this point, so without the inactive objects their groups
        // would be missing from the navigation.
        var groups = _panel.SceneObject.GetComponentsInChildren<NavigationGroup>(includeInactive: true);
        _canvas.AddComponent<AgeGateNavigationLayout>(layout =>
            (layout._navigationGroups, layout._closeButton) = ([.. groups], _ui._closeButton)
        );
        // Picks the key 5, the first shape and the middle shirt. With 23 buttons, `^5` is position
        // 18, and the shirts start at 14, so it is the fifth of nine. Any button added to the list
        // after the shirts would shift this choice.
        var (five, shape, shirt) = (Keypad._buttons[5], Keypad._buttons[10], Keypad._buttons[^5]);
        _view._eventSystem!.FirstByKeys = [shape, shirt, _ui.Dropdown!];
        var first = _view.AddComponent<AgeGateEventSystemInitializer>(first =>
            (first._eventSystem, first._defaultFirstSelected, first._shapeGateFirstSelected) = (
                _view._eventSystem,
                five,
                shape
            )
        );
        // The gate is added after everything that it refers to. `author` runs after the common
        // fields are set, so it can add to them or replace them.
        _view.AgeGate = _view.AddComponent<T>(gate =>
        {
            (gate._ageGateViewUI, gate.EventSystemInitializer) = (_ui, first);
            (gate._dropdown, gate._dropdownConfirm) = (_ui.Dropdown, _ui.DropdownConfirmButton);
            author?.Invoke(gate);
        });
    }

    private void AddWords()
    {
        var column = _panel.AddRect("Words").At(WordsX, 28, WordsWidth, 420).AsColumn(spacing: 14);
        // One layout serves both fields, so a change through either affects the whole column.
        _ui.VerticalLayout = _ui.RightTextVerticalLayout = column.GetComponent<ColumnLayout>()!;
        _ui.VerticalLayout.ChildAlignment = TextAnchor.MiddleCenter;
        _ui.AppImage = AddAppImage(column).Sized(height: 170);

        // The nesting lets parts be hidden separately: the heading alone, all titles, or the whole
        // message. The details are beside the titles, not inside them, so they can remain when the
        // titles are hidden.
        var message = column.AddRect("Message").AsColumn();
        var titles = message.AddRect("Titles").AsColumn(spacing: 10);
        var title = titles.AddRect("Heading").AsColumn(spacing: 10);
        _labels._topTitleText = title.AddText("TopTitle", "", s_words);
        _labels._middleTitleText = title.AddText(
            "MiddleTitle",
            "",
            Paper.Running with
            {
                Alignment = TextAnchor.MiddleCenter,
            }
        );
        _labels._titleText = title.AddText("Title", "", s_words with { Size = 28 });
        _labels._detailedMessage = Hidden(message.AddText("Details", "", s_words with { Size = 28 }));
        (_ui._challengeMessage, _ui._titleLayoutElement) = (message.SceneObject, titles.SceneObject);
        (_ui._titleText, _ui._detailedMessage) = (title.SceneObject, _labels._detailedMessage.SceneObject);

        // The interface gets the surrounding object and the labels get the text. Hiding the object
        // also hides the text inside it.
        var question = column.AddRect("Question").Sized(height: 110);
        _labels._challengePromptText = question.AddText("Prompt", "", Paper.Title, Paper.Blue);
        _ui.ChallengePromptText = question.SceneObject;

        var field = column.AddRect("Input").Sized(height: 88);
        field.AddField();
        _labels._userInputText = field
            .AddText("Typed", "", Paper.Title with { MinSize = 22 })
            .Inset(new Insets(12, 14));
        _ui.UserInputField = field.SceneObject;

        var small = Paper.Running with { Size = 22, Alignment = TextAnchor.MiddleCenter };
        // One text serves both fields. It is a child of the panel, not of the column, so the
        // column's layout does not move it.
        _ui.LeavingAppDisclaimerText = _labels._bottomTitleText = _panel
            .AddRect("Note")
            .At(WordsX, -210, WordsWidth, 64)
            .AddText("Leaving", "", small, Paper.Faint);
        var answer = _panel.AddText("Answer", "", small, Color.White).At(0, -300, 400, 30);
        _ui.DebugPromptText = answer.AddComponent<ChallengePromptDebugUI>(debug => debug._text = answer);
    }

    /// <summary>Adds the digits, arranged as on a telephone.</summary>
    private RectTransform AddNumbers()
    {
        var numbers = AddGroup(Keys, "Numbers", 225, 18);
        _ui.KeypadNumbers = numbers.SceneObject;
        for (var digit = 0; digit < 10; digit++)
        {
            // Zero takes place 10, the middle of the fourth row. Digit 7 has place 6, so column 0
            // and row 2 put it at (-128, -104). Zero is at (0, -208), between the erase key and
            // the checkmark, which `AddIconKey` puts at the same height.
            var place = digit == 0 ? 10 : digit - 1;
            var key = numbers
                .AddButton<AgeGateKeypadButton>($"Key{digit}", $"{digit}")
                .At((place % 3 - 1) * 128, (1 - place / 3) * 104, 116, 90);
            key._buttonNumber = digit;
            key.Text!.Inset(default).FontData = Paper.Title;
            // Digits are added in ascending order, so a key's position in both lists equals its
            // number.
            Keypad._buttons.Add(key);
            Keypad._buttonDigitTexts.Add(key.Text!);
        }

        return numbers;
    }

    private static TUIButton AddIconKey(RectTransform numbers, string icon, float x)
    {
        var key = numbers.AddButton(icon).At(x, -208, 116, 90);
        key.Face().AddIcon(icon, 64, Paper.Ink);
        return key;
    }

    private void AddShapes()
    {
        // `AddGroup` makes a group without a size. It is placed again with 380 x 380, so that the
        // coloured field has an area to fill.
        var shapes = Hidden(AddGroup(Keys, "Shapes", 205, -30)).At(205, -30, 380, 380);
        _ui.KeypadShapes = shapes.SceneObject;
        _ui.KeypadBackground = shapes
            .AddRect("Field")
            .AddComponent<TUIGrayscaleImage>(static field =>
                (field.Sprite, field.Color) = (Paper.Plate(28), Color.FromHex("3F8FE0"))
            );
        // Two rows of two. `i / 2` is an integer division, so shape 3 is at (88, -88). A step of
        // 176 leaves 26 between pictures of 150.
        for (var i = 0; i < 4; i++)
        {
            var button = AddPictureButton(
                shapes,
                $"Shape{i}",
                (i % 2 - 0.5f) * 176,
                (0.5f - i / 2) * 176,
                150,
                Color.White
            );
            button.AddComponent<PressedButtonEffect>(effect => effect._image = (TUIImage)button.TargetGraphic!);
        }
    }

    private void AddShirts()
    {
        var shirts = Hidden(AddGroup(Keys, "Shirts", 190, 0));
        _ui.KeypadTShirt = shirts.SceneObject;
        // Three rows of three around the group's middle, with a gap of 4 between shirts. The
        // fifth, at (0, 0), is the one that `Finish` selects.
        for (var i = 0; i < 9; i++)
        {
            var button = AddPictureButton(shirts, $"Shirt{i}", (i % 3 - 1) * 152, (1 - i / 3) * 152, 148, Paper.Blue);
            ((TUIImage)button.TargetGraphic!).Sprite = Paper.Icon("Shirt");
            // The print is a separate image on top of the shirt, so `ExitGateShirtGraphic` can
            // change it without touching the shirt.
            var print = button.RectTransform.AddImage("Print", null, Color.White).At(0, -8, 70, 70);
            button.AddComponent<ExitGateShirtGraphic>(graphic => graphic._targetImage = print);
        }
    }

    /// <summary>Adds a button that shows a picture. Its label holds the picture's name, and is never drawn.</summary>
    private TUIButton AddPictureButton(RectTransform parent, string name, float x, float y, float size, Color ring)
    {
        var area = parent.AddFill(name, Color.Clear).At(x, y, size, size).RectTransform;
        // The focus mark is added before the picture, so it lies behind it, and its inset of -6
        // lets it stick out by 6 on each side.
        var mark = Hidden(area.AddRect("Ring"));
        mark.AddPlate(ring.WithAlpha(0.45f), 20, inset: -6);
        var button = area.AddComponent<TUIButton>(button =>
        {
            (button.TargetGraphic, button.FocusMark) = (area.AddImage("Picture", null, Color.White), mark.SceneObject);
            // White leaves the picture's colours unchanged, so a disabled button does not look
            // dimmed.
            button.Colors = button.Colors with { Disabled = Color.White };
            button._text = Hidden(area.AddText("Label", "", Paper.Label));
        });
        area.AddComponent<SoundButtonEffect>(static effect =>
            effect.ReleasedSoundEffect = ScreenParts.Sound("Button_Up")
        );
        // The position in this list is decided by the order of the calls, which `Finish` depends
        // on.
        Keypad._buttons.Add(button);
        return button;
    }

    private void AddYears()
    {
        // Dropdown and confirm button are hidden one by one, not through their parent, so each can
        // be shown without the other.
        var years = _panel.AddRect("List").At(205, 0, 0, 0);
        _ui.DropdownConfirmButton = Hidden(years.AddButton("Confirm", look: KeyLook.Confirm).At(0, -40, 280, 84));
        _ui.DropdownConfirmButton.Face().AddIcon("Check", 64, Color.White);
        _ui.Dropdown = Hidden(years.AddDropdown("Years").At(0, 120, 380, 88));
    }

    /// <summary>
    /// The content and most parts in it are hidden separately, so showing the content alone reveals
    /// just the back arrow. The arrow's distance from the middle follows the aspect ratio: 4:3
    /// gives 384 * 4 / 3 - 70 = 442, the lower limit, and 16:9 would give about 613, which is cut
    /// to 588.
    /// </summary>
    private void AddExitGate()
    {
        var content = Hidden(_panel.AddRect("ExitGate"));
        _ui.ExitGateContent = content.SceneObject;
        _ui.ExitGateAppImage = AddAppImage(content).At(-235, 100, 200, 200);
        var sentence = Hidden(content.AddRect("Sentence").At(-235, -100, 360, 170).AsColumn(spacing: 6));
        _ui.ExitGateTitle = sentence.AddComponent<ExitGateTitleText>(title =>
        {
            title._firstPartText = sentence.AddText(
                "First",
                "",
                Paper.Running with
                {
                    Size = 28,
                    Alignment = TextAnchor.MiddleCenter,
                }
            );
            title._middlePart = sentence.AddText("Middle", "", s_words with { Size = 30 });
            title._endPart = sentence.AddText("End", "", s_words with { Size = 30 }, Paper.Blue);
        });
        _ui._exitGateESRBLogo = Hidden(content.AddRect("Rating").At(-400, -210, 60, 60).AsRatingLogo()).SceneObject;

        // The back button is in the screen's corner, or in the panel's if the screen is too narrow.
        _ui._exitGateBackButton = content
            .AddBackArrow()
            .At(-Math.Clamp(384f * Screen.Width / Screen.Height - 70, 442, 588), 305, 104, 104);
    }

    /// <summary>
    /// Each picture gets its own material, so a change for one does not show on the other.
    /// </summary>
    private static TUIImage AddAppImage(RectTransform parent)
    {
        var image = Hidden(parent.AddImage("App", null, Color.White));
        (image.Material, image.PreservesAspect) = (new Material("Zipvale/MaskedPicture"), true);
        return image;
    }

    /// <summary>
    /// The group is a point without a size, so the offsets of its children count from there. The
    /// navigation group is what `Finish` later collects.
    /// </summary>
    private static RectTransform AddGroup(RectTransform parent, string name, float x, float y)
    {
        var group = parent.AddRect(name).At(x, y, 0, 0);
        group.AddComponent<NavigationGroup>();
        return group;
    }

    /// <summary>
    /// Returns the part so that hiding fits into a chain of calls or an assignment. It deactivates
    /// the whole object, and with it all children.
    /// </summary>
    private static T Hidden<T>(T part)
        where T : Component
    {
        part.SceneObject.SetActive(false);
        return part;
    }
}
