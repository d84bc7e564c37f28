namespace Zipvale.Framework;

/// <summary>Adds the private user id to every request to the configuration server.</summary>
public sealed class TavroNetworkParameterProvider : IParameterProvider
{
    public string Key => "uuid";
    public string Value => Uri.EscapeDataString(TavroUserData.Instance.PrivateId);
}
