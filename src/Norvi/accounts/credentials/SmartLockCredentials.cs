namespace Google.SmartLock;

/// <summary>The store of this device. The application itself writes no password anywhere.</summary>
public static class SmartLockCredentials
{
    private static readonly PerRun<Chosen> State = new();

    /// <summary>A developer may put a <see cref="DummySmartLockCredentials"/> in its place.</summary>
    public static ISmartLockCredentialsImpl Instance { get => State.Value.Store; set => State.Value.Store = value; }

    public static void Load(Action<Status, ICredential?> callback, params string[] accountTypes) => Instance.Load(callback, accountTypes);

    public static void Save(ICredential credential, Action<Status, ICredential?> callback) => Instance.Save(credential, callback);

    public static void Delete(ICredential credential, Action<Status, ICredential?> callback) => Instance.Delete(credential, callback);

    private sealed class Chosen
    {
        public ISmartLockCredentialsImpl Store { get; set; } = SmartLockAndroid.GetCredentialAPI();
    }
}
