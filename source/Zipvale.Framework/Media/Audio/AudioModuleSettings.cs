namespace Zipvale.Framework;

/// <summary>The default sound preferences, and how spoken lines are found.</summary>
public sealed class AudioModuleSettings : ModuleSettings
{
    internal bool _isMusicEnabled = true;
    internal bool _isSoundEffectsEnabled = true;
    internal bool _isVoiceoversEnabled = true;
    internal bool _isVoiceoverLocalized = true;
    internal bool _isVoiceOverAddressable;

    public bool IsMusicEnabled => _isMusicEnabled;

    public bool IsSoundEffectsEnabled => _isSoundEffectsEnabled;

    public bool IsVoiceoversEnabled => _isVoiceoversEnabled;

    public bool IsVoiceoverLocalized => _isVoiceoverLocalized;

    public bool IsVoiceOverAddressable => _isVoiceOverAddressable;
}
