using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>
/// The window of sugar glass at the end of the great hall. Each lane has its own half, so that the train that comes
/// second also bursts through glass.
/// </summary>
internal sealed class RoseWindow(Stage stage)
{
    /// <summary>The distance from a train's middle to its nose.</summary>
    private const float Nose = 14;

    public void Add()
    {
        // Unlike other marks, this one faces the plan's direction even in a reversed race, because the glass reverses
        // its forces itself.
        var frame = stage.Mark("Rose window", Castle.Window);
        frame.Rotation = Rotations.Look(stage.Plan.At(Castle.Window).Forward with { Y = 0 });
        var model = stage.Add("RoseWindow", frame, seenFrom: float.PositiveInfinity);
        Transform[] panes =
        [
            .. model.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Select(static pane => pane.Transform),
        ];
        foreach (var pane in panes)
        {
            Lamps.Brighten(pane);
        }

        var left = Array.FindAll(panes, static pane => pane.LocalPosition.X < -0.1f);
        AddHalf(frame, Lane.Left, left);
        AddHalf(frame, Lane.Right, [.. panes.Except(left)]);
    }

    private void AddHalf(Transform frame, Lane lane, Transform[] panes)
    {
        var (whole, broken) = (new SceneObject("Whole", frame), new SceneObject("Broken", frame));
        var impact = new SceneObject("Impact", frame).Transform;
        impact.LocalPosition = new Vector3((int)lane * TrackPlan.LaneOffset, 16, 0);
        var hit = stage.Events.On(lane, "Window", stage.Events.Before(Castle.Window, Nose));
        var splinters = Splinters(impact);
        TrackEvents.Add<GlassExplosionTrackAttachedEventComponent>(
            hit,
            glass =>
            {
                (glass._completeGlassObject, glass._completeBrokenGlassObject) = (whole, broken);
                (glass._leftImpactAnchor, glass._rightImpactAnchor) = (impact, impact);
                (glass._explosionDuration, glass._smallGlassParticles) = (1.8f, splinters);
                (glass._minZForce, glass._maxZForce, glass._distanceForMinZForce) = (30, 150, 70);
                glass._maxRadiusForce = 70;
                foreach (var pane in panes)
                {
                    pane.SetParent(whole.Transform);
                    var piece = new SceneObject(pane.Name, broken.Transform).Transform;
                    piece.LocalPosition = pane.LocalPosition;
                    var copy = SceneObject.Copy(pane.SceneObject, piece).Transform;
                    (copy.LocalPosition, copy.LocalScale) = (Vector3.Zero, new Vector3(Planting.ModelScale));
                    glass._glassPieceContainers.Add(piece);
                    glass._glassPieceRotationAnchors.Add(copy);
                }
            }
        );
        broken.SetActive(false);
        TrackEvents.AddSound(hit, "ChillyCastle_Window", isForAll: true);
    }

    /// <summary>Adds splinters in six colours. The first emitter plays the others, which are its children.</summary>
    private ParticleEmitter Splinters(Transform impact)
    {
        var first = Color(impact, 1).From(new Vector3(0, 14, 0), new Vector3(0, 0.35f, stage.Events.Direction));
        for (var color = 2; color <= 6; color++)
        {
            Color(first.Transform, color).From(default, Vector3.UnitZ);
        }

        return first;

        static ParticleEmitter Color(Transform parent, int color)
        {
            var splinters = Bursts.Pieces(parent, $"GlassShard{color}", 12, 8, 210);
            (splinters.Radius, splinters.Drag, splinters.Gravity) = (18, 0.9f, new Vector3(0, -45, 0));
            splinters.Lifetime = (1.6f, 2.6f);
            return splinters;
        }
    }
}
