/*
 * Passes load, save and delete requests to the native password manager and turns its plain answers
 * into a Status and a credential. The three operations share Call, which handles a missing bridge
 * or native method by answering Error itself. Otherwise the answer arrives later or at once
 * through LoadCallback, as the native side decides.
 */
namespace Google.SmartLock;

/// <summary>The bridge to a phone's password manager.</summary>
/// <param name="support">Null on a desktop, where every operation ends with <see cref="Status.Error"/>.</param>
public sealed class AndroidCredentials(ISmartLockSupport? support) : ISmartLockCredentialsImpl
{
    private const string SupportClass = "com.google.smartlocksupport.SmartLockSupportActivity";

    public void Load(Action<Status, ICredential?> callback, string[] accountTypes) =>
        Call("doLoad", callback, (native, handler) => native.DoLoad(handler, accountTypes));

    /// <summary>
    /// The native order of these strings differs from that of Credential's constructor, and the
    /// compiler can't notice a swap.
    /// </summary>
    public void Save(ICredential credential, Action<Status, ICredential?> callback) => Call("doSave", callback, (native, handler) =>
        native.DoSave(handler, credential.ID, credential.Password, credential.AccountType, credential.Name, credential.ProfilePictureURL));

    public void Delete(ICredential credential, Action<Status, ICredential?> callback) =>
        Call("doDelete", callback, (native, handler) => native.DoDelete(handler, credential.ID, credential.Password, credential.AccountType));

    private void Call(string method, Action<Status, ICredential?> callback, Action<ISmartLockSupport, LoadCallback> call)
    {
        if (support is null)
        {
            Log.Warning($"Cannot load java support class: {SupportClass}");
            callback(Status.Error, null);
            return;
        }
        // Only a missing method becomes an Error answer; other exceptions reach the caller.
        try
        {
            call(support, new LoadCallback(callback));
            Log.Message($"Done calling {method}");
        }
        catch (MissingMethodException)
        {
            Log.Error($"Cannot find method {method} in java support class");
            callback(Status.Error, null);
        }
    }

    /// <summary>Takes the native side's answer to one operation.</summary>
    public sealed class LoadCallback(Action<Status, ICredential?> callback)
    {
        /// <summary>
        /// A credential is built for code 0 alone, with missing texts as empty strings. Code 16
        /// gives Canceled and null.
        /// </summary>
        public void OnResult(int code, string? id, string? password, string? name, string? accountType, string? profilePictureURL) => callback(
            (Status)code,
            code == (int)Status.Success ? new Credential(id ?? "", accountType ?? "", name ?? "", password ?? "", profilePictureURL ?? "") : null);
    }
}
