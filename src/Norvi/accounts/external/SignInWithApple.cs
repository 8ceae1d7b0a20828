/*
 * Turns the callback of LoginPlatform's Apple plugin into an awaitable task, with Login and
 * LoginCompletedCallback meeting on one promise held in per-run state.
 */
namespace Norvi.app.accounts;

/// <summary>The bridge to the native entry. Whoever asks while a sign-in is under way gets the result of that one.</summary>
public static class SignInWithApple
{
    private static readonly PerRun<Pending> State = new();

    public static Task<AppleLoginResult> Login()
    {
        if (State.Value.AppleLoginPromise is { Task.IsCompleted: false } pending) return pending.Task;
        // Stored before the plugin is called, since a callback made during that call must find it.
        var promise = State.Value.AppleLoginPromise = new TaskCompletionSource<AppleLoginResult>();
        try
        {
            LoginPlatform.Current.ApplePlugin.Login(LoginCompletedCallback);
        }
        catch (Exception fault)
        {
            // A throwing plugin, such as the desktop one, faults the task, and the next Login
            // starts anew.
            promise.TrySetException(fault);
        }
        return promise.Task;
    }

    public static void LoginCompletedCallback(LoginCallbackStatus status, UserInfo userInfo) =>
        State.Value.AppleLoginPromise?.TrySetResult(new AppleLoginResult(status, userInfo));

    public readonly record struct AppleLoginResult(LoginCallbackStatus status, UserInfo userInfo);

    private sealed class Pending
    {
        public TaskCompletionSource<AppleLoginResult>? AppleLoginPromise { get; set; }
    }
}
