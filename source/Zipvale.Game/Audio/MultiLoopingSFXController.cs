using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>One loop that is heard all through a race from several places of its track.</summary>
public class MultiLoopingSFXController : Component
{
    internal List<SceneObject> _loopingSoundsLocations = [];
    internal string _audioTag = "";
    internal float _maxRange = 350;
    internal AudioClip? _loopStart;
    internal AudioClip? _loop;
    internal AudioClip? _loopEnd;

    private static GameSceneAudioService? Sounds => GameSceneServices.Instance.OrNull()?.GameSceneAudioService.OrNull();

    public void Init()
    {
        var data = new AudioManager3D.AudioSourceData(true, 1, 1, 1, _maxRange);
        foreach (var emitter in _loopingSoundsLocations)
        {
            Sounds?.Play3DLoopingSFXUnderTransform(
                emitter,
                AudioManager3D.eSfxType.SFX,
                emitter.Transform,
                _loopStart,
                _loop,
                _loopEnd,
                _audioTag + emitter.Name,
                data
            );
        }
    }

    public void End() =>
        _loopingSoundsLocations.ForEach(emitter => Sounds?.Stop3DLoopingSFX(_audioTag + emitter.Name, emitter));
}
