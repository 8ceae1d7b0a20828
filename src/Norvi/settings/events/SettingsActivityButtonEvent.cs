/*
 * Carries one use of a settings control through the event queue. ButtonID tells which control it
 * was, and the two extra constructors add the one value that some uses bring with them. Both chain
 * to the primary constructor, so ButtonID is set whichever is called. What a use doesn't bring
 * keeps its default: null for Email, the zero value for Language.
 */
namespace Norvi.app.events.settings;

/// <summary>A control of the settings screen was used.</summary>
public sealed class SettingsActivityButtonEvent(SettingsActivityButtonEvent.eButtonID buttonID) : QueuedEvent
{
    public SettingsActivityButtonEvent(eButtonID buttonID, Language language) : this(buttonID) => Language = language;

    public SettingsActivityButtonEvent(eButtonID buttonID, string email) : this(buttonID) => Email = email;

    public enum eButtonID
    {
        Back = 0,
        GoToEditDetails = 1,
        SubmitDetails = 2,
        GoToEditPassword = 3,
        SubmitPassword = 4,
        SignOut = 5,
        GoToSelectSourceLanguage = 6,
        ToggleGlobalTransliteration = 7,
        SelectSourceLanguge = 8,
        ClearInstalledContent = 9,
        About = 10,
        /// <summary>
        /// The values are written out and 11 is not among them, so a new member needs a number that
        /// isn't taken yet.
        /// </summary>
        GoToConvertShibbolethAccount = 12,
        ConnectBbAccount = 13,
        ScreenshotTool = 14,
        LoginWithFacebook = 15,
        ToggleAutoUpdate = 16,
        ResendVerificationEmail = 17,
        GoToEditEmail = 18,
        ToggleUISounds = 19,
        SubmitEmail = 20,
        SetFontSizeDefault = 21,
        SetFontSizeLarge = 22,
        SetFontSizeLarger = 23,
    }

    public Language Language { get; }
    public eButtonID ButtonID { get; } = buttonID;
    public string? Email { get; }

    public override string ToString() => $"[SettingsActivityButtonEvent]{ButtonID}";
}
