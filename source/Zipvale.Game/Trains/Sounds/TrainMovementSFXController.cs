using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The running sounds of one train: engine, wind and boost. Their pitch follows its velocity.</summary>
public class TrainMovementSFXController : Component
{
    /// <summary>Below this velocity, the pitch falls with the velocity until the train stands.</summary>
    private const float SlowVelocity = 1;

    /// <summary>Called with every update, for sounds that follow a train's speed in their own way.</summary>
    public Action<TrainController>? OnLoopingSFXUpdate;

    private readonly Dictionary<string, Looping3DSFXWithPitch> _trainLoopingSFX = [];
    private TrainController? _trainController;

    public void Initialize(TrainController trainController)
    {
        _trainController = trainController;
        Register(
            GameConstants.TRAIN_NORMAL_WIND_START_SFX,
            GameConstants.TRAIN_NORMAL_SPEED_LOOPING_SFX,
            GameConstants.TRAIN_NORMAL_WIND_END_SFX
        );
        Register(
            GameConstants.TRAIN_INITIAL_BOOST_START_SFX,
            GameConstants.TRAIN_INITIAL_BOOST_LOOPING_SFX,
            GameConstants.TRAIN_INITIAL_BOOST_END_SFX
        );
        Register(
            GameConstants.TRAIN_NORMAL_WIND_START_SFX,
            GameConstants.TRAIN_NORMAL_WIND_LOOPING_SFX,
            GameConstants.TRAIN_NORMAL_WIND_END_SFX
        );
    }

    /// <summary>Returns the sound of that name. Logs an error and returns an empty record if there is none.</summary>
    public Looping3DSFXWithPitch GetLoopingSFX(string name)
    {
        if (_trainLoopingSFX.TryGetValue(name, out var sound))
        {
            return sound;
        }

        Log.Error(name + " is not a train looping sfx", this);
        return default;
    }

    /// <summary>Starts, stops and pitches a sound by the train's velocity. To be called in every frame.</summary>
    public void UpdateLoopingTrainSFX(
        Looping3DSFXWithPitch loopingSFX,
        float pitchBase,
        float pitchMin,
        float pitchMax,
        float pitchDivider
    )
    {
        if (_trainController == null)
        {
            return;
        }

        if (loopingSFX._name is { } name && !float.IsNaN(pitchBase + pitchMin + pitchMax + pitchDivider))
        {
            var velocity = _trainController.CurrentVelocity;
            if (velocity <= 0)
            {
                StopLoopingTrainSFX(name);
            }
            else
            {
                Start(loopingSFX);
                var pitch =
                    velocity >= SlowVelocity
                        ? Math.Clamp(velocity / pitchDivider + pitchBase, pitchMin, pitchMax)
                        : velocity;
                AudioManager3D.Instance.SetPitchLoopingSFX(name, SceneObject, pitch);
            }
        }

        OnLoopingSFXUpdate?.Invoke(_trainController);
    }

    public void StopLoopingTrainSFX(Looping3DSFXWithPitch loopingSFX) => StopLoopingTrainSFX(loopingSFX._name);

    public void StopLoopingTrainSFX(string? loopingSFXName)
    {
        if (loopingSFXName is not null && !AudioManager3D.IsInstanceNull)
        {
            AudioManager3D.Instance.StopLooping3DSFX(loopingSFXName, SceneObject);
        }
    }

    public void StopAllLoopingTrainSFX() => StopAllLoopingTrainSFX_Except("");

    public void StopAllLoopingTrainSFX_Except(string exception)
    {
        foreach (var name in _trainLoopingSFX.Keys)
        {
            if (name != exception)
            {
                StopLoopingTrainSFX(name);
            }
        }
    }

    protected override void OnDestroyed()
    {
        OnLoopingSFXUpdate = null;
        _trainLoopingSFX.Clear();
    }

    private void Register(string start, string loop, string end) =>
        _trainLoopingSFX[loop] = new Looping3DSFXWithPitch(start, loop, end, loop);

    private void Start(Looping3DSFXWithPitch sound)
    {
        if (!AudioManager3D.Instance.IsLooping3DSFXPlaying(sound._name, SceneObject))
        {
            GameSceneServices
                .Instance.OrNull()
                ?.GameSceneAudioService.Play3DLoopingSFXUnderTransform(
                    SceneObject,
                    AudioManager3D.eSfxType.SFX,
                    Transform,
                    sound._startSFX,
                    sound._loopingSFX,
                    sound._endSFX,
                    sound._name
                );
        }
    }

    /// <summary>A sound of three parts whose pitch follows the train; each clip may be missing.</summary>
    public readonly struct Looping3DSFXWithPitch(string startSFX, string loopingSFX, string endSFX, string name)
    {
        public readonly AudioClip? _startSFX = AudioManager.FindSFX(startSFX);
        public readonly AudioClip? _loopingSFX = AudioManager.FindSFX(loopingSFX);
        public readonly AudioClip? _endSFX = AudioManager.FindSFX(endSFX);
        public readonly string _name = name;
    }
}
