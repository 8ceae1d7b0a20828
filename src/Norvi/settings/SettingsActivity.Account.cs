/*
 * Carries out the account changes of the settings screen: name, e-mail address, password,
 * sign-out, the Blackboard connection and the conversion of a Shibboleth account. Mostly, a
 * control's method disables it or shows the loading display, sends a request and returns; the
 * outcome comes later as an event, whose handler undoes that and lets Tell show a notice.
 * askingPage holds the page that sent a request, and GoTo clears it on a change of page, so a late
 * answer doesn't move a learner who has gone elsewhere. Once isSigningOut is set, GoTo and Tell do
 * nothing.
 */
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.activities.settings.SettingsNotices;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.shared.models.ChangePasswordResponse;
using static Norvi.shared.models.ChangeUserEmailResponse;
using static Norvi.shared.models.ResendUserVerificationEmailResponse;
using static Norvi.shared.models.SaveUserProfileResponse;
using static Norvi.util.Validation;

namespace Norvi.app.activities.settings;

// Changes of the account. A control waits from its request to the answer; what the answer means for the learner's data is
// UserDataManager's business, which hears of it also when this screen has been left.
public sealed partial class SettingsActivity
{
    /// <summary>From here on the screen only waits to give way to the splash screen.</summary>
    private bool isSigningOut;

    private static bool IsSignedIn => SessionStateManager.State == SessionStateManager.SessionState.LoggedIn;

    /// <summary>The Blackboard page was asked for, and the main page still shows.</summary>
    private bool AwaitsConnections => currentPage == ePage.SettingsConnectBbAccount && ActivityLayout.CurrentPage != currentPage;

    /// <summary>
    /// A notice that is held back is lost, not kept for later, and its dismissed callback doesn't
    /// run either. Callers may therefore report an outcome without checking whether the screen is
    /// still there.
    /// </summary>
    private void Tell(AccountNotice notice, ModalDismissCallback? dismissed = null)
    {
        if (!isSigningOut && !IsRemoved) notice.Show(dismissed);
    }

    private void SaveName()
    {
        ActivityUI.DisableSaveProfile();
        ActivityUI.ApplyChanges();
    }

    private void SaveProfileResponseEventHandler(SaveProfileResponseEvent answer)
    {
        ActivityUI.EnableSaveProfile();
        switch (answer.ErrorCode)
        {
            case SaveUserProfileErrorCode.SuccessAdded:
                Log.Warning("Got 'added' result when saving profile instead of 'updated', should have a profile already!");
                break;
            case SaveUserProfileErrorCode.SuccessUpdated:
                break;
            case SaveUserProfileErrorCode.UnrecognisedToken or SaveUserProfileErrorCode.TokenExpired:
                Tell(ProfileWithoutSession, ActivityUI.ResetSettingsEditFields);
                break;
            default:
                Tell(ChangeNotProcessed);
                break;
        }
    }

    /// <summary>A guest's settings are never sent, and that is no news.</summary>
    private void SaveProfileErrorEventHandler(SaveProfileErrorEvent failed)
    {
        ActivityUI.EnableSaveProfile();
        if (IsSignedIn) Tell(ProfileNotSent);
    }

    private void ChangeEmail(string address)
    {
        askingPage = currentPage;
        ActivityUI.ToggleConfirmDetailsButton(false);
        UserAccount.ChangeEmail(UserDataManager.GetToken(), address);
    }

    /// <summary>
    /// Example: the learner sends an address on SettingsEditEmail and goes back before the answer.
    /// GoTo has set askingPage to null, so success only renews the address shown; had the learner
    /// stayed, GoBack would lead to SettingsEditDetails.
    /// </summary>
    private void ChangeEmailResponseEventHandler(ChangeEmailResponseEvent answer)
    {
        if (answer.Response.ErrorCode == ChangeUserEmailErrorCode.Success)
        {
            if (askingPage == ePage.SettingsEditEmail) GoBack();
            else ActivityUI.UpdateEmailAddress();
            return;
        }
        ActivityUI.ToggleConfirmDetailsButton(true);
        Tell(answer.Response.ErrorCode switch
        {
            ChangeUserEmailErrorCode.EmailInUse => EmailInUse,
            ChangeUserEmailErrorCode.InvalidEmail => InvalidEmail,
            _ => NotProcessed,
        });
    }

    private void ChangePasswordRequestEventHandler(ChangePasswordRequestEvent request)
    {
        // The passwords are checked first, so a guest too hears what is wrong with them. Without a
        // session nothing is sent, and the button stays as it was.
        if (!ValidatePasswordsOrNotify(request.NewPassword, request.VerifyNewPassword) || !IsSignedIn) return;
        askingPage = currentPage;
        ActivityUI.DisableChangePassword();
        UserAccount.ChangePassword(request.OldPassword, request.NewPassword, UserDataManager.GetToken());
        // The request has its own strings from the event, so emptying the layout doesn't touch
        // what was sent.
        ActivityLayout.ClearPasswords();
    }

    private bool ValidatePasswordsOrNotify(string password, string repetition)
    {
        var status = ValidatePasswords(password, repetition);
        // Several flags can be set at once, but one notice is shown: blank goes before unequal,
        // unequal before short. With NotEqual and TooShort together the learner reads that the
        // passwords differ.
        var notice = status.HasFlag(PasswordValidationStatus.NullValue) ? BlankPassword
            : status.HasFlag(PasswordValidationStatus.NotEqual) ? UnequalPasswords
            : status.HasFlag(PasswordValidationStatus.TooShort) ? ShortPassword
            : null;
        if (notice is not null) Tell(notice, ActivityUI.ResetPasswordEditFields);
        return status.HasFlag(PasswordValidationStatus.Success);
    }

    private void ChangePasswordResponseEventHandler(ChangePasswordResponseEvent answer)
    {
        ActivityUI.EnableChangePassword();
        switch (answer.ErrorCode)
        {
            case ChangePasswordErrorCode.Success:
                if (askingPage == ePage.SettingsEditPassword) GoBack();
                break;
            case ChangePasswordErrorCode.NoMatchingToken or ChangePasswordErrorCode.TokenExpired:
                Tell(PasswordWithoutSession, ActivityUI.ResetPasswordEditFields);
                break;
            case ChangePasswordErrorCode.PasswordMisMatch:
                Tell(WrongPassword, ActivityUI.ResetPasswordEditFields);
                break;
            case ChangePasswordErrorCode.BadRequest:
                break;
            default:
                Tell(ChangeNotProcessed);
                break;
        }
    }

    private void ChangePasswordErrorEventHandler(ChangePasswordErrorEvent failed)
    {
        ActivityUI.EnableChangePassword();
        Tell(PasswordNotSent);
    }

    private async Task ResendVerificationEmail(CancellationToken token)
    {
        // Set up before the request is sent: an answer that came before anyone waited for it would
        // be missed. It is disposed when the method ends, in whatever way.
        using var next = new WaitUntilNext<ReSendUserVerificationResponseEvent>();
        ShowLoading(true);
        UserAccount.ReSendVerificationEmail();
        var code = (await next.Task.OrCancellation(token)).ErrorCode;
        ShowLoading(false);
        if (code != ResendUserVerificationEmailErrorCode.Success)
        {
            // The with expression makes a copy that offers no support and leaves the shared
            // NotProcessed unchanged.
            Tell(code == ResendUserVerificationEmailErrorCode.TooManyRequests ? TooManyLetters : NotProcessed with { OffersSupport = false });
            return;
        }
        var message = new TranslatableWrapper(PhraseKey_VerificationEmailSent.Translate(Label.Escape(UserDataManager.UserProfileData.Email)));
        await ModalManager.SendNotificationModalRequest(PhraseKey_ResendVerification, message, false, null, eModalIcon.NorviAccount);
    }

    /// <summary>
    /// Sign-out by the button passes storeEmail as true; after a conversion or a deletion of the
    /// user data it is false.
    /// </summary>
    private void SignOut()
    {
        ActivityUI.DisableLogout();
        FacebookLogin.LogOut();
        SignOut(storeEmail: true).RunWithoutAwait();
    }

    /// <summary>Who leaves the screen while something is still being sent is signed out at once.</summary>
    private async Task SignOut(bool storeEmail)
    {
        // The flag is set before the first await, so a second call during the sending finds it and
        // ends here instead of signing out twice.
        if (isSigningOut) return;
        isSigningOut = true;
        if (!IsRemoved) ShowLoading(true);
        // What waits must go out first, because AfterUserDataCleared gives up the session.
        await RunTask(UserDataManager.SendWhatWaits().OrCancellation);
        AfterUserDataCleared(storeEmail);
    }

    /// <summary>The service's answer, whatever it is, leads to the splash screen.</summary>
    private void AfterUserDataCleared(bool storeEmail)
    {
        // Set here as well because DeleteUserDataRoutine comes straight to this method without
        // passing through SignOut.
        isSigningOut = true;
        if (!IsRemoved) ShowLoading(true);
        UserDataManager.SignOut(storeEmail).RunWithoutAwait();
    }

    private void LogoutErrorEventHandler(LogoutErrorEvent failed)
    {
        Log.Warning("Logout request to server failed, logging user out anyway");
        ResetAfterLogout(failed);
    }

    /// <summary>
    /// Serves the answer and, through LogoutErrorEventHandler, the failure alike. An event marked
    /// IsOvertaken changes nothing.
    /// </summary>
    private void ResetAfterLogout(LogoutEvent logout)
    {
        if (logout.IsOvertaken) return;
        // Covers a logout that did not pass through SignOut; AfterRemove reads the flag to drop
        // the cached layout.
        isSigningOut = true;
        ActivityUI.EnableLogout();
        ActivityManager.SwitchToActivity<SplashActivity, SplashLayout>().RunWithoutAwait();
    }

    /// <summary>The page is built when the service has told which institutions are connected.</summary>
    private void GoToBlackboard()
    {
        // Set ahead of the page that shows; this difference makes AwaitsConnections true. If the
        // learner goes to another page first, currentPage changes and a late answer is ignored.
        currentPage = ePage.SettingsConnectBbAccount;
        ShowLoading(true);
        BlackboardCalls.GetConnections();
    }

    private void BlackboardConnectionsResponseEventHandler(BlackboardConnectionsResponseEvent answer)
    {
        if (!AwaitsConnections) return;
        (ActivityLayout.ConnectedInstitutions, ActivityLayout.ConnectBbErrorMessage) = (answer.Institutions, "");
        GoTo(ePage.SettingsConnectBbAccount);
    }

    private void BlackboardConnectionsErrorEventHandler(BlackboardConnectionsErrorEvent failed)
    {
        if (!AwaitsConnections) return;
        // Takes back what GoToBlackboard set ahead. Otherwise GoBack would start from a page that
        // was not shown, and AwaitsConnections would stay true.
        currentPage = ActivityLayout.CurrentPage;
        ShowLoading(false);
        Tell(NoNetwork);
    }

    private void ConnectBbAccountEventHandler(ConnectBbAccountEvent request)
    {
        askingPage = currentPage;
        ShowLoading(true);
        SessionCalls.ConnectBbAcount(UserDataManager.GetToken(), request.BbCode);
    }

    private void ConnectBbAccountResponseEventHandler(ConnectBbAccountResponseEvent answer)
    {
        if (askingPage != ePage.SettingsConnectBbAccount) return;
        if (answer.Response.Status == ConnectBbAccountStatus.Success)
        {
            GoTo(ePage.SettingsConnectBbSuccess);
            return;
        }
        var reason = answer.Response.Status == ConnectBbAccountStatus.InvalidCode ? PhraseKey_ConnectErrorInvalidCode : PhraseKey_NetworkErrorTitle;
        ActivityLayout.ConnectBbErrorMessage = reason.Translate();
        // The message stands on the page itself, not in a dialog, so the page is refreshed to show
        // it.
        RefreshComponentsAsync(fullLoad: false).RunWithoutAwait();
    }

    private void ConvertShibbolethAccountEventHandler(ConvertShibbolethAccountEvent request)
    {
        if (!RegisterActivity.ValidatePasswordsOrNotify(request.Password, request.ConfirmPassword, ActivityUI.ResetConvertAccountPasswords)) return;
        ActivityUI.DisableConvertShibbolethAccount();
        ShowLoading(true);
        SessionCalls.ConvertShibbolethAccount(UserDataManager.GetToken(), request.Password);
    }

    /// <param name="status">Null when there was no answer.</param>
    private void ConversionEnded(TransitionSamlAccountStatus? status)
    {
        if (isSigningOut) return;
        ActivityUI.EnableConvertShibbolethAccount();
        ShowLoading(false);
        if (status == TransitionSamlAccountStatus.Success)
        {
            var converted = new AccountNotice(PhraseKey_ConvertShibbolethAccountCompleted, PhraseKey_ConvertShibbolethAccountCompletedDescription);
            // Sign-out waits for the dialog to be dismissed: begun earlier, it would set
            // isSigningOut and Tell would drop the notice.
            Tell(converted, () => SignOut(storeEmail: false).RunWithoutAwait());
        }
        else
        {
            Tell(status is null ? ConversionNotSent : ConversionRefused);
        }
    }
}
