/*
 * Lets a group of voice-overs be handled as a single voice-over. Subclasses choose the neighbours
 * of the current item through GetNextVoiceover and GetPreviousVoiceover, and use Read to take
 * values from an item under this set's locale. Reset and IsSameAs deal with the set's own state
 * first and then go through the list, in which null entries are allowed.
 */
namespace Zipvale.Framework;

/// <summary>Several voice-overs under one name, of which one is in use at a time.</summary>
public abstract class VoiceoverResourceCollection : VoiceoverResource
{
    internal List<VoiceoverResource?> _voiceovers = [];

    private VoiceoverResource? _current;

    public virtual List<VoiceoverResource?> Voiceovers
    {
        get => _voiceovers;
        set => _voiceovers = value;
    }

    public virtual VoiceoverResource? Current
    {
        get => _current;
        set => _current = value;
    }

    public virtual VoiceoverResource? Next => GetNextVoiceover();

    public virtual VoiceoverResource? Previous => GetPreviousVoiceover();

    public override void Reset()
    {
        base.Reset();
        _current = null;
        foreach (var voiceover in _voiceovers)
        {
            if (voiceover != null)
            {
                voiceover.Reset();
            }
        }
    }

    /// <summary>
    /// Items are compared by position, so the same lines in another order make a different set. The
    /// equal counts checked first keep the index valid in both lists.
    /// </summary>
    public override bool IsSameAs(VoiceoverResource? other)
    {
        if (
            other is not VoiceoverResourceCollection set
            || !base.IsSameAs(other)
            || set._voiceovers.Count != _voiceovers.Count
        )
        {
            return false;
        }

        for (var i = 0; i < _voiceovers.Count; i++)
        {
            var item = _voiceovers[i];
            // Two nulls at one index match; a null against an item does not, from either side.
            if (item == null ? set._voiceovers[i] != null : !item.IsSameAs(set._voiceovers[i]))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Reads from an item as it is played here: in this set's locale, unless it has its own.</summary>
    protected T? Read<T>(VoiceoverResource? item, Func<VoiceoverResource, T> read)
    {
        if (item == null)
        {
            return default;
        }

        // The item's locale is only lent: with null of its own in a set of "de", it is read as
        // "de" and is null again afterwards, even if the read throws.
        var own = item.LocaleOverride;
        try
        {
            item.LocaleOverride = string.IsNullOrEmpty(own) ? LocaleOverride : own;
            return read(item);
        }
        finally
        {
            item.LocaleOverride = own;
        }
    }

    protected abstract VoiceoverResource? GetNextVoiceover();

    protected abstract VoiceoverResource? GetPreviousVoiceover();
}
