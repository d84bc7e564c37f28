namespace Zipvale.Framework;

/// <summary>One value for each store. The program is built for Google Play, whose value is used.</summary>
[Serializable]
public class PlatformSpecific<T>
{
    public PlatformSpecific() { }

    public PlatformSpecific(T value) => (Amazon, Apple, GooglePlay, Standalone) = (value, value, value, value);

    public T? Amazon { get; set; }
    public T? Apple { get; set; }
    public T? GooglePlay { get; set; }
    public T? Standalone { get; set; }

    public T? Value
    {
        get => GooglePlay;
        set => GooglePlay = value;
    }

    public T? GetValue() => Value;

    public void SetValue(T? value) => Value = value;
}

/// <summary>A text for each store.</summary>
[Serializable]
public class PlatformSpecificString : PlatformSpecific<string>
{
    public PlatformSpecificString() { }

    public PlatformSpecificString(string value)
        : base(value) { }
}
