using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Gives a scene its own ambient light while it is open, and restores the previous one afterwards.</summary>
public class AmbientLightController : Component
{
    /// <summary>The controllers whose light is applied, or covered by a later one's.</summary>
    private static readonly List<AmbientLightController> s_open = [];

    internal AmbientMode _ambientMode = AmbientMode.Trilight;
    internal Color _skyColor;
    internal Color _equatorColor;
    internal Color _groundColor;

    /// <summary>Off until the scene is shown: otherwise it would shine on the loading screen.</summary>
    internal Light? _mainLight;

    private bool _isInit;

    public Light? MainLight => _mainLight.OrNull();

    /// <summary>Set to false by code that keeps this light for the next scene.</summary>
    public bool RevertToPreviousAmbientLightOnCleanUp { get; set; } = true;

    [field: NotStored]
    public AmbientLight? PreviousAmbientLight { get; private set; }

    protected override void OnCreate() => MainLight?.SceneObject.SetActive(false);

    /// <summary>Applies the scene's ambient light. Only the first call has an effect.</summary>
    public void Initialize()
    {
        if (_isInit)
        {
            return;
        }

        _isInit = true;
        s_open.Add(this);
        PreviousAmbientLight = new AmbientLight();
        PreviousAmbientLight.SaveCurrentSceneAmbientLightSetttings();
        new AmbientLight(_ambientMode, _skyColor, _equatorColor, _groundColor).ApplyAmbientLight();
    }

    protected override void OnDestroyed() => CleanUp();

    public void CleanUp()
    {
        var place = s_open.IndexOf(this);
        if (place < 0)
        {
            return;
        }

        s_open.RemoveAt(place);
        if (RevertToPreviousAmbientLightOnCleanUp)
        {
            if (place < s_open.Count)
            {
                // A later scene covers this light, and must not bring it back when it closes.
                s_open[place].PreviousAmbientLight = PreviousAmbientLight;
            }
            else
            {
                PreviousAmbientLight!.ApplyAmbientLight();
            }
        }

        PreviousAmbientLight = null;
    }

    /// <summary>
    /// An ambient light that can be kept and applied later. Only <see cref="AmbientMode.Trilight"/> and
    /// <see cref="AmbientMode.Flat"/> use its colours; the other modes leave the light to the scene's atmosphere.
    /// </summary>
    public sealed class AmbientLight(AmbientMode renderMode, Color colorA, Color colorB, Color colorC)
    {
        /// <summary>Null means that each scene uses the light of its own atmosphere.</summary>
        private Ambience? _light = renderMode is AmbientMode.Trilight or AmbientMode.Flat
            ? new Ambience(renderMode, colorA, colorB, colorC)
            : null;

        public AmbientLight()
            : this(AmbientMode.Sky, default, default, default) { }

        public void SaveCurrentSceneAmbientLightSetttings() => _light = Ambience.Current;

        public void ApplyAmbientLight() => Ambience.Current = _light;
    }
}
