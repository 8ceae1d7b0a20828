namespace Google.SmartLock;

/// <summary>The native class through which a phone's password manager is reached. It answers through the handler.</summary>
public interface ISmartLockSupport
{
    void DoLoad(AndroidCredentials.LoadCallback handler, string[] accountTypes);

    void DoSave(AndroidCredentials.LoadCallback handler, string id, string password, string accountType, string name, string profilePictureURL);

    void DoDelete(AndroidCredentials.LoadCallback handler, string id, string password, string accountType);
}
