/*
 * Builds the tweens that Acrobat plays, each from the Transform it is handed. Goals are worked out
 * while a sequence is being built, not when its steps begin, so the animal must stand in its
 * resting pose at the call. The acts end where they began, apart from whole turns, which lets them
 * be repeated.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Animations that demonstrate sequences, loops, shakes, punches and paths.</summary>
internal static class Acts
{
    public static Tween OneAfterAnother(Transform animal) =>
        new Sequence(animal)
            .Append(Up(animal, 0.7f))
            .Append(Down(animal))
            .Append(animal.TurnBy(new Vector3(0, 360, 0), 0.7f).SetEase(Ease.InOutBack));

    /// <summary>
    /// The fall is inserted at 0.3, just as the 0.3-second rise ends, and the 0.62-second turn
    /// spans both.
    /// </summary>
    public static Tween Together(Transform animal) =>
        new Sequence(animal)
            .Append(Up(animal, 0.8f))
            .Join(animal.TurnBy(new Vector3(0, 360, 0), 0.62f).SetEase(Ease.InOutSine))
            .Insert(0.3f, Down(animal));

    /// <summary>
    /// The rise at 0.25 cuts into the stretch, which lasts from 0.2 to 0.4.
    /// </summary>
    public static Tween Overlapping(Transform animal) =>
        new Sequence(animal)
            .Append(animal.ScaleTo(new Vector3(1.25f, 0.65f, 1.25f), 0.2f))
            .Append(animal.ScaleTo(new Vector3(0.85f, 1.25f, 0.85f), 0.2f))
            .Insert(0.25f, Up(animal, 0.9f))
            .Insert(0.45f, animal.ScaleTo(1, 0.5f).SetEase(Ease.OutElastic))
            .Append(Down(animal));

    public static Tween AgainAndAgain(Transform animal) =>
        new Sequence(animal).Append(Up(animal, 0.45f, 0.16f)).Append(Down(animal, 0.16f)).SetLoops(4);

    /// <summary>
    /// An even number of loops ends upright; an odd one would leave the animal tilted.
    /// </summary>
    public static Tween ThereAndBack(Transform animal) =>
        animal.TurnLocalTo(new Vector3(0, 0, 24), 0.3f).SetEase(Ease.InOutSine).SetLoops(6, LoopKind.BackAndForth);

    /// <summary>
    /// Four further quarter turns make 360 degrees, so the animal faces its old way again.
    /// </summary>
    public static Tween Further(Transform animal) =>
        animal.TurnBy(new Vector3(0, 90, 0), 0.4f).SetEase(Ease.OutBack).SetLoops(4, LoopKind.Further);

    public static Tween Shaken(Transform animal) => animal.ShakeRotation(1.2f, new Vector3(0, 0, 16), 12);

    public static Tween Punched(Transform animal) => animal.PunchScale(new Vector3(0.35f, -0.3f, 0.35f), 1.2f, 5);

    public static Tween Nudged(Transform sign) => sign.PunchScale(new Vector3(0.07f), 0.7f, 4);

    /// <summary>Moves the animal round its place in three leaps.</summary>
    public static Tween AlongAPath(Transform animal)
    {
        var home = animal.Position;
        return new Sequence(animal)
            .Append(Leap(new Vector3(0.35f, 0, -0.6f)))
            .Append(Leap(new Vector3(-0.4f, 0, -0.6f)))
            .Append(Leap(default));

        Tween Leap(Vector3 to)
        {
            // Each goal is an offset from home, not from the last landing, so `default` leads
            // exactly back.
            var goal = home + to;
            return animal.FollowPath([home + to / 2 + Vector3.UnitY * 0.8f, goal], 0.5f).SetEase(Ease.InOutSine);
        }
    }

    private static Tween Up(Transform animal, float height, float seconds = 0.3f) =>
        animal.MoveYTo(animal.Position.Y + height, seconds).SetEase(Ease.OutQuad);

    /// <summary>
    /// Reads the height before any rise has run, so the goal is the ground, not the top of the
    /// leap.
    /// </summary>
    private static Tween Down(Transform animal, float seconds = 0.3f) =>
        animal.MoveYTo(animal.Position.Y, seconds).SetEase(Ease.InQuad);
}
