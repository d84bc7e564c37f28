/*
 * Starts the game at its legal step with the development server's documents loaded, then leads to
 * a menu whose buttons open the age gates, the settings, both notices and the rating.
 * GrownUpsShowcase prepares configurations, page responses and flow nodes; GrownUpsMenu builds the
 * buttons and a news text. Gates report their result in that text through Closed, and MenuView
 * redirects web addresses to it. The menu depends on the flow and documents that Open has
 * prepared, and its notice buttons call back into GrownUpsShowcase.
 */
using System.Net;
using System.Numerics;
using System.Text.Json.Nodes;
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Workshop.Server;

namespace Zipvale.Showcases;

/// <summary>Opens every gate, both legal notices, the rating and the settings with all rows.</summary>
[SceneName("Showcase/GrownUps", About = "every gate, both legal notices, the rating and all rows of the settings")]
internal sealed class GrownUpsShowcase : GameShowcase
{
    private static readonly string s_configurations = new ServerOptions("").Configurations;

    /// <summary>
    /// The documents that the development server serves only when its option `--documents` names them.
    /// </summary>
    private static readonly ConfigurationFolder s_documents = new(
        s_configurations,
        [ServerOptions.GrownUpDocuments],
        static () => PretendServer.Address
    );

    protected override void Open()
    {
        // The three documents are loaded before the flow is launched, so the legal step and the
        // menu already work with these settings.
        foreach (
            var configuration in new DynamicConfiguration[]
            {
                SettingsInitializer.Configuration!,
                AgeGateInitializer.Configuration!,
                RateThisAppManager.Instance.Config,
            }
        )
        {
            configuration.LoadFromJsonString(s_documents.Read(configuration.Key).Text);
        }

        // Requests are answered in the process, with the last path segment as the page name; an
        // address ending in /pages/privacy asks for "privacy". The host and the rest of the path
        // are ignored.
        HttpRequest.Exchange = static (request, _) => Task.FromResult(AnswerPage(request.RequestUri!.Segments[^1]));

        // The menu takes the title's place, so that the legal step leads back to it.
        var flow = FlowManager.Instance;
        flow.AppQuitConfirmationDialog = new AppQuitConfirmationDialog();
        flow.Launch(null, null, "LEGAL", useLoading: false);
        flow.Views["MAIN_MENU"] = new ViewNode("MAIN_MENU", GrownUpsMenu.Name, null, true, "", false);
    }

    /// <summary>Clears the last confirmation, so that the notice is shown again.</summary>
    public static void ShowLegalNotice(bool isModern)
    {
        // Both saved entries must go before the flow action at the end, or the earlier
        // confirmation would still count.
        SaveManager.Instance.Remove(LegalRequirementsManager.SaveKeys.LastShownConfigKey);
        SaveManager.Instance.Remove("Update-");
        var legal = LegalRequirementsManager.Configuration!;
        // The served document is parsed anew on each call and only UseNewPopup is changed, so the
        // other settings stay as served and nothing carries over from the previous choice.
        var document = JsonNode.Parse(s_documents.Read(legal.Key).Text)!;
        document["UseNewPopup"] = isModern;
        legal.LoadFromJsonString(document.ToJsonString());
        FlowManager.Instance.TriggerAction("GO_TO_LEGAL");
    }

    /// <summary>
    /// A name for which Write returns null gets status 404 instead of an empty page.
    /// </summary>
    private static HttpResponseMessage AnswerPage(string name) =>
        new PageTexts(s_configurations, s_documents).Write(name) is { } html
            ? new() { Content = new StringContent(html, null, "text/html") }
            : new(HttpStatusCode.NotFound);
}

/// <summary>The menu in place of the title. It displays web addresses instead of opening them.</summary>
[SceneName(Name)]
internal sealed class GrownUpsMenu : SceneRecipe
{
    public const string Name = "GrownUpsMenu";

    protected override void Build()
    {
        var view = new SceneObject(Name).AddComponent<MenuView>();
        var canvas = view.AddCanvas();
        canvas.AddFill("Ground", Paper.Ground);
        var news = view.News = canvas.AddText("News", "", Paper.Label, Paper.Blue).At(0, 320, 960, 44);
        var grid = canvas.AddRect("Choices").At(0, -30, 1000, 600).AsGrid(new Vector2(310, 76), new Vector2(16, 18));
        // Default and CustomMixedAudienceGate get no button; the other enum values each get one,
        // so a new challenge type appears here without further changes.
        foreach (
            var type in Enum.GetValues<AgeGateChallengeType>()
                .Except([AgeGateChallengeType.Default, AgeGateChallengeType.CustomMixedAudienceGate])
        )
        {
            Add(type.ToString(), () => ShowGate(type, news));
        }

        Add("Settings", static () => FlowManager.Instance.TriggerAction(SettingsView.FlowAction));
        Add("Notice", static () => GrownUpsShowcase.ShowLegalNotice(isModern: true));
        Add("PlainNotice", static () => GrownUpsShowcase.ShowLegalNotice(isModern: false));
        Add("Rating", static () => RateThisAppManager.Instance.TriggerRateThisApp());
        Add("Sprites", () => ShowSpriteGate(news));

        // The object's name gets the prefix "Open" while the label stays bare: "Settings" becomes
        // the object OpenSettings.
        void Add(string name, Action open) => grid.AddButton("Open" + name, name).Released += _ => open();
    }

    private static void ShowSpriteGate(TUIText news)
    {
        // Swaps the flow's AGE_GATE node for one that loads the sprite scene. The usual node's
        // actions are copied, so the ways out of the gate stay the same. Closed puts the usual
        // node back, which is why the handler is attached before the gate is shown.
        var flow = FlowManager.Instance;
        var usual = flow.Views["AGE_GATE"];
        var sprites = flow.Views["AGE_GATE"] = new ViewNode("AGE_GATE", SpriteGateScene.Name, null, false, "", false);
        sprites.Actions.AddRange(usual.Actions, overwrite: true);
        var gate = new AgeGateBuilder();
        gate.Closed += result => (flow.Views["AGE_GATE"], news.Value) = (usual, $"Sprites: {result}");
        gate.ShowAgeGate();
    }

    private static void ShowGate(AgeGateChallengeType type, TUIText news)
    {
        // All gates receive the same parameters, whatever their type; only the Age type enters
        // through a different flow action.
        var gate = new AgeGateBuilder
        {
            ChallengeType = type,
            FlowAction =
                type == AgeGateChallengeType.Age ? "GO_TO_MIXED_AUDIENCE_AGE_GATE" : AgeGateBuilder.DefaultFlowAction,
            ChallengeParameters =
            {
                [DropdownChallenge.AgeRangeKey] = 100,
                [DropdownChallenge.MinimumAgeKey] = 18,
                [ExitGateImageChallenge.AppNameKey] = "Zipvale",
                [PictureChallenge.ImageKey] = Resources.Load<Texture2D>("Textures/Icon"),
            },
        };
        gate.Closed += result => news.Value = $"{type}: {result}";
        gate.ShowAgeGate();
    }

    private sealed class MenuView : TUIView
    {
        /// <summary>
        /// Field initializers run before Start, so this holds the opener that was in place when the
        /// view was created, and OnApplicationQuit can put it back.
        /// </summary>
        private readonly Func<string, bool> _opener = Browser.Opener;

        public TUIText News { get; set; } = null!;

        protected override void Start()
        {
            base.Start();
            // Browser keeps this delegate after the menu's scene is gone, hence the OrNull check
            // on the text. Returning true reports the address as opened.
            Browser.Opener = address =>
            {
                News.OrNull()?.SetValue(address);
                return true;
            };
        }

        protected override void OnApplicationQuit() => Browser.Opener = _opener;
    }
}
