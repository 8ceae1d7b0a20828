/*
 * Holds the dialogs for failures on the settings screen, each made once and shared;
 * SettingsActivity picks one and shows it through Tell. Those made by Fault offer support, while
 * those made directly leave that offer unset. A variant for a single use is made as a copy.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.settings;

/// <summary>The dialogs by which the settings say that something has not worked.</summary>
internal static class SettingsNotices
{
    /// <summary>
    /// Used where no closer reason is given: a deletion that broke off, a language that did not
    /// load, a link that did not open.
    /// </summary>
    public static readonly AccountNotice Failure = Fault(PhraseKey_ErrorTitle, PhraseKey_GenericErrorDescription);
    public static readonly AccountNotice NoNetwork = Fault(PhraseKey_NetworkErrorTitle, PhraseKey_NetworkErrorDescription);
    public static readonly AccountNotice NotProcessed = Fault(PhraseKey_ErrorTitle, PhraseKey_ProblemProcessingRequest);
    public static readonly AccountNotice ChangeNotProcessed = Fault(PhraseKey_ChangePasswordError, PhraseKey_ProblemProcessingRequest);

    public static readonly AccountNotice ProfileNotSent = Fault(PhraseKey_UpdateProfileError, PhraseKey_NetworkErrorDescription);
    public static readonly AccountNotice ProfileWithoutSession = Fault(PhraseKey_UpdateProfileError, PhraseKey_LogInToUnlockContent);

    public static readonly AccountNotice EmailInUse = Fault(PhraseKey_Email_In_Use_Title, PhraseKey_EmailInUse);
    public static readonly AccountNotice InvalidEmail = Fault(PhraseKey_ErrorTitle, PhraseKey_InvalidEmailAddress);

    public static readonly AccountNotice PasswordNotSent = Fault(PhraseKey_ChangePasswordError, PhraseKey_NetworkErrorDescription);
    public static readonly AccountNotice PasswordWithoutSession = Fault(PhraseKey_ChangePasswordError, PhraseKey_LogInToUnlockContent);
    public static readonly AccountNotice WrongPassword = new(PhraseKey_ChangePasswordError, PhraseKey_InvalidLoginDetails);
    public static readonly AccountNotice BlankPassword = new(PhraseKey_ChangePasswordError, PhraseKey_PasswordIsBlank);
    public static readonly AccountNotice UnequalPasswords = new(PhraseKey_ChangePasswordError, PhraseKey_PasswordsDoNotMatch);

    /// <summary>
    /// The text is made by a lambda when it is asked for. Translated here at once, it would keep
    /// the language in use when this class was initialised, even after the learner has chosen
    /// another.
    /// </summary>
    public static readonly AccountNotice ShortPassword = new(
        PhraseKey_ChangePasswordError, new TranslatableWrapper(() => PhraseKey_PasswordTooShort.Translate(Validation.MINIMUM_PASSWORD_LENGTH)));

    public static readonly AccountNotice TooManyLetters = new(PhraseKey_Please_Wait, PhraseKey_TooManyRequestsPleaseWait);

    public static readonly AccountNotice ConversionNotSent = Fault(PhraseKey_ConvertShibbolethAccountError, PhraseKey_NetworkErrorDescription);
    /// <summary>
    /// Any answer but success leads here; ConversionNotSent stands for no answer at all.
    /// </summary>
    public static readonly AccountNotice ConversionRefused = Fault(PhraseKey_ConvertShibbolethAccountError, PhraseKey_ServerErrorTitle);

    private static AccountNotice Fault(GUIPhraseKey title, GUIPhraseKey message) => new(title, message, OffersSupport: true);
}
