namespace Google.SmartLock;

/// <summary>A store of credentials. It answers once, on the main thread.</summary>
public interface ISmartLockCredentialsImpl
{
    void Load(Action<Status, ICredential?> callback, string[] accountTypes);

    void Save(ICredential credential, Action<Status, ICredential?> callback);

    void Delete(ICredential credential, Action<Status, ICredential?> callback);
}
