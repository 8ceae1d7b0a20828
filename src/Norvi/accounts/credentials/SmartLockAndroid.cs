namespace Google.SmartLock;

/// <summary>Gives out the one bridge to the device's password manager.</summary>
public static class SmartLockAndroid
{
    private static readonly PerRun<AndroidCredentials> Bridge = new(() => new AndroidCredentials(LoginPlatform.Current.CredentialSupport));

    public static ISmartLockCredentialsImpl GetCredentialAPI() => Bridge.Value;
}
