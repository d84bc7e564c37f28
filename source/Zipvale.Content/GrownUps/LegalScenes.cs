/*
 * Builds two scenes for the legal notice: the step after the splash, and the dialog with the
 * notice itself. The step reads LegalView.IsNoticeDue once, while it is built, to choose between a
 * furnished background and a plain white cover. The dialog takes its frame from
 * DialogScene.Furnish, then hangs the notice, the links and the rating logo on the view's fields.
 */
using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.GrownUps;

/// <summary>
/// The step between splash and title. If no notice is due, it is plain white, like the end of the film before it, so
/// that nobody notices it.
/// </summary>
[SceneName("Legal")]
internal sealed class LegalScene : SceneRecipe
{
    protected override void Build()
    {
        var root = new SceneObject("Legal", typeof(LegalView)).Transform;
        if (LegalView.IsNoticeDue)
        {
            ScreenParts.AddBackground(root, z: 0.9f);
            ScreenParts.AddPicture(
                ScreenParts.AddGroup(root, "Guard", -570, -200).HeldToSide(),
                "Characters/Voren",
                300,
                300
            );
        }
        else
        {
            ScreenParts.AddCover(root, "White", Color.White, 0);
        }
    }
}

/// <summary>The dialog of the legal notice.</summary>
[SceneName("LegalPrompt")]
internal sealed class LegalPromptScene : SceneRecipe
{
    protected override void Build()
    {
        var view = new SceneObject("LegalPrompt").AddComponent<LegalPromptView>(static view =>
            view._shouldCloseOnFocusGain = false
        );
        // The lines below use the view's button, message and containers without null checks, so
        // the dialog has to be furnished first.
        var texts = DialogScene.Furnish(view);
        view._confirmButton!.AddComponent<TelemetryEventButtonEffect>();

        var notice = view._tmpText = view._messageContainer!.AddText("Notice", "", view._message!.FontData);
        notice.IsRaycastTarget = true;
        notice.AddComponent<LinkHandler>(handler => handler._text = notice);

        var links = texts.AddRect("Links").AsColumn(CanvasControls.RowGap);
        var link = links.AddLinkRow("Link", "");
        // This row is only the template for the links. It has no text of its own, so it stays
        // inactive and does not show as an empty row.
        link.SceneObject.SetActive(false);
        var effect = link.AddComponent<OpenLinkButtonEffect>(effect => effect._text = link.Text);
        view._linkPrefab = link.AddComponent<LegalLink>(legal =>
            (legal._text, legal._buttonEffect) = (link.Text!, effect)
        );
        (view._linkParent, view._linkAnchor) = (links.SceneObject, links);

        // The logo hangs on the parent of the buttons' container, outside its layout, so it keeps
        // its corner and does not push the buttons aside.
        view._esrbLogo = ((RectTransform)view._buttonsContainer!.Parent!)
            .AddFill("Rating", Color.Clear)
            .OutsideLayout()
            .At(70, 82, 64, 84, TextAnchor.LowerLeft);
        view._esrbLogo.RectTransform.AsRatingLogo().AddComponent<TUIButton>().AddComponent<ESRBButtonEffect>();
    }
}
