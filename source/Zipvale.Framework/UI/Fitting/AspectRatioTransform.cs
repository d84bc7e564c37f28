using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Adapts a layout to the screen's aspect ratio: shows or hides some objects, and moves, scales and rotates others.
/// </summary>
public class AspectRatioTransform : Component
{
    private const int AspectPrecision = 1000;

    /// <summary>If false, the layout stays as it is until <see cref="Rescale"/> is called.</summary>
    internal bool _rescaleOnCreate = true;

    internal List<Transformer> _transformers = [];

    private int _previousAspectRatio;

    public void Rescale()
    {
        if (_transformers.Count == 0 || CameraManager.IsInstanceNull || CameraManager.Instance.GUICamera == null)
        {
            return;
        }

        _previousAspectRatio = CurrentAspect();
        foreach (var transformer in _transformers)
        {
            transformer.Apply(_previousAspectRatio);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (_rescaleOnCreate)
        {
            Rescale();
        }
    }

    /// <summary>Adapts the layout again when a window has changed its shape.</summary>
    protected override void Update()
    {
        base.Update();
        var isFollowing = _transformers.Count > 0 && (_rescaleOnCreate || _previousAspectRatio != 0);
        if (isFollowing && !CameraManager.IsInstanceNull && CurrentAspect() != _previousAspectRatio)
        {
            Rescale();
        }
    }

    private static int CurrentAspect() =>
        CameraManager.Instance.GUICamera is var camera && camera != null ? KeyOf(camera.Aspect) : 0;

    /// <summary>Converts an aspect ratio to thousandths, rounded down. Ratios are compared in this form.</summary>
    private static int KeyOf(float aspect) => (int)MathF.Floor(aspect * AspectPrecision);

    /// <summary>The changes for a range of aspect ratios, whose ends are given as width and height.</summary>
    [Serializable]
    public class Transformer
    {
        internal Vector2 _aspectMin = new(4, 3);
        internal Vector2 _aspectMax = new(16, 9);
        internal ClampMode _clampMode = ClampMode.ClampToRange;
        internal List<Activator> _activators = [];
        internal List<Transformable> _transformables = [];

        public Transformer() { }

        public Transformer(Vector2 aspectMin, Vector2 aspectMax) => (_aspectMin, _aspectMax) = (aspectMin, aspectMax);

        /// <summary>
        /// Whether the changes also apply outside the range: to all other aspect ratios, to none, or to wider ones.
        /// </summary>
        public enum ClampMode
        {
            AllAspects = 0,
            ClampToRange = 1,
            ClampToMinOnly = 2,
            ClampToMaxOnly = 3,
        }

        public void Apply(int currentAspect)
        {
            var (min, max) = (KeyOf(_aspectMin.X / _aspectMin.Y), KeyOf(_aspectMax.X / _aspectMax.Y));
            var applies =
                currentAspect >= min && currentAspect < max
                || _clampMode switch
                {
                    ClampMode.AllAspects => true,
                    ClampMode.ClampToMinOnly => currentAspect > min,
                    ClampMode.ClampToMaxOnly => currentAspect >= max,
                    _ => false,
                };
            if (!applies)
            {
                return;
            }

            foreach (var activator in _activators)
            {
                activator.Apply();
            }

            ApplyTransformables(min == max ? 0 : Math.Clamp((float)(currentAspect - min) / (max - min), 0, 1));
        }

        public void ApplyTransformables(float ratio)
        {
            foreach (var transformable in _transformables)
            {
                transformable.Apply(ratio);
            }
        }
    }

    /// <summary>Objects that are shown or hidden.</summary>
    [Serializable]
    public class Activator
    {
        internal SceneObject[] _roots = [];
        internal bool _isActive = true;

        public Activator() { }

        public Activator(SceneObject[] roots) => _roots = roots;

        public void Apply()
        {
            foreach (var root in _roots)
            {
                root.SetActive(_isActive);
            }
        }
    }

    /// <summary>Objects whose scale, position or rotation is interpolated over the range.</summary>
    [Serializable]
    public class Transformable
    {
        internal Transform[] _roots = [];
        internal bool _scale;
        internal MinMaxFloat _scaleRange = new(1, 1);

        /// <summary>Whether each axis is scaled separately. Ignored if <see cref="_scale"/> is set.</summary>
        internal bool _splitAxes;
        internal Vector3 _scaleMin = Vector3.One;
        internal Vector3 _scaleMax = Vector3.One;
        internal bool _reposition;
        internal Vector3 _localPositionMin;
        internal Vector3 _localPositionMax;
        internal bool _rotate;
        internal Vector3 _localRotationMin;
        internal Vector3 _localRotationMax;

        public Transformable() { }

        public Transformable(Transform[] roots) => _roots = roots;

        public void Apply(float ratio)
        {
            foreach (var root in _roots)
            {
                if (_scale)
                {
                    root.LocalScale = new Vector3(_scaleRange.Lerp(ratio));
                }
                else if (_splitAxes)
                {
                    root.LocalScale = Vector3.Lerp(_scaleMin, _scaleMax, ratio);
                }

                if (_reposition)
                {
                    root.LocalPosition = Vector3.Lerp(_localPositionMin, _localPositionMax, ratio);
                }

                if (_rotate)
                {
                    root.LocalEulerAngles = Vector3.Lerp(_localRotationMin, _localRotationMax, ratio);
                }
            }
        }
    }
}
