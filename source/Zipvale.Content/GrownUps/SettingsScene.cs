/*
 * Builds the settings page from code: a fixed header column on the left and a scrolling list on
 * the right. Build adds the header, fills the list through AddRows, and only then wires keyboard
 * navigation, because that step walks the rows that exist by then. The generic helpers at the end
 * attach a section component to a row and give it a container and an id. Rows that open something
 * also get a button effect with the same id.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.GrownUps;

/// <summary>The grown-ups' page: a column with title and back button, and the list of settings beside it.</summary>
[SceneName("Settings")]
internal sealed class SettingsScene : SceneRecipe
{
    /// <summary>
    /// Sets both the header's width and the page's left inset, so the list begins where the header
    /// ends.
    /// </summary>
    private const float HeaderWidth = 300;

    /// <summary>The width of the list, including room for the focus rings and the scroll bar.</summary>
    private const float ListWidth = 936;

    protected override void Build()
    {
        var view = new SceneObject("Settings").AddComponent<SettingsView>();
        var canvas = view.AddCanvas();
        // The negative inset extends the ground 400 units beyond the canvas on each side, so no
        // bare edge shows where the screen is larger than the canvas.
        canvas.AddFill("Ground", Paper.Ground).Inset(new Insets(-400));
        var back = AddHeader(canvas);

        var page = canvas.AddRect("Page").Inset(new Insets(HeaderWidth, 0, 0, 0)).AsRow();
        // Without this, the row would stretch the holder over the free width, and the list would
        // lose its fixed ListWidth.
        page.GetComponent<RowLayout>()!.ExpandsWidth = false;
        page.GetComponent<RowLayout>()!.ExpandsHeight = true;
        var holder = page.AddRect("Holder").Sized(width: ListWidth);
        var list = view._content = holder.AddScrollList("List").Content!;
        list.GetComponent<ColumnLayout>()!.Padding = new Insets(28, 38);
        AddRows(list);

        // Each direct child of the list becomes one navigation group, so this has to follow
        // AddRows. Nested rows share their parent's group: the three sound switches form one
        // group, and so do the website and network links under "Social".
        var groups = new List<NavigationGroup>();
        foreach (var row in list)
        {
            groups.Add(row.AddComponent<NavigationGroup>());
        }

        canvas.AddComponent<TavroSettingsNavigationLayout>(layout =>
            (layout._navigationGroups, layout._leftNavigationSelectable) = ([.. groups], back)
        );
        // Inactive controls are included, because some rows may be switched off at this point. The
        // back button is not among them, since it belongs to the header; the navigation layout
        // above receives it separately.
        view._eventSystem!.FirstByKeys = list.SceneObject.GetComponentsInChildren<Selectable>(includeInactive: true);
    }

    /// <summary>
    /// Both anchors lie on the canvas's left edge, and the negative right inset pulls the header
    /// out to HeaderWidth, at full height. In the same way, the "Edge" strip is anchored to the
    /// header's right side and reaches 2 units inwards. Returns the back button for the navigation
    /// layout.
    /// </summary>
    private static TUIButton AddHeader(RectTransform canvas)
    {
        var header = canvas
            .AddFill("Header", Paper.Sheet)
            .Between(Vector2.Zero, Vector2.UnitY, new Insets(0, 0, -HeaderWidth, 0))
            .RectTransform;
        header.AddFill("Edge", Paper.Edge).Between(Vector2.UnitX, Vector2.One, new Insets(-2, 0, 0, 0));
        var back = canvas.OnEscape(header.AddBackArrow().At(-55, 290, 104, 104));
        var title = header.AddText("Title", "", Paper.Title).At(0, 140, 270, 56);
        header.AddPicture("Characters/Voren").At(0, -130, 300, 300);
        var close = back.AddComponent<FlowButtonEffect>(static effect => effect.Action = GameConstants.FLOW_CLOSE_KEY);
        header.AddComponent<SettingsHeader>(part => (part._titleText, part._homeButtonFlowEffect) = (title, close));

        var small = Paper.Running with { Size = 22, Alignment = TextAnchor.MiddleCenter };
        var version = header.AddText("Version", "", small, Paper.Faint).At(0, -344, 280, 32);
        version.AddComponent<SettingsVersionText>(line => line._text = version);
        // The text is its own section container, so hiding the version section leaves the rest of
        // the header in place.
        AsSection<SettingsSection>(version, SectionIds.Version);
        var device = header.AddText("Device", "", small, Paper.Faint).At(0, -312, 290, 32);
        device.AddComponent<InternalDeviceText>(line => line._text = device);
        return back;
    }

    /// <summary>
    /// Rows appear in the order in which they are added here. To move a setting on the page, move
    /// its call.
    /// </summary>
    private static void AddRows(RectTransform list)
    {
        // The row is a section that contains further sections. Switching off the audio container
        // therefore hides all three tiles, while music or voices can also be hidden alone.
        var sound = list.AddRect("Sound").AsRow(CanvasControls.RowGap);
        AsSection<SettingsSection>(sound, SectionIds.Audio);
        AsSwitch<MusicSection>(sound.AddSwitchTile("Music", "SETTINGS_MUSIC"), SectionIds.Music);
        AsSwitch<SoundEffectsSection>(sound.AddSwitchTile("Sounds", "SETTINGS_SOUND_EFFECTS"));
        AsSwitch<VoiceoversSection>(sound.AddSwitchTile("Voices", "SETTINGS_VOICES"), SectionIds.Voiceovers);
        AsSwitch<SwitchPlayerSideSection>(list.AddSwitchRow("Side", "SETTINGS_PLAYER_SIDE"));
        AddLanguages(list);
        AddText<HowToPlaySection>(list, "HowToPlay", "SETTINGS_HOW_TO_PLAY", SectionIds.HowToPlay);
        AddPage<HelpAndFaqOpenUrlButtonEffect>(
            "Help",
            "SETTINGS_HELP_BUTTON",
            SectionIds.HelpAndFaq,
            SettingsUrlType.MoreFaq
        );
        AddPage<PrivacyPolicyButtonEffect>(
            "Privacy",
            "SETTINGS_PRIVACY_POLICY_BUTTON",
            SectionIds.PrivacyPolicy,
            SettingsUrlType.PrivacyPolicy
        );
        AddText<CreditsSection>(list, "Credits", "SETTINGS_CREDITS", SectionIds.Credits);

        // The rows from here to the rating are for a publisher. The built-in configuration disables them.
        AddPage<UserAgreementButtonEffect>(
            "Terms",
            "SETTINGS_USER_AGREEMENT_BUTTON",
            SectionIds.UserAgreement,
            SettingsUrlType.UserAgreement
        );
        AddLink<RateThisAppButtonEffect>(list, "Rate", "RATE_THIS_APP_YES", SectionIds.RateThisApp);
        var social = list.AddRect("Social").AsColumn(CanvasControls.RowGap);
        AsSection<SettingsSection>(social, SectionIds.Social);
        // AddLink returns the effect, so that the address can be set on it afterwards. The same
        // pattern follows for the other plain links.
        AddLink<OpenUrlButtonEffect>(social, "Website", "SETTINGS_WEBSITE", SectionIds.Website)._urlType =
            SettingsUrlType.Tavro;
        // Sections nest three deep here: a network link lies in "Networks", which lies in
        // "Social". A link shows only while both containers around it are active.
        var networks = social.AddRect("Networks").AsRow(CanvasControls.RowGap);
        AsSection<SettingsSection>(networks, SectionIds.SocialNetworking);
        AddLink<OpenUrlButtonEffect>(networks, "Facebook", "Facebook", SectionIds.Facebook)._urlType =
            SettingsUrlType.Facebook;
        AddLink<OpenUrlButtonEffect>(networks, "YouTube", "YouTube", SectionIds.Youtube)._urlType =
            SettingsUrlType.Youtube;
        AddLink<OpenUrlButtonEffect>(list, "MoreApps", "SETTINGS_MORE_APPS", SectionIds.MoreTavro)._urlType =
            SettingsUrlType.MoreApps;
        var tag = list.AddRect("Rating").Sized(height: 84);
        var logo = tag.AddFill("Logo", Color.Clear).At(0, 0, 64, 84).RectTransform.AsRatingLogo();
        logo.AddComponent<TUIButton>().AddComponent<SettingsESRBButtonEffect>();
        // The component sits on the list and not on the tag, so it stays active even when the
        // tag's object is switched off.
        list.AddComponent<ESRBTag>(part => part._tag = tag.SceneObject);

        var last = list.AddRect("Last").AsColumn(padding: new Insets(0, 16, 0, 0));
        var reset = last.AddButton("Reset", "SETTINGS_RESET", KeyLook.Warning);
        AsSection<ResetSection>(last, SectionIds.Reset, section => section._resetButton = reset);

        // Adds a link for a page that opens in the native web view, with a popup as the fallback.
        // It always adds to the outer list, so it cannot be used for nested rows.
        void AddPage<T>(string name, string label, string id, SettingsUrlType address)
            where T : UrlAltPopupButtonEffect, new()
        {
            var page = AddLink<T>(list, name, label, id);
            (page._urlType, page._useNativeWebView, page._fallsBackToPopup) = (address, true, true);
        }
    }

    private static void AddLanguages(RectTransform list)
    {
        // AddSection has already created the section component, so container and id are set on it
        // directly. AsSection would add a second one.
        var (section, content) = list.AddSection<LanguageSection>("Language", "SETTINGS_LANGUAGE");
        // With cells 196 wide and gaps of 12, four columns need 820 units. Five would need 1028,
        // more than ListWidth.
        var grid = content.AddRect("Languages").AsGrid(new Vector2(196, 60), new Vector2(12, 14));
        section._toggleGroup = grid.AddComponent<TUIToggleGroup>();
        section._togglePrefab = grid.AddToggle<LanguageToggleButton>("Template", "");
        // The template lies in the same grid as the toggles, so it must be inactive, or it would
        // take up a cell as an empty button.
        section._togglePrefab.SceneObject.SetActive(false);
        (section.SectionContainer, section.SectionId) = (section.SceneObject, SectionIds.Language);
    }

    private static void AddText<T>(RectTransform list, string name, string label, string id)
        where T : TextSection, new()
    {
        var (section, content) = list.AddSection<T>(name, label);
        (section.SectionContainer, section.SectionId) = (section.SceneObject, id);
        section._contentDisplay = content.AddTextContent("Text");
    }

    /// <summary>
    /// The id goes to both the section and the button effect, so that the row and its action refer
    /// to the same configuration entry. T only has to supply the action; the section is a plain
    /// SettingsSection.
    /// </summary>
    private static T AddLink<T>(RectTransform parent, string name, string label, string id)
        where T : AgeGateButtonEffect, new()
    {
        var row = parent.AddLinkRow(name, label);
        AsSection<SettingsSection>(row, id);
        return row.AddComponent<T>(effect => effect.ConfigID = id);
    }

    private static void AsSwitch<T>(TUIToggleSwitch row, string id = "")
        where T : ToggleSwitchSection, new() => AsSection<T>(row, id, section => section._toggleSwitch = row);

    /// <summary>
    /// Makes the row its own container, so hiding the section hides the whole row. The callback
    /// runs after container and id are set, and fills in the fields that only T has.
    /// </summary>
    private static void AsSection<T>(Component row, string id, Action<T>? author = null)
        where T : SettingsSection, new() =>
        row.AddComponent<T>(section =>
        {
            (section.SectionContainer, section.SectionId) = (row.SceneObject, id);
            author?.Invoke(section);
        });
}
