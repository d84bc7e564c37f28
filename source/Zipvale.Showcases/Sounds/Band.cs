/*
 * Plays a looping tune whose volume drives everything else: the musicians sway in proportion to
 * it, and notes appear only above 0.3. Play fades that volume, and Update derives the beat from
 * the position in the tune, so that movement and sound cannot drift apart. Answer plays a touched
 * musician's solo through a source of its own, which the fades leave alone. The tune, tempo and
 * musicians have to be set before OnCreate, which reads them to prepare the sources and sizes.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Musicians who sway to their tune while it is heard, and send out notes.</summary>
internal sealed class Band : Component
{
    private const float FadeSeconds = 1.8f;

    private static readonly string[] s_noteColors = ["FF5A6E", "FFC93C", "7FE3D4", "FFFFFF", "B98BFF"];

    internal AudioClip? _tune;
    internal float _tempo;
    internal List<(Transform Body, AudioClip? Voice)> _musicians = [];

    /// <summary>
    /// Holds each musician's scale at rest, at the same index as in _musicians; Update needs both
    /// lists to match.
    /// </summary>
    private readonly List<Vector3> _sizes = [];
    private AudioSource _source = null!;
    private AudioSource _solo = null!;
    private ParticleEmitter _notes = null!;
    private int _beat;

    /// <summary>Muffles the band when its cut-off frequency is lowered.</summary>
    public AudioLowPassFilter Filter { get; private set; } = null!;

    /// <summary>Fades the tune in or out.</summary>
    public void Play(bool isOn)
    {
        if (isOn && !_source.IsPlaying)
        {
            _source.Play();
        }

        // Ends a fade still under way, whose completion could otherwise pause a tune that has just
        // been turned on again. The new fade starts from the volume reached so far.
        Tweens.Kill(_source);
        Tweens
            .Float(() => _source.Volume, volume => _source.Volume = volume, isOn ? 1 : 0, FadeSeconds, _source)
            .SetEase(Ease.InOutSine)
            .OnComplete(() =>
            {
                if (!isOn)
                {
                    _source.Pause();
                }
            });
    }

    /// <summary>Plays the solo of the touched musician; false when none was touched.</summary>
    public bool Answer(SceneObject touched)
    {
        foreach (var (body, voice) in _musicians)
        {
            if (body.SceneObject == touched)
            {
                _solo.PlayOneShot(voice);
                body.PunchPosition(new Vector3(0, 22, 0), 0.7f, 3, 0.4f);
                return true;
            }
        }

        return false;
    }

    protected override void OnCreate()
    {
        _source = AddComponent<AudioSource>(source =>
            (source.Clip, source.IsLooping, source.Volume) = (_tune, true, 0)
        );
        // Lies above the range of human hearing, so the band starts out unmuffled.
        Filter = AddComponent<AudioLowPassFilter>(filter => filter.CutoffFrequency = 22000);
        _solo = new SceneObject("Solo", Transform).AddComponent<AudioSource>();
        // With a rate of 0 the emitter makes nothing by itself; each note comes from Emit in
        // Update.
        _notes = new SceneObject("Notes", Transform).AddComponent<ParticleEmitter>(notes =>
        {
            (notes.Rate, notes.MaxParticles, notes.PlaysOnActivation) = (0, 60, false);
            (notes.Mesh, notes.FacesCamera, notes.SharedMaterial) = (Note(), true, Material.Lit);
            notes.Colors = new Gradient([.. s_noteColors.Select(Color.FromHex)]);
            (notes.Lifetime, notes.Speed, notes.Drag) = ((1.6f, 2.6f), (14, 26), 0.4f);
            (notes.Shape, notes.Angle) = (EmitterShape.Cone, 24);
            (notes.Rotation, notes.Spin) = ((-25, 25), (-25, 25));
            (notes.MinSize, notes.MaxSize) = (new Vector3(14), new Vector3(20));
            // A note grows during the first 15% of its life and shrinks away during the last
            // quarter.
            notes.SizeOverLife = new Curve((0, 0), (0.15f, 1), (0.75f, 1), (1, 0));
        });
        _notes.Transform.EulerAngles = new Vector3(-90, 0, 0);
        foreach (var (body, _) in _musicians)
        {
            _sizes.Add(body.LocalScale);
        }
    }

    protected override void Update()
    {
        // At a tempo of 106, 30 seconds into the tune gives 30 * 106 / 60 = 53 beats.
        var beats = _source.Time * _tempo / 60;
        for (var i = 0; i < _musicians.Count; i++)
        {
            // Every second musician sways half a beat later.
            var swing = MathF.Abs(MathF.Sin((beats + i % 2 * 0.5f) * MathF.PI)) * _source.Volume * 0.16f;
            // Scales from the size at rest, so that nothing adds up over the frames. At full
            // volume the swing peaks at 0.16: 1.16 times the height and 0.92 times the width.
            _musicians[i].Body.LocalScale = _sizes[i] * new Vector3(1 - swing / 2, 1 + swing, 1 - swing / 2);
        }

        // Compares for a difference, not for an increase, because the beat falls back to 0 when
        // the tune loops.
        if (_beat != (int)beats)
        {
            _beat = (int)beats;
            if (_source.Volume > 0.3f && _musicians.Count > 0)
            {
                _notes.Transform.Position = _musicians[_beat % _musicians.Count].Body.Position + Vector3.UnitY * 30;
                _notes.Emit(1);
            }
        }
    }

    private static Mesh Note()
    {
        var builder = new MeshBuilder();
        // The scale applies before the shift, so the head is flattened around its own centre.
        builder.Add(ToyShapes.Ball(0.2f), Matrix4x4.CreateScale(1.25f, 0.95f, 0.8f) * At(-0.2f, -0.35f));
        builder.Add(ToyShapes.Wire([new(0, -0.35f, 0), new(0, 0.45f, 0)], 0.055f), Matrix4x4.Identity);
        builder.Add(
            ToyShapes.Wire([new(0, 0.42f, 0), new(0.16f, 0.3f, 0), new(0.27f, 0.14f, 0), new(0.24f, -0.04f, 0)], 0.06f),
            Matrix4x4.Identity
        );
        return builder.ToMesh("Note");

        static Matrix4x4 At(float x, float y) => Matrix4x4.CreateTranslation(x, y, 0);
    }
}
