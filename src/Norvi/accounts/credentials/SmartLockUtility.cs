namespace Google.SmartLock;

/// <summary>Loads and saves credentials, one load and one save at a time: a store may be asking the learner something.</summary>
public static class SmartLockUtility
{
    private static readonly PerRun<Guards> State = new();

    public static Task<SmartLockStatus> LoadCredentials(ISmartLockCredentialsImpl store) =>
        State.Value.OnSmartLockLoad.Run(answer => store.Load(answer, []));

    public static Task<SmartLockStatus> SaveCredentials(ISmartLockCredentialsImpl store, ICredential credential) =>
        State.Value.OnSmartLockSave.Run(answer => store.Save(credential, answer));

    /// <summary>Offers what has just signed somebody in to the device's store. Half a credential would take the place of a whole one.</summary>
    public static void Remember(string email, string password)
    {
        if (email.Length == 0 || password.Length == 0) return;
        SaveCredentials(SmartLockCredentials.Instance, new Credential(email, "", "", password, "")).RunWithoutAwait();
    }

    private sealed class Guards
    {
        public GuardedAction OnSmartLockLoad { get; } = new();
        public GuardedAction OnSmartLockSave { get; } = new();
    }

    private sealed class GuardedAction
    {
        private Task<SmartLockStatus>? last;

        public Task<SmartLockStatus> Run(Action<Action<Status, ICredential?>> operation) =>
            last is { IsCompleted: false } ? Task.FromResult(new SmartLockStatus(Status.Interrupted, null)) : last = Start(operation);

        private static async Task<SmartLockStatus> Start(Action<Action<Status, ICredential?>> operation)
        {
            var promise = new TaskCompletionSource<SmartLockStatus>();
            Log.Message("Starting smartlock credentials action");
            operation((status, credential) => promise.TrySetResult(new SmartLockStatus(status, credential)));
            return await promise.Task;
        }
    }
}
