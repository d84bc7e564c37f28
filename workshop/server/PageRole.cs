namespace Zipvale.Workshop.Server;

/// <summary>Serves the pages for grown-ups: help, privacy, terms and rating.</summary>
internal sealed class PageRole(PageTexts pages)
{
    public void Map(IEndpointRouteBuilder routes) => routes.MapGet("/pages/{name}", Show);

    private IResult Show(string name) =>
        pages.Write(name) is { } html ? Results.Text(html, Html.ContentType) : Results.NotFound();
}
