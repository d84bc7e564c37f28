using Zipvale.Engine;

namespace Zipvale.Framework;

[Serializable]
public sealed class PlatformStyleMaskPair : SerializableKeyValuePair<RuntimePlatform, TUIStyleMask>;

/// <summary>The style masks that a control has on some platforms in place of its default one.</summary>
[Serializable]
public sealed class PlatformStyleMaskDictionary
    : EditableSerializableDictionary<RuntimePlatform, TUIStyleMask, PlatformStyleMaskPair>
{
    /// <summary>The mask for the platform that the program runs on.</summary>
    public TUIStyleMask Resolve(TUIStyleMask defaultMask) =>
        TryGetValue(PlatformUtility.GetTargetPlatform(), out var mask) ? mask : defaultMask;

    /// <summary>A platform that is listed twice gets another number, so that the entry is not lost.</summary>
    public override void OnAfterDeserialize()
    {
        Clear();
        foreach (var (index, pair) in KeyValuePairList.Index())
        {
            if (!this.TryAdd(pair.Key, pair.Value))
            {
                this.TryAdd(pair.Key + index, pair.Value);
            }
        }
    }
}
