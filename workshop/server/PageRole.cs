namespace Zipvale.Workshop.Server;

/// <summary>Serves the pages for grown-ups: help, privacy, terms and rating.</summary>
internal sealed class PageRole(string configurations)
{
    private readonly PageTexts _pages = new(configurations);

    public void Map(IEndpointRouteBuilder routes) => routes.MapGet("/pages/{name}", Show);

    private IResult Show(string name) =>
        _pages.Write(name) is { } html ? Results.Text(html, Html.ContentType) : Results.NotFound();
}
