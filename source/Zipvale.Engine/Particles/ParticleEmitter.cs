using System.Numerics;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>
/// A particle system: steam, sparkles, confetti. Particles are billboards that face the camera, or meshes. Changes to
/// the start values, such as speed and size, apply to new particles only.
/// </summary>
public sealed class ParticleEmitter : Renderer
{
    private static readonly List<ParticleEmitter> s_emitting = [];

    private Particle[] _particles = [];
    private GpuInstance[] _instances = [];
    private Vector3 _lastPosition;
    private float _time;
    private float _due;
    private int _burst;

    /// <summary>Particles per second.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>Bursts of many at once, at times within the duration.</summary>
    public (float Time, int Count)[] Bursts { get; set; } = [];

    /// <summary>Length of one loop; without <see cref="IsLooping"/> the emitter ends there.</summary>
    public float Duration { get; set; } = 5;

    public bool IsLooping { get; set; } = true;

    /// <summary>Whether it starts when its object is activated.</summary>
    public bool PlaysOnActivation { get; set; } = true;

    public int MaxParticles { get; set; } = 200;

    public Between Lifetime { get; set; } = 1;

    public Between Speed { get; set; } = 1;

    public Vector3 MinSize { get; set; } = Vector3.One;

    public Vector3 MaxSize { get; set; } = Vector3.One;

    /// <summary>The colours from which each particle takes a random one.</summary>
    public Gradient Colors { get; set; } = new();

    public EmitterShape Shape { get; set; }

    public float Radius { get; set; }

    /// <summary>Half the opening of the cone, in degrees.</summary>
    public float Angle { get; set; } = 20;

    public Vector3 BoxSize { get; set; } = Vector3.One;

    /// <summary>Acceleration, such as gravity, in the particles' space: the world, or the emitter's own.</summary>
    public Vector3 Gravity { get; set; }

    /// <summary>Drag: the share of the current speed that is lost per second.</summary>
    public float Drag { get; set; }

    /// <summary>Share of the emitter's own speed that particles take with them.</summary>
    public float Inheritance { get; set; }

    public Between Rotation { get; set; } = 0;

    public Between Spin { get; set; } = 0;

    public Curve SizeOverLife { get; set; } = Curve.One;

    public Gradient ColorOverLife { get; set; } = new();

    /// <summary>Stretches particles along their movement by this share of their speed.</summary>
    public float Stretch { get; set; }

    /// <summary>Simulates in world space: particles stay behind when the emitter moves.</summary>
    public bool IsInWorld { get; set; } = true;

    /// <summary>The mesh of each particle; without one it is a billboard that faces the camera.</summary>
    public Mesh? Mesh { get; set; }

    /// <summary>Turns the mesh to face the camera, as billboards always do.</summary>
    public bool FacesCamera { get; set; }

    /// <summary>
    /// Whether particles shrink away as they get between the camera and the emitter, or close enough to fill the view.
    /// </summary>
    public bool SparesView { get; set; }

    /// <summary>
    /// The distance by which particles are drawn farther from the camera than they are, so that, for example, a halo
    /// stays behind its object from every side.
    /// </summary>
    public float DepthOffset { get; set; }

    /// <summary>Cameras further from the emitter than this do not draw its particles.</summary>
    public float MaxDistance { get; set; } = float.PositiveInfinity;

    public bool IsPlaying { get; private set; }

    public bool IsPaused { get; private set; }

    /// <summary>True while it emits; living particles may remain after it has stopped.</summary>
    public bool IsEmitting { get; private set; }

    public int Count { get; private set; }

    /// <summary>The living particles, to be read and changed.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, Count);

    public override Bounds LocalBounds => default;

    public override Bounds Bounds
    {
        get
        {
            var space = IsInWorld ? Matrix4x4.Identity : Transform.LocalToWorld;
            if (Count == 0)
            {
                return new Bounds(Transform.Position, Vector3.Zero);
            }

            var (min, max, largest) = (new Vector3(float.MaxValue), new Vector3(float.MinValue), 0f);
            foreach (ref readonly var particle in Particles)
            {
                min = Vector3.Min(min, particle.Position);
                max = Vector3.Max(max, particle.Position);
                largest = MathF.Max(largest, particle.StartSize.Length());
            }

            var room = new Vector3(largest * MathF.Max(SizeOverLife.Max, 1));
            return Bounds.FromMinMax(min - room, max + room).Transformed(space);
        }
    }

    /// <summary>
    /// Starts, or resumes after a pause; does nothing while playing. Applies to emitters below it too.
    /// </summary>
    public void Play(bool withChildren = true)
    {
        if (!IsEmitting)
        {
            (_time, _due, _burst) = (0, 0, 0);
            _lastPosition = Transform.Position;
        }

        (IsPlaying, IsPaused, IsEmitting) = (true, false, true);
        ForChildren(withChildren, static emitter => emitter.Play());
    }

    public void Pause(bool withChildren = true)
    {
        IsPaused = IsPlaying;
        ForChildren(withChildren, static emitter => emitter.Pause());
    }

    /// <summary>Stops emitting; living particles run to their end.</summary>
    public void StopEmitting(bool withChildren = true)
    {
        IsEmitting = false;
        ForChildren(withChildren, static emitter => emitter.StopEmitting());
    }

    /// <summary>Stops at once and removes all particles.</summary>
    public void Clear(bool withChildren = true)
    {
        (IsPlaying, IsPaused, IsEmitting, Count) = (false, false, false, 0);
        ForChildren(withChildren, static emitter => emitter.Clear());
    }

    /// <summary>Emits a number of particles now, regardless of the rate.</summary>
    public void Emit(int count)
    {
        for (var i = 0; i < count && Count < MaxParticles; i++)
        {
            Bear(Transform.Position, Vector3.Zero);
        }

        IsPlaying |= count > 0;
    }

    internal static void RunFrame()
    {
        foreach (var emitter in CollectionsMarshal.AsSpan(s_emitting))
        {
            if (emitter is { IsPlaying: true, IsPaused: false })
            {
                emitter.Step(Time.DeltaTime);
            }
        }
    }

    /// <summary>Returns the size at which a particle is drawn.</summary>
    /// <param name="depth">The particle's distance from the camera along the view direction.</param>
    /// <param name="ownDepth">The emitter's distance, measured in the same way.</param>
    internal Vector3 SizeFor(in Particle particle, float depth, float ownDepth)
    {
        var size = particle.StartSize * SizeOverLife.Evaluate(particle.Age);
        return SparesView ? size * ShareLeft(depth, ownDepth, particle.StartSize.X) : size;
    }

    protected internal override void Draw(DrawList list)
    {
        if (Count == 0 || SharedMaterial == null || Vector3.Distance(Transform.Position, list.Eye) > MaxDistance)
        {
            return;
        }

        var mesh = Mesh == null ? Mesh.Quad : Mesh;
        if (!list.Wants(mesh, SharedMaterial))
        {
            return;
        }

        if (_instances.Length < Count)
        {
            _instances = new GpuInstance[_particles.Length];
        }

        var space = IsInWorld ? Matrix4x4.Identity : Transform.LocalToWorld;
        var facing = Rotations.Look(list.Forward);
        var nearest = float.MaxValue;
        var ownDepth = Vector3.Dot(Transform.Position - list.Eye, list.Forward);
        for (var i = 0; i < Count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var position = Vector3.Transform(particle.Position, space);
            var depth = Vector3.Dot(position - list.Eye, list.Forward);
            var size = SizeFor(particle, depth, ownDepth);
            var placement =
                Stretch > 0
                    ? StretchedAlong(Vector3.TransformNormal(particle.Velocity, space), list.Forward, size)
                    : Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(TurnOf(particle, facing));
            position += list.Forward * DepthOffset;
            placement.Translation = position;
            _instances[i] = new GpuInstance(
                placement,
                particle.StartColor * ColorOverLife.Evaluate(particle.Age) * Tint
            );
            nearest = MathF.Min(nearest, depth + DepthOffset);
        }

        list.Add(mesh, SharedMaterial, _instances.AsSpan(0, Count), nearest);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        s_emitting.Add(this);
        if (PlaysOnActivation)
        {
            Play(withChildren: false);
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_emitting.Remove(this);
        Clear(withChildren: false);
    }

    private void Step(float seconds)
    {
        Age(seconds);
        var position = Transform.Position;
        if (IsEmitting && seconds > 0)
        {
            EmitDue(seconds, position);
        }

        _lastPosition = position;
        IsPlaying = IsEmitting || Count > 0;
    }

    private void Age(float seconds)
    {
        var slowing = MathF.Max(1 - Drag * seconds, 0);
        for (var i = Count - 1; i >= 0; i--)
        {
            ref var particle = ref _particles[i];
            particle.RemainingLifetime -= seconds;
            if (particle.RemainingLifetime <= 0)
            {
                // Moves the last particle into the gap: their order does not matter.
                particle = _particles[--Count];
                continue;
            }

            particle.Velocity = (particle.Velocity + Gravity * seconds) * slowing;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
        }
    }

    private void EmitDue(float seconds, Vector3 position)
    {
        var velocity = (position - _lastPosition) / seconds * Inheritance;
        _time += seconds;
        _due += Rate * seconds;
        while (_burst < Bursts.Length && Bursts[_burst].Time <= _time)
        {
            _due += Bursts[_burst++].Count;
        }

        var count = (int)_due;
        _due -= count;
        for (var i = 0; i < count && Count < MaxParticles; i++)
        {
            // New particles are spread over the emitter's movement in this frame, which gives an even trail.
            Bear(Vector3.Lerp(_lastPosition, position, (i + 1f) / count), velocity);
        }

        if (_time >= Duration)
        {
            (_time, _burst) = (_time - Duration, 0);
            IsEmitting = IsLooping;
        }
    }

    private void Bear(Vector3 origin, Vector3 inherited)
    {
        if (Count == _particles.Length)
        {
            Array.Resize(ref _particles, Math.Max(MaxParticles, 1));
        }

        var (offset, direction) = Leave();
        var speed = Speed.Pick();
        var lifetime = Lifetime.Pick();
        _particles[Count++] = new Particle
        {
            Position = IsInWorld ? origin + Transform.DirectionToWorld(offset * Transform.WorldScale) : offset,
            Velocity = (IsInWorld ? Transform.DirectionToWorld(direction) : direction) * speed + inherited,
            StartSize = Vector3.Lerp(MinSize, MaxSize, Dice.Value),
            StartColor = Colors.Evaluate(Dice.Value),
            StartLifetime = lifetime,
            RemainingLifetime = lifetime,
            Rotation = Rotation.Pick(),
            Spin = Spin.Pick(),
        };
    }

    /// <summary>The start position and direction of a particle.</summary>
    private (Vector3 Offset, Vector3 Direction) Leave()
    {
        var around = Dice.Value * MathF.Tau;
        switch (Shape)
        {
            case EmitterShape.Sphere:
                var height = Dice.Range(-1f, 1f);
                var ring = MathF.Sqrt(1 - height * height);
                var outwards = new Vector3(ring * MathF.Cos(around), height, ring * MathF.Sin(around));
                return (outwards * Radius * MathF.Cbrt(Dice.Value), outwards);
            case EmitterShape.Rim:
                var spoke = new Vector3(MathF.Cos(around), 0, MathF.Sin(around));
                return (spoke * Radius, spoke);
            case EmitterShape.Box:
                var corner = new Vector3(Dice.Value - 0.5f, Dice.Value - 0.5f, Dice.Value - 0.5f);
                return (corner * BoxSize, Vector3.UnitZ);
            default:
                var spread = MathF.Sqrt(Dice.Value);
                var side = new Vector3(MathF.Cos(around), MathF.Sin(around), 0);
                var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(Angle * spread));
                return (side * spread * Radius, side * sine + Vector3.UnitZ * cosine);
        }
    }

    private static float ShareLeft(float depth, float ownDepth, float size) =>
        MathF.Min(
            Interpolation.InverseLerp(size * 3, size * 7, depth),
            ownDepth > 0 ? Interpolation.InverseLerp(0.62f, 0.97f, depth / ownDepth) : 1
        );

    private Quaternion TurnOf(in Particle particle, Quaternion facing)
    {
        if (Mesh == null || FacesCamera)
        {
            return facing * Rotations.FromEuler(0, 0, particle.Rotation);
        }

        return particle.Rotation == 0
            ? Quaternion.Identity
            : Rotations.FromEuler(particle.Rotation * 0.7f, particle.Rotation, particle.Rotation * 0.4f);
    }

    /// <summary>
    /// Places a billboard so that its upper edge points along its movement, with a length that grows with its speed.
    /// </summary>
    private Matrix4x4 StretchedAlong(Vector3 velocity, Vector3 view, Vector3 size)
    {
        var along = velocity.NormalizedOrZero();
        var across = Vector3.Cross(along, view).NormalizedOrZero() * size.X;
        along *= size.Y + velocity.Length() * Stretch;
        return new Matrix4x4(
            across.X,
            across.Y,
            across.Z,
            0,
            along.X,
            along.Y,
            along.Z,
            0,
            -view.X,
            -view.Y,
            -view.Z,
            0,
            0,
            0,
            0,
            1
        );
    }

    private void ForChildren(bool isWanted, Action<ParticleEmitter> action)
    {
        if (isWanted)
        {
            ForNextBelow(Transform, action);
        }
    }

    /// <summary>Skips objects without an emitter, which may group others.</summary>
    private static void ForNextBelow(Transform parent, Action<ParticleEmitter> action)
    {
        foreach (var child in parent)
        {
            if (child.SceneObject.GetComponent<ParticleEmitter>() is { } emitter)
            {
                action(emitter);
            }
            else
            {
                ForNextBelow(child, action);
            }
        }
    }
}
