using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Tweens of a transform's position, rotation and scale.</summary>
public static class TransformTweens
{
    public static ValueTween MoveTo(this Transform self, Vector3 position, float seconds) =>
        new ValueTween<Vector3, Vector3Math>(
            self,
            () => self.Position,
            value => self.Position = value,
            position,
            seconds
        );

    public static ValueTween MoveBy(this Transform self, Vector3 offset, float seconds) =>
        self.MoveTo(offset, seconds).SetRelative();

    public static ValueTween MoveLocalTo(this Transform self, Vector3 position, float seconds) =>
        new ValueTween<Vector3, Vector3Math>(
            self,
            () => self.LocalPosition,
            value => self.LocalPosition = value,
            position,
            seconds
        );

    public static ValueTween MoveYTo(this Transform self, float y, float seconds) =>
        Axis(self, () => self.Position, value => self.Position = value, 1, y, seconds);

    public static ValueTween MoveLocalXTo(this Transform self, float x, float seconds) =>
        Axis(self, () => self.LocalPosition, value => self.LocalPosition = value, 0, x, seconds);

    public static ValueTween MoveLocalYTo(this Transform self, float y, float seconds) =>
        Axis(self, () => self.LocalPosition, value => self.LocalPosition = value, 1, y, seconds);

    public static ValueTween MoveLocalZTo(this Transform self, float z, float seconds) =>
        Axis(self, () => self.LocalPosition, value => self.LocalPosition = value, 2, z, seconds);

    public static ValueTween ScaleTo(this Transform self, Vector3 scale, float seconds) =>
        new ValueTween<Vector3, Vector3Math>(
            self,
            () => self.LocalScale,
            value => self.LocalScale = value,
            scale,
            seconds
        );

    public static ValueTween ScaleTo(this Transform self, float scale, float seconds) =>
        self.ScaleTo(new Vector3(scale), seconds);

    public static ValueTween ScaleXTo(this Transform self, float x, float seconds) =>
        Axis(self, () => self.LocalScale, value => self.LocalScale = value, 0, x, seconds);

    public static ValueTween ScaleYTo(this Transform self, float y, float seconds) =>
        Axis(self, () => self.LocalScale, value => self.LocalScale = value, 1, y, seconds);

    /// <summary>Turns the shortest way to a rotation in the world.</summary>
    public static ValueTween TurnTo(this Transform self, Quaternion rotation, float seconds) =>
        new ValueTween<Quaternion, RotationMath>(
            self,
            () => self.Rotation,
            value => self.Rotation = value,
            rotation,
            seconds
        );

    /// <summary>Turns the shortest way to a rotation within the parent.</summary>
    public static ValueTween TurnLocalTo(this Transform self, Quaternion rotation, float seconds) =>
        new ValueTween<Quaternion, RotationMath>(
            self,
            () => self.LocalRotation,
            value => self.LocalRotation = value,
            rotation,
            seconds
        );

    public static ValueTween TurnLocalTo(this Transform self, Vector3 eulerAngles, float seconds) =>
        self.TurnLocalTo(Rotations.FromEuler(eulerAngles), seconds);

    /// <summary>
    /// Turns by a number of degrees, which may exceed a full turn, about the object's own axes or the world's.
    /// </summary>
    public static ValueTween TurnBy(this Transform self, Vector3 eulerAngles, float seconds, Space space = Space.Self)
    {
        var start = Quaternion.Identity;
        var turned = Vector3.Zero;
        var hasBegun = false;
        return new ValueTween<Vector3, Vector3Math>(
            self,
            () =>
            {
                start =
                    hasBegun ? start
                    : space == Space.Self ? self.LocalRotation
                    : self.Rotation;
                hasBegun = true;
                return turned;
            },
            value =>
            {
                turned = value;
                var turn = Rotations.FromEuler(value);
                if (space == Space.Self)
                {
                    self.LocalRotation = start * turn;
                }
                else
                {
                    self.Rotation = turn * start;
                }
            },
            eulerAngles,
            seconds
        );
    }

    /// <summary>Moves along a smooth curve through points in the world.</summary>
    public static PathTween FollowPath(this Transform self, Vector3[] points, float seconds, int resolution = 10) =>
        new(self, points, seconds, resolution);

    public static Tween ShakePosition(
        this Transform self,
        float seconds,
        Vector3 strength,
        int vibrato = 10,
        float randomness = 90,
        bool isFading = true
    ) =>
        SwingTween.Shake(
            self,
            seconds,
            () => self.LocalPosition,
            value => self.LocalPosition = value,
            strength,
            vibrato,
            randomness,
            isFading
        );

    public static Tween ShakeRotation(
        this Transform self,
        float seconds,
        Vector3 strength,
        int vibrato = 10,
        float randomness = 90,
        bool isFading = true
    ) =>
        SwingTween.Shake(
            self,
            seconds,
            () => self.LocalEulerAngles,
            value => self.LocalEulerAngles = value,
            strength,
            vibrato,
            randomness,
            isFading
        );

    public static Tween ShakeScale(
        this Transform self,
        float seconds,
        Vector3 strength,
        int vibrato = 10,
        float randomness = 90,
        bool isFading = true
    ) =>
        SwingTween.Shake(
            self,
            seconds,
            () => self.LocalScale,
            value => self.LocalScale = value,
            strength,
            vibrato,
            randomness,
            isFading
        );

    public static Tween PunchPosition(
        this Transform self,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) =>
        SwingTween.Punch(
            self,
            seconds,
            () => self.LocalPosition,
            value => self.LocalPosition = value,
            strength,
            vibrato,
            elasticity
        );

    public static Tween PunchScale(
        this Transform self,
        Vector3 strength,
        float seconds,
        int vibrato = 10,
        float elasticity = 1
    ) =>
        SwingTween.Punch(
            self,
            seconds,
            () => self.LocalScale,
            value => self.LocalScale = value,
            strength,
            vibrato,
            elasticity
        );

    private static ValueTween Axis(
        Transform self,
        Func<Vector3> get,
        Action<Vector3> set,
        int axis,
        float to,
        float seconds
    ) =>
        new ValueTween<float, FloatMath>(
            self,
            () => get()[axis],
            value =>
            {
                var vector = get();
                vector[axis] = value;
                set(vector);
            },
            to,
            seconds
        );
}
