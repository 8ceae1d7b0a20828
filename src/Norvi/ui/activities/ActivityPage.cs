/*
 * Names the pages that a layout can be prepared for through IActivityLayout.Initialise. Renaming a
 * member changes what is stored and sent, so names already stored in reminders would no longer
 * match it.
 */
namespace Norvi.app.activities;

/// <summary>The pages of the screens that have several.</summary>
public static class ActivityPage
{
    /// <summary>Stored and sent by name, in the reminders.</summary>
    public enum ePage
    {
        BrowseMain = 0,
        BrowseStore = 1,
        LoginChoices = 2,
        LoginEmail = 3,
        LoginForgotPassword = 4,
        LoginForgotPasswordSent = 5,
        LoginShibboleth = 6,
        RegisterApple = 7,
        RegisterEmail = 8,
        RegisterFacebook = 9,
        RegisterReward = 10,
        RegisterShibboleth = 11,
        RegisterSignUpChoices = 12,
        RegisterTwitter = 13,
        SettingsAbout = 14,
        SettingsConnectBbAccount = 15,
        SettingsConnectBbSuccess = 16,
        SettingsConvertShibbolethAccount = 17,
        SettingsEditDetails = 18,
        SettingsEditEmail = 19,
        SettingsEditPassword = 20,
        SettingsMain = 21,
        /// <summary>
        /// The numbers are written out, and 22 belongs to no member, so this one follows 21
        /// directly.
        /// </summary>
        SettingsSelectSourceLanguage = 23,
    }
}
