/*
 * Gives the tween one way to read and write position and angle, whichever space it moves in. Place
 * picks a strategy when the routine begins: anchored if asked for and the transform is a
 * RectTransform, else local or world by IsLocal. The routine keeps that strategy to the end, so
 * changing those flags later has no effect on a running tween. Scale and camera size go through
 * View instead.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The spaces in which an object can be moved.</summary>
public partial class InterpolationAnimation
{
    private interface ITransformStrategy
    {
        Vector3 GetPosition();
        /// <summary>
        /// In degrees, from any turn: the routine shifts the result by full turns towards NewAngle,
        /// so 350 with a target of 10 starts from -10 and turns 20 degrees.
        /// </summary>
        Vector3 GetEuler();
        void SetPosition(Vector3 position);
        void SetEuler(Vector3 euler);
    }

    /// <summary>
    /// Differs from the local strategy in the position alone; the angle is relative to the parent
    /// in both.
    /// </summary>
    private readonly record struct AnchoredTransformStrategy(RectTransform Rect) : ITransformStrategy
    {
        public Vector3 GetPosition() => Rect.AnchoredPosition3D;

        public Vector3 GetEuler() => Rect.LocalEulerAngles;

        public void SetPosition(Vector3 position) => Rect.AnchoredPosition3D = position;

        public void SetEuler(Vector3 euler) => Rect.LocalEulerAngles = euler;
    }

    private readonly record struct LocalTransformStrategy(Transform Transform) : ITransformStrategy
    {
        public Vector3 GetPosition() => Transform.LocalPosition;

        public Vector3 GetEuler() => Transform.LocalEulerAngles;

        public void SetPosition(Vector3 position) => Transform.LocalPosition = position;

        public void SetEuler(Vector3 euler) => Transform.LocalEulerAngles = euler;
    }

    private readonly record struct WorldTransformStrategy(Transform Transform) : ITransformStrategy
    {
        public Vector3 GetPosition() => Transform.Position;

        public Vector3 GetEuler() => Transform.EulerAngles;

        public void SetPosition(Vector3 position) => Transform.Position = position;

        public void SetEuler(Vector3 euler) => Transform.EulerAngles = euler;
    }
}
