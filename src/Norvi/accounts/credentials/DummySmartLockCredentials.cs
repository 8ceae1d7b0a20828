namespace Google.SmartLock;

/// <summary>A store for trying the forms: it has one sample credential at most, and keeps nothing.</summary>
public sealed class DummySmartLockCredentials : ISmartLockCredentialsImpl
{
    private static readonly PerRun<Sample> State = new();

    /// <returns>The sample until now.</returns>
    public static ICredential? SetSampleCredential(ICredential? credential)
    {
        var previous = State.Value.Credential;
        State.Value.Credential = credential;
        return previous;
    }

    public void Load(Action<Status, ICredential?> callback, string[] accountTypes) => callback(Status.Success, State.Value.Credential);

    public void Save(ICredential credential, Action<Status, ICredential?> callback) => callback(Status.DeveloperError, null);

    public void Delete(ICredential credential, Action<Status, ICredential?> callback) => callback(Status.DeveloperError, null);

    private sealed class Sample
    {
        public ICredential? Credential { get; set; }
    }
}
