/*
 * Answers /store/apps/details with a page built from the query and one configuration document. The
 * id parameter is compared with the StoreKey of the creatives in that document; a match supplies
 * the title and up to two pictures. Without a match the page still appears, with the id as its
 * title. The query's parameters are then listed, id included.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace Zipvale.Workshop.Server;

/// <summary>Stands in for an app store's page: shows which game was requested, and with which parameters.</summary>
internal sealed class StoreRole(ConfigurationFolder documents)
{
    public void Map(IEndpointRouteBuilder routes) => routes.MapGet("/store/apps/details", Show);

    /// <summary>
    /// Only the first entry counts; a missing node, an empty array or a null first entry gives an
    /// empty string, so the caller can append the result unchecked.
    /// </summary>
    private static string Picture(JsonNode? creatives) =>
        creatives is JsonArray and [{ } first, ..]
            ? $"""<img src="/content/prod/{Html.Escape((string?)first["URI"])}" alt="" style="height: 12em; margin: .3em">"""
            : "";

    private IResult Show(HttpRequest request)
    {
        var package = request.Query["id"].ToString();
        var game = FindGame(package);
        var name = (string?)game?["EndCardText"] ?? package;
        var html = new StringBuilder(
            """<p style="background: #ffd83d; padding: 1em">A stand-in for developers. This game does not exist.</p>"""
        );
        html.Append(Html.Element("h1", name)).Append(Picture(game?["IconURI"])).Append(Picture(game?["ImageURI"]));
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
        return Results.Text(Html.Page(name, html.ToString()), Html.ContentType);
    }

    private JsonNode? FindGame(string package)
    {
        try
        {
            // If Creatives is missing or not an object, the cast gives null and the lookup ends
            // without a match.
            var games = JsonNode.Parse(documents.Read("TavroNetworkCreatives").Text)!["Creatives"] as JsonObject;
            return games
                ?.Select(static game => game.Value)
                .FirstOrDefault(game => (string?)game?["StoreKey"] == package);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }
}
