/*
 * Carries a sign-in from the service's answer to the home screen or to a dialog. BeginLogin marks
 * the screen as waiting and disables its controls; LoginFailedToConnect or LoginAnswered then
 * takes the outcome. A success runs through LoginSucceeded into HandleSuccessfulLogin, which loads
 * profile and answers through LoadAccount and, if nothing stands in the way, opens the home screen
 * with ContinueFromLogin. Failures end in Fail, which enables the controls again. The layout
 * carries credentials and flags between these steps, and the token tells whether the same sign-in
 * still holds.
 */
using Norvi.util.webapi.core;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ReadUserAnswersResponse;
using static Norvi.shared.models.ReadUserProfileResponse;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.app.activities.login;

// What follows from the service's answer to a sign-in: a dialog, or the learner's data and the home screen.
public sealed partial class LoginActivity
{
    private static readonly AccountNotice NoConnection = new(PhraseKey_LoginErrorTitle, PhraseKey_NetworkErrorTitle, OffersSupport: true);
    private static readonly AccountNotice ServerError = new(PhraseKey_LoginErrorTitle, PhraseKey_ServerErrorTitle, OffersSupport: true);
    private static readonly AccountNotice NotRecognised = new(PhraseKey_LoginErrorTitle, PhraseKey_InvalidLoginDetails);
    private static readonly AccountNotice SessionExpired = new(PhraseKey_LoginErrorTitle, PhraseKey_UserSessionHasExpired);

    /// <summary>Until this screen has asked, an answer is meant for one that was left.</summary>
    private bool hasAsked;

    private void BeginLogin()
    {
        hasAsked = true;
        ActivityUI.SetLoginEnabled(false);
    }

    private void Fail(AccountNotice notice, ModalDismissCallback dismissed)
    {
        ActivityUI.SetLoginEnabled(true);
        notice.Show(dismissed);
    }

    private void LoginFailedToConnect()
    {
        if (hasAsked) Fail(NoConnection, IsOpenedForOutsideLogin ? HandleGoingBack : ClearPasswordInformation);
    }

    private void LoginAnswered(LoginResponseEvent answer)
    {
        if (!hasAsked) return;
        switch (answer.ErrorCode)
        {
            case AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified:
                LoginSucceeded(answer);
                break;
            case AuthenticateUserErrorCode.NoSuchUser or AuthenticateUserErrorCode.PasswordMisMatch:
                Fail(new AccountNotice(PhraseKey_InvalidLoginDetails, PhraseKey_InvalidLoginDetails), ClearPasswordInformation);
                break;
            // A session without an account leads to registration, which takes the session over.
            // Fail is not called, so the controls here stay disabled. Without a session the next
            // case shows a dialog instead.
            case AuthenticateUserErrorCode.NoUserCredentials when ActivityLayout.SamlLoginSession is { } session:
                RegisterActivity.Open(new RegisterLayout(ActivityPage.ePage.RegisterEmail) { SamlLoginSession = session }).RunWithoutAwait();
                break;
            case AuthenticateUserErrorCode.NoUserCredentials:
                Fail(NotRecognised, ClearPasswordInformation);
                break;
            default:
                Fail(ServerError, ActivityLayout.AuthWithFacebook ? HandleGoingBack : ClearPasswordInformation);
                break;
        }
    }

    private void ClearPasswordInformation()
    {
        ActivityLayout.Password = "";
        if (IsOnOutsideLogin) EndOutsideLogin();
        else RefreshComponentsAsync(fullLoad: false).RunWithoutAwait();
    }

    private void LoginSucceeded(LoginResponseEvent answer)
    {
        var layout = ActivityLayout;
        // Both parts must match: a saved credential with the same email but an older password
        // counts as not stored, and Remember then gets the new one.
        var isStored = layout.SavedCredential is { } saved && saved.ID == layout.Email && saved.Password == layout.Password;
        if (answer.LoginType == LoginType.Email && !isStored) SmartLockUtility.Remember(layout.Email, layout.Password);
        // The linked Facebook account wins: an answer that also reports a new account sets only
        // this flag. Both flags must be set before HandleSuccessfulLogin, as ContinueFromLogin
        // picks the greeting from them.
        if (answer is { ExternalIssuer: FacebookUtilities.ENTITY_ID, LinkedExternalAccount: true }) layout.AccountConnectedFacebook = true;
        else if (answer.NewAccount) layout.IsNewAccount = true;
        HandleSuccessfulLogin(answer.ExternalIssuerCredentialType).RunWithoutAwait();
    }

    /// <summary>The controls stay disabled meanwhile. A screen that is left still loads the learner's data, but shows nothing.</summary>
    private async Task HandleSuccessfulLogin(eCredentialType credentialType)
    {
        // Kept so that, after the waits below, it shows whether the learner has been signed out or
        // replaced meanwhile.
        var token = UserDataManager.GetToken();
        var failure = await LoadAccount(token);
        await TaskUtility.WaitUntil(() => IsRemoved || TopicManager.Status != TopicManagerStatus.Loading);
        if (IsRemoved) return;
        // A catalogue that could not be had has signed the learner out again, whatever else has failed because of that.
        if (UserDataManager.GetToken() != token) failure = NoConnection;
        if (failure is null)
        {
            // ContinueFromLogin still reads the layout, so the login information is cleared only
            // after it.
            await ContinueFromLogin(credentialType);
            loginSequence.ClearAllLoginInformation(rebuild: false);
            return;
        }
        // Who reads that it has failed goes on as a guest, whose games must not reach the account. In the settings the learner was
        // signed in before.
        if (UserDataManager.GetToken() == token && !IsOpenedFromSettings)
        {
            EventQueue.SendEvent(new LoginRequirementsMissingEvent());
            UserDataManager.SignOut(storeEmail: true).RunWithoutAwait();
        }
        loginSequence.ClearAllLoginInformation(rebuild: false);
        Fail(failure, EndOutsideLogin);
    }

    /// <returns>What keeps the learner from going on; null for nothing.</returns>
    private static async Task<AccountNotice?> LoadAccount(Guid token)
    {
        // Faults become notices here because an exception that escaped would end
        // HandleSuccessfulLogin before Fail could enable the controls again.
        try
        {
            // If the token has changed while the profile was loading, the answers are not fetched
            // and the result is null. The caller's own comparison of tokens then turns that null
            // into NoConnection.
            return (await UserProfile.LoadProfile(token)).ErrorCode switch
            {
                ReadUserProfileErrorCode.Success => UserDataManager.GetToken() == token ? await LoadAnswers() : null,
                ReadUserProfileErrorCode.UnrecognisedToken => NotRecognised,
                ReadUserProfileErrorCode.TokenExpired => SessionExpired,
                _ => new AccountNotice(PhraseKey_LoginErrorTitle, PhraseKey_FailedToReadUserProfile, OffersSupport: true),
            };
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "loading the account after a sign-in");
            // The test looks for the AggregateException of Norvi.util.webapi.core, which the alias
            // at the top selects; a plain one from System gets the general message.
            return IsFailedConnection(fault) ? NoConnection : new AccountNotice(PhraseKey_ErrorTitle, PhraseKey_GenericErrorDescription, OffersSupport: true);
        }
    }

    /// <summary>A reply that was refused or unreadable is another kind of fault, or has one inside.</summary>
    private static bool IsFailedConnection(Exception fault) =>
        fault is AggregateException call && call.InnerExceptions.Any(reason => reason is ClientException { InnerException: null });

    /// <summary>Only a refusal keeps the learner here: what did not arrive comes after the next game.</summary>
    private static async Task<AccountNotice?> LoadAnswers()
    {
        await UserScoresManager.TrySyncScores();
        Log.Message("load users on login");
        try
        {
            await UserAnswersManager.LoadUserAnswers();
        }
        catch (AnswersRefusedException refusal)
        {
            // The with expression makes a copy, so the shared SessionExpired notice stays without
            // the offer of support. A refusal with another code is shown as a server error.
            return refusal.ErrorCode is ReadUserAnswersErrorCode.UnrecognisedToken or ReadUserAnswersErrorCode.TokenExpired
                ? SessionExpired with { OffersSupport = true }
                : ServerError;
        }
        catch (Exception fault)
        {
            Log.Warning($"No answers loaded: {fault.GetType().Name}");
        }
        return null;
    }

    private Task ContinueFromLogin(eCredentialType credentialType)
    {
        var layout = ActivityLayout;
        var home = layout.PreviousLayout as BrowseLayout ?? new BrowseLayout();
        home.Refresh();
        // The first match decides, so just one greeting is shown: linked Facebook account, new
        // account, verified learner, then the rest. A new account that is not verified yet thus
        // gets ShowNewRegistration, not ShowAfterLogin.
        if (layout.AccountConnectedFacebook)
        {
            home.ShowConnectedAccountModal();
        }
        else if (layout.IsNewAccount)
        {
            home.ShowNewRegistration();
        }
        else if (UserDataManager.Verified)
        {
            // The username appears only for the Standard type; after a sign-in with an Integer
            // credential, for example, the greeting goes without it.
            home.ShowWelcomeBackModal(displayUsername: credentialType == eCredentialType.Standard);
        }
        else
        {
            home.ShowAfterLogin();
        }
        return ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(home, null);
    }
}
