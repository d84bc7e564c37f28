/*
 * Builds one page per call from JSON documents. Write checks the name against the title table,
 * collects the body from document paragraphs or the question list, and adds links to the other
 * pages. Nothing is cached, so the files are read again for each page.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace Zipvale.Workshop.Server;

/// <summary>Generates the maker's pages for grown-ups from the game's English texts, anew each time.</summary>
public sealed class PageTexts(string configurations, ConfigurationFolder served)
{
    /// <summary>
    /// The order here is the order of the links on a page. The keys serve as page names and as
    /// relative link targets.
    /// </summary>
    private static readonly OrderedDictionary<string, string> s_titles = new()
    {
        ["help"] = "Help",
        ["privacy"] = "Privacy policy",
        ["terms"] = "Terms of use",
        ["rating"] = "Age rating",
    };

    /// <summary>The HTML of a page, or null for an unknown name.</summary>
    public string? Write(string name)
    {
        if (!s_titles.TryGetValue(name, out var title))
        {
            return null;
        }

        // Unknown names have returned already, so the default covers "privacy". A title added
        // without a case here would show the privacy policy.
        var text = name switch
        {
            "help" => HowToPlay() + Html.Element("h2", "If something does not work") + Paragraphs("HelpAndFaq"),
            "terms" => Paragraphs("UserAgreement"),
            "rating" => Html.Element("p", "Zipvale is suitable for all ages.") + Paragraphs("PrivacyPolicy"),
            _ => Paragraphs("PrivacyPolicy"),
        };
        var links = s_titles
            .Where(page => page.Key != name)
            .Select(static page => $"""<li><a href="{page.Key}">{page.Value}</a></li>""");
        return Html.Page(title, $"{Html.Element("h1", title)}{text}<ul>{string.Concat(links)}</ul>");
    }

    private string HowToPlay()
    {
        var texts = JsonNode.Parse(File.ReadAllText(Path.Combine(configurations, "Localization/en/texts.json")))!;
        var html = new StringBuilder();
        // Entries hold text ids, not texts. A missing list adds nothing, and an id without a text
        // gives an empty element.
        foreach (var entry in Read("Help")["HowToPlay"]?.AsArray() ?? [])
        {
            html.Append(Html.Element("h2", (string?)texts[(string?)entry?["Question"] ?? ""]));
            html.Append(Html.Element("p", (string?)texts[(string?)entry?["Answer"] ?? ""]));
        }

        return html.ToString();
    }

    private string Paragraphs(string document) =>
        string.Concat(
            (Read(document)["en"]?["Content"]?.AsArray() ?? []).Select(static line => Html.Element("p", (string?)line))
        );

    private JsonNode Read(string document) => JsonNode.Parse(served.Read(document).Text)!;
}
