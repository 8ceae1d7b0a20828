using static Norvi.shared.models.AuthenticateTokenResponse;

namespace Norvi.app.activities.splash;

// Signing the learner in again with the stored session. The catalogue loads meanwhile and may sign the learner out, so after every
// wait the reply counts only while its session is still the stored one.
public sealed partial class SplashActivity
{
    private static async Task DoAutoLogin()
    {
        var root = SystemManager.Instance;
        root.ReportTiming("SplashActivity.DoAutoLogin");
        var (token, asked) = (UserDataManager.GetToken(), Clock.UtcNow);
        var reply = await Authenticate(token);
        if (!IsStored(token)) return;
        if (reply is null)
        {
            EventQueue.SendEvent(new TokenLoginErrorEvent());
            Log.Warning($"Auto-Login failed due to {typeof(NullReferenceException)}: AuthenticateTokenResponse returned null value");
            return;
        }
        if (reply.SendDeviceDiagnostics) EventQueue.SendEvent(new SendDeviceDiagnosticsEvent());
        EventQueue.SendEvent(new TokenLoginResponseEvent(reply));
        root.ReportTiming($"SplashActivity.TokenLoginResponseEventHandler: ErrorCode={reply.ErrorCode}");
        if (reply.ErrorCode == AuthenticateTokenErrorCode.Success)
        {
            await AutoLoadProfile(reply.UserData!, token, asked);
            return;
        }
        // Its time is over, or somebody has ended it from elsewhere, with a new password for example.
        if (reply.ErrorCode is AuthenticateTokenErrorCode.TokenExpired or AuthenticateTokenErrorCode.NoMatchingToken) await AskToSignInAgain();
        else await ClearStoredUser();
    }

    /// <summary>Who has signed in with an e-mail address has only the password to type.</summary>
    private static async Task AskToSignInAgain()
    {
        var hasEmail = UserDataManager.HasLocalProfile && UserDataManager.GetLoginType() == LoginType.Email;
        var login = new LoginLayout(hasEmail ? ActivityPage.ePage.LoginEmail : ActivityPage.ePage.LoginChoices)
        {
            Email = UserDataManager.UserProfileData.Email,
        };
        // First, because it may change the interface's language.
        await ClearStoredUser();
        await LoginActivity.Open(login);
    }

    /// <summary>Null when there was no answer; the web client has logged why.</summary>
    private static async Task<AuthenticateTokenResponse?> Authenticate(Guid token)
    {
        var call = UserAccount.AuthenticateToken(token);
        await call.WhenEnded();
        return call.IsCompletedSuccessfully ? call.Result : null;
    }

    /// <param name="asked">What another device sent up after this moment comes with the next question.</param>
    private static async Task AutoLoadProfile(AuthenticatedUserData userData, Guid token, DateTime asked)
    {
        await Attempt("storing the learner's answers", () => UserAnswersManager.PopulateServerAnswers(userData.Answers, asked));
        if (!IsStored(token)) return;
        await Attempt("storing the learner's scores", () => UserScoresManager.PopulateScores(userData.Scores, asked));
        if (!IsStored(token)) return;
        EventQueue.SendEvent(new ReadAchievementStatsResponseEvent([.. userData.AchievementStats]) { Asked = asked });
        await Task.Yield();
        if (!IsStored(token) || userData.Profile is null) return;
        EventQueue.SendEvent(new LoadProfileResponseEvent(userData.Profile));
        await Task.Yield();
        SystemManager.Instance.ReportTiming(
            $"SplashActivity.LoadProfileResponseEventHandler: LastPlayedLanguage={UserDataManager.UserProfileData.LastPlayedLanguage}");
    }

    /// <summary>The learner goes on as a guest. The account's progress stays on the device for the next sign-in.</summary>
    private static Task ClearStoredUser()
    {
        Guard.Run(UserScoresManager.UnloadUserScores, "unloading the learner's scores");
        Guard.Run(() => UserDataManager.ClearLastLoggedIn(storeEmail: true), "clearing the stored user");
        return Attempt("loading a guest's catalogue", () => TopicManager.LoadCoreData(forceReload: false));
    }

    private static bool IsStored(Guid token) => UserDataManager.GetToken() == token;
}
