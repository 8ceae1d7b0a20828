using Norvi.shared.core;

namespace Norvi.util.webapi.platform;

/// <summary>Holds the one pair of keys that the installation is configured with.</summary>
public class BuiltInCredentialsStore(string accessKey, string secretKey) : CredentialsStore
{
    public override Credentials GetCredentials() => new(accessKey, secretKey, "");

    public override Credentials? GetCredentials(string requestedKey) => requestedKey == accessKey ? GetCredentials() : null;
}
