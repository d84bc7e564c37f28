using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Selection;

/// <summary>A test that starts at the title, and uses the carousels of the screens that follow.</summary>
public abstract class MenuTest : PlayTest
{
    protected static GameStatusService Status => Services.GameStatusService;

    /// <summary>Starts the game, and taps a button of the title.</summary>
    protected void Open(string button, string view, QualityTier tier = QualityTier.High)
    {
        StartGame(tier);
        OpenFromTitle(button, view);
    }

    protected void OpenFromTitle(string button, string view)
    {
        WaitForView("MAIN_MENU");
        Play(2.5f);
        Tap(button);
        WaitForView(view);
    }

    protected void WaitForRest(ZVLBaseScrollController carousel) =>
        WaitUntil(() => carousel.CanClickOnElements && !carousel.ScrollItemController.IsScrolling, 10);

    /// <summary>Returns the rows whose cards are lit.</summary>
    protected static IEnumerable<int> FindLitRows(ZVLBaseScrollController carousel) =>
        Enumerable
            .Range(0, carousel.RowCount)
            .Where(row =>
                carousel.GetRow(row).FirstAnchor.AnchoredItem!.GetComponent<ZVLScrollerElement>()!.IsCardHighlighted
            );

    /// <summary>Returns the first active component of this type on or below the object of that name.</summary>
    protected static T Shown<T>(string path)
        where T : Component => Find(path)!.GetComponentInChildren<T>()!;

    /// <summary>Moves a finger by this many pixels. A finger that rests before it lifts gives no momentum.</summary>
    protected static void Swipe(Vector2 from, Vector2 way, int frames = 10, bool rests = false)
    {
        FingerDown(from.X, from.Y);
        Play();
        for (var i = 1; i <= frames; i++)
        {
            var at = from + way * i / frames;
            FingerMove(at.X, at.Y);
            Play();
        }

        if (rests)
        {
            Play(1);
        }

        FingerUp(from.X + way.X, from.Y + way.Y);
        Play();
    }
}
