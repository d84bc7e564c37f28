/*
 * Provides the sets that the films are recorded from: races whose interface is not drawn, and a
 * splash made of timed tweens. FilmSetShowcase feeds its constructor's track and trains into the
 * properties that RaceShowcase reads in Open, so a new set needs only values. SplashSet opens no
 * race; it builds the greeting and starts the hop and the letters from one shared delay.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

/// <summary>
/// A real race without buttons. "workshop/films/shoot" records the game's films from these showcases.
/// </summary>
internal abstract class FilmSetShowcase(eTrackTypes track, eTrainIDs hero, eTrainIDs rival) : RaceShowcase
{
    protected override eTrackTypes Track => track;
    protected override (eTrainIDs One, eTrainIDs Two) Trains => (hero, rival);

    protected override void Open()
    {
        base.Open();
        // A mask of 0 selects no layer, so this camera draws nothing, while its object stays there
        // for code that asks for it.
        CameraManager.Instance.GUICamera!.LayerMask = 0;
    }
}

/// <summary>
/// Mode and direction are inherited: single player, forwards.
/// </summary>
[SceneName("Showcase/FilmFunnelTunnel", About = "the set of the films, without buttons")]
internal sealed class FunnelTunnelSet() : FilmSetShowcase(eTrackTypes.FUNNEL_TUNNEL, eTrainIDs.VOREN, eTrainIDs.PELDOR);

[SceneName("Showcase/FilmDaringDocks", About = "the set of the films, without buttons")]
internal sealed class DaringDocksSet() : FilmSetShowcase(eTrackTypes.DARING_DOCKS, eTrainIDs.ORLETTE, eTrainIDs.ZIBB);

[SceneName("Showcase/FilmChillyCastle", About = "the set of the films, without buttons")]
internal sealed class ChillyCastleSet() : FilmSetShowcase(eTrackTypes.CHILLY_CASTLE, eTrainIDs.ROSKA, eTrainIDs.OLKA);

/// <summary>
/// The same pair of trains as in RoaringFallsShowcase.
/// </summary>
[SceneName("Showcase/FilmRoaringFalls", About = "the set of the films, without buttons")]
internal sealed class RoaringFallsSet() : FilmSetShowcase(eTrackTypes.ROARING_FALLS, eTrainIDs.DUMLO, eTrainIDs.TULKA);

/// <summary>
/// Begins with the same picture as the start-up screen; then the engine hops, and the maker's name comes letter by
/// letter.
/// </summary>
[SceneName("Showcase/FilmSplash", About = "the set of the maker's splash")]
internal sealed class SplashSet : GameShowcase
{
    /// <summary>Seconds before the engine hops. The film's first frame is taken shortly before the hop.</summary>
    private const float Wait = 1.1f;

    protected override void Open()
    {
        var set = ScreenParts.AddGroup(null, "Set");
        Greeting.Build(set);
        var icon = set.Find("Icon")!;
        // Kept from before the hop, so that each step scales the original size and not the result
        // of the last step.
        var size = icon.LocalScale;
        // Linear, because Hop shapes the movement itself. It runs from 1.1 to 2 seconds.
        Tweens.Float(0, 1, 0.9f, Hop).SetEase(Ease.Linear).SetDelay(Wait);

        (string Letter, float X)[] name = [("T", -190), ("a", -105), ("v", -2), ("r", 88), ("o", 178)];
        foreach (var (index, (letter, x)) in name.Index())
        {
            var shown = ScreenParts.AddWords(set, letter, x, -175, 170).Transform;
            // Must be read before the scale is set to zero, as it is the size to grow back to.
            var fullSize = shown.LocalScale;
            shown.LocalScale = Vector3.Zero;
            // The letters start at 1.4, 1.5, 1.6, 1.7 and 1.8 seconds, the first of them during
            // the hop.
            shown.ScaleTo(fullSize, 0.3f).SetEase(Ease.OutBack).SetDelay(Wait + 0.3f + index * 0.1f);
        }

        void Hop(float share)
        {
            // One sine wave that dies away. At a share of 0.25 it is 0.75, so the icon is at 117.5
            // and stretched to 1.09 in height; at 0.75 it is -0.25, which gives a lower second hop
            // to 72.5 and a slight squash. At 0 and 1 the icon rests at 50 in its own size.
            var spring = MathF.Sin(share * MathF.Tau) * (1 - share);
            icon.LocalPosition = icon.LocalPosition with { Y = 50 + 90 * MathF.Abs(spring) };
            icon.LocalScale = size * new Vector3(1 - 0.12f * spring, 1 + 0.12f * spring, 1);
        }
    }
}
