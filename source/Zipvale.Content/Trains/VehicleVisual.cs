/*
 * Builds the object tree that engines and wagons share: root, centre, body and, innermost, a copy
 * of the model. Build then adds the wheel and body animation, and a TrainVisual that holds the
 * anchors for other code. Subclasses supply a model folder, may offer stunts, and may add their
 * own parts in Complete.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>What engines and wagons share: a model with anchors and wheels, on a body that can flip.</summary>
internal abstract class VehicleVisual(GameEnums.eTrainIDs train, string name, string folder) : Template
{
    public string Model { get; } = folder + name;

    protected GameEnums.eTrainIDs Train { get; } = train;

    protected string Name { get; } = name;

    public override void Build(SceneObject root)
    {
        var template = Resources.Load<SceneObject>(Model);
        // Without a model the root stays bare: it gets no TrainVisual, and Complete isn't called.
        if (template == null)
        {
            Log.Error($"There is no model {Model}.");
            return;
        }

        // The body turns about its middle, not about the rails.
        var height = PlaceOf(template, "CENTER").Y;
        // The centre is raised and the model lowered by the same height. If CENTER lies 10 above
        // the rails, the centre goes to y = 10 and the model to y = -10, which puts the model's
        // origin back on the rails.
        var center = Child(root.Transform, "Center", new Vector3(0, height, 0));
        var body = Child(center, "Body", Vector3.Zero);
        var model = SceneObject.Copy(template, body);
        model.Transform.LocalPosition = new Vector3(0, -height, 0);
        model.Transform.LocalScale = new Vector3(Planting.ModelScale);
        // Dressing comes after scaling, because the shadow takes its scale from the model's world
        // scale.
        var renderers = VehicleLook.Dress(model, root.Transform);
        // One animator serves both the motion and the wheel controller, so both act on the same
        // wheels.
        var speed = model.AddComponent<Animator>();
        var motion = model.AddComponent<VehicleMotion>(motion =>
            (motion._model, motion._wheelAnimator) = (Name, speed)
        );
        var animation = root.AddComponent<TrainAnimationController>(animation =>
        {
            animation._trainWheelAnimationController = root.AddComponent<TrainWheelAnimationController>(wheels =>
                wheels._wheelAnimators = [speed]
            );
            animation._trainBodyAnimationController = root.AddComponent<TrainBodyAnimationController>(stunts =>
                (stunts._animationAnchor, stunts._possibleStunts) = (body, [.. Stunts])
            );
        });
        root.AddComponent<TrainVisual>(visual =>
        {
            visual._trainID = Train;
            visual._trainRenderers = renderers;
            visual._bodyAnimationAnchor = body;
            visual._trainAnimationController = animation;
            visual._frontAnchor = model.Transform.Find("FRONT");
            visual._backAnchor = model.Transform.Find("BACK");
            visual._topAnchor = model.Transform.Find("TOP");

            // Both anchors are outside the body, because the whirlwind makes the body a child of the one on the ground,
            // and afterwards of the centre again.
            visual._centerAnchor = center;
            visual._frontGroundAnchor = Child(root.Transform, "FrontGround", PlaceOf(template, "FRONT_GROUND"));

            // Separate anchors, because the flames would take on the scale of the model's own points.
            visual._fireBoostLeftWheelAnchor = Child(
                body,
                "LeftWheel",
                PlaceOf(template, "WHEEL_FIRE.L") - center.LocalPosition
            );
            // Subtracting the centre turns a place measured from the model's origin into one
            // measured from the body: with a centre at y = 10, a wheel at (5, 3, 8) goes to (5,
            // -7, 8).
            visual._fireBoostRightWheelAnchor = Child(
                body,
                "RightWheel",
                PlaceOf(template, "WHEEL_FIRE.R") - center.LocalPosition
            );
            // This stays last, because overrides read the anchors set above.
            Complete(root, visual, model.Transform, motion);
        });
    }

    /// <summary>
    /// Empty by default, so a vehicle that doesn't override this gets no possible stunts of its
    /// own.
    /// </summary>
    protected virtual IEnumerable<TrainBodyAnimationController.eStuntType> Stunts => [];

    protected virtual void Complete(SceneObject root, TrainVisual visual, Transform model, VehicleMotion motion) { }

    protected static Transform Child(Transform parent, string name, Vector3 position)
    {
        var child = new SceneObject(name, parent).Transform;
        child.LocalPosition = position;
        return child;
    }

    /// <summary>
    /// Anchors are read from the unscaled template, hence the multiplication by the model's scale.
    /// A missing anchor gives zero, so a model without CENTER turns about its origin.
    /// </summary>
    private static Vector3 PlaceOf(SceneObject model, string anchor) =>
        model.Transform.Find(anchor) is { } found ? found.LocalPosition * Planting.ModelScale : Vector3.Zero;
}
