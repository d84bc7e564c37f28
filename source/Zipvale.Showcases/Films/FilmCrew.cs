/*
 * Runs the shots in a circle by a timer or a touch. Begin plays the animator state of the new shot
 * and lays the dolly path and the hill camera out ahead of the train; Update then slides the dolly
 * along that path. The four internal fields must be set before the first Update. Shot 0 starts
 * without Begin, which first runs at the first change.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Switches from shot to shot. Each time, the cameras beside the track move ahead of the train.</summary>
internal sealed class FilmCrew : Component
{
    /// <summary>
    /// The index ties each name to its length in s_seconds, and the name must match an animator
    /// state.
    /// </summary>
    internal static readonly string[] Shots = ["Ahead", "Behind", "Wheels", "Flowers", "Hill"];

    private static readonly float[] s_seconds = [4.5f, 4, 4.5f, 5.5f, 6.5f];

    internal MeadowRider _rider = null!;
    internal Animator _cameras = null!;
    internal TrackedDolly _dolly = null!;
    internal Transform _hill = null!;

    private AudioSource _click = null!;
    private int _shot;
    private float _time;

    protected override void OnCreate() => _click = AddComponent<AudioSource>();

    protected override void Update()
    {
        _time += Time.DeltaTime;
        var isTouched = Input.MouseWentDown();
        if (isTouched || _time >= s_seconds[_shot])
        {
            // After the last shot, (4 + 1) % 5 gives 0 and the round starts again.
            Begin((_shot + 1) % Shots.Length);
        }

        if (isTouched)
        {
            _click.PlayOneShot(Resources.Load<AudioClip>("Audio/SFX/Button_Down"));
        }

        // Worked out after a possible Begin, so a new shot starts near 0 and not at the old shot's
        // end. Min stops a late frame from running past the path.
        var share = Easing.Evaluate(Ease.InOutSine, Math.Min(_time / s_seconds[_shot], 1));
        _dolly.PathPosition = share * _dolly.Path!.Length;
    }

    private void Begin(int shot)
    {
        (_shot, _time) = (shot, 0);
        _cameras.Play(Shots[shot]);
        // These points stay fixed in the world while the train moves: at 60 units a second it
        // covers 330 in the 5.5 seconds of Flowers.
        _dolly.Path!.Points = [Beside(90, 64, 14), Beside(190, 56, 9), Beside(290, 70, 24), Beside(390, 84, 46)];
        _hill.Position = Beside(330, 150, 96);
    }

    /// <summary>Returns a place beside the track, at a distance ahead of the train.</summary>
    private Vector3 Beside(float ahead, float side, float height)
    {
        var place = _rider._plan.At(_rider.Place + ahead);
        return place.Position + place.Right * side + Vector3.UnitY * height;
    }
}
