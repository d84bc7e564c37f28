/*
 * Handles one selectable region of the map: its button, border, highlights and the icon placed on
 * it. Init must come first, since it hooks up the button and gives the border its own material,
 * which ShowSelected and OnTrackPressed change. Take marks the region as used and Reset frees it
 * again. Cleanup unhooks the button and destroys the material.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

public sealed partial class MissionMap
{
    /// <summary>The region of a track, where a rival can stand.</summary>
    [Serializable]
    public sealed class MissionAnchor
    {
        public const string SELECTED_BORDER_TEXTURE_PATH = "Textures/MapSelection/ZoneSelection_Selecteds";
        public const string ZONE_BORDER_VIBRANCE_PROPERTY = "_ColorVibranceRatio";

        internal eTrackTypes _trackType;
        internal Transform _trackAnchor = null!;

        /// <summary>Shown while a rival stands here.</summary>
        internal Renderer _zoneBorder = null!;
        internal Transform _selectedHighlight = null!;
        internal Transform _selectedZoneHighlight = null!;
        internal UIButton _button = null!;

        private readonly List<Material> _ownedMaterials = [];
        private Action<eTrackTypes>? _onTrackPressedCallback;

        /// <summary>A handler is registered at most once.</summary>
        public event Action<eTrackTypes>? OnTrackPressedCallback
        {
            // Takes the handler out before adding it, so a second registration moves it to the end
            // instead of calling it twice. Subtracting from null gives null, so the first one
            // works too.
            add => _onTrackPressedCallback = _onTrackPressedCallback - value + value;
            remove => _onTrackPressedCallback -= value;
        }

        public eTrackTypes TrackType => _trackType;

        public UIButton Button => _button;

        /// <summary>Whether a race can be run here.</summary>
        public bool IsUnlocked { get; private set; } = true;

        public bool IsInUse { get; private set; }

        public void Init()
        {
            Reset();
            _selectedHighlight.SceneObject.SetActive(false);
            _selectedZoneHighlight.SceneObject.SetActive(false);
            IsUnlocked = _trackType != eTrackTypes.NONE;
            _button.ButtonFiredResponse += OnTrackPressed;
            _ownedMaterials.AddCopyFor(_zoneBorder);
        }

        /// <summary>Puts a rival's icon here.</summary>
        public void Take(Transform icon)
        {
            // The icon drops its world placement and lands exactly on the anchor.
            icon.SetParent(_trackAnchor, keepWorldPlacement: false);
            icon.LocalPosition = Vector3.Zero;
            _zoneBorder.IsEnabled = IsInUse = true;
        }

        public void ShowSelected()
        {
            _selectedHighlight.SceneObject.SetActive(true);
            _zoneBorder.SharedMaterial!.MainTexture = Resources.Load<Texture2D>(SELECTED_BORDER_TEXTURE_PATH);
        }

        public void OnTrackPressed()
        {
            // The border is changed before the callback, so handlers find it already vivid.
            _zoneBorder.SharedMaterial!.SetFloat(ZONE_BORDER_VIBRANCE_PROPERTY, 1);
            _onTrackPressedCallback?.Invoke(_trackType);
        }

        /// <summary>
        /// Clears the border and the flag but leaves an icon under the anchor until it is moved
        /// elsewhere.
        /// </summary>
        public void Reset() => _zoneBorder.IsEnabled = IsInUse = false;

        public void Cleanup()
        {
            _button.ButtonFiredResponse -= OnTrackPressed;
            _ownedMaterials.DestroyAll();
        }
    }
}
