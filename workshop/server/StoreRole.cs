using System.Text;

namespace Zipvale.Workshop.Server;

/// <summary>Stands in for an app store's page: shows which game was asked for, and with which parameters.</summary>
internal sealed class StoreRole(ContentRole content)
{
    public void Map(IEndpointRouteBuilder routes) => routes.MapGet("/store/apps/details", Show);

    private static string Letters(string text) => string.Concat(text.Where(char.IsAsciiLetterOrDigit));

    private IResult Show(HttpRequest request)
    {
        var package = request.Query["id"].ToString();
        var name = package.Split('.')[^1];
        var html = new StringBuilder(
            """<p style="background: #ffd83d; padding: 1em">This is a stand-in for a store. Nothing can be installed.</p>"""
        );
        html.Append(Html.Element("h1", name));
        foreach (var picture in PicturesOf(name))
        {
            html.Append($"""<img src="/content/{Html.Escape(picture)}" alt="" style="height: 12em; margin: .3em">""");
        }

        html.Append("<dl>");
        foreach (var (parameter, value) in request.Query)
        {
            html.Append(Html.Element("dt", parameter)).Append(Html.Element("dd", value));
        }

        html.Append("</dl>");
        html.Append(
            Html.Element(
                "p",
                $"To pretend that it is installed, add the line {package} to installed-packages.txt in the game's data folder."
            )
        );
        return Html.Page(name, html.ToString());
    }

    /// <summary>The icon and the poster: the first PNG and the first JPEG that have the game's name in their path.</summary>
    private IEnumerable<string> PicturesOf(string name) =>
        content
            .PublicFiles.Keys.Where(path =>
                name.Length > 0 && Letters(path).Contains(name, StringComparison.OrdinalIgnoreCase)
            )
            .Where(static path => Path.GetExtension(path) is ".png" or ".jpg")
            .OrderByDescending(Path.GetExtension)
            .DistinctBy(Path.GetExtension);
}
