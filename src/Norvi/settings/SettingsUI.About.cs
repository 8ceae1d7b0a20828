/*
 * Builds the about page of the settings. LoadSettingsAboutPage gives the words of the account a
 * limited time to arrive, then puts the version, the lines of FactsOf and the agreement into a
 * list. The two links open nothing themselves: they send a RegisterButtonEvent, which
 * SettingsActivity turns into an address.
 */
using Norvi.util.webapi.controllers;
using static Norvi.app.events.register.RegisterButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.shared.models.GetSeedPhrasesResponse;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.settings;

// The page about the application: its version, what it stores, the words of the account, and the agreement.
public sealed partial class SettingsUI
{
    private const int LongestWaitForWordsMilliseconds = 5000;

    /// <summary>What is not known is left out.</summary>
    private static IEnumerable<string> FactsOf(SettingsLayout layout)
    {
        if (layout.HasCacheSizes)
        {
            yield return PhraseKey_SavedUserData.Translate(layout.UserDataSizeKB);
            yield return PhraseKey_DownloadedData.Translate(layout.InstalledContentSizeMB);
        }
        // IsCompletedSuccessfully is tested ahead of Result, which would block on an unfinished
        // task and throw on a failed one. The list pattern asks for at least one word.
        if (layout.SeedPhraseKey is { IsCompletedSuccessfully: true, Result: { ErrorCode: SeedPhraseErrorCode.Success, Phrases: [_, ..] words } })
            yield return $"{PhraseKey_UserProfile.Translate()}: {string.Join(", ", words)}";
    }

    private async Task LoadSettingsAboutPage(IActivityUIContext<SettingsLayout> context)
    {
        SetTitle(PhraseKey_AboutNorvi);
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        // WhenAny ends with the first of the two and doesn't throw for a failed request, so after
        // about 5 seconds at most the page is built, if need be without the words.
        if (!context.Layout.SeedPhraseKey.IsCompleted) await Task.WhenAny(context.Layout.SeedPhraseKey, TaskUtility.Delay(LongestWaitForWordsMilliseconds));
        // The page may have been left during the wait; nothing is created for it then.
        if (context.CancellationToken.Cancelled) return;

        var version = PhraseKey_VersionTitle.Translate(Factory.GetProduct<BuildInfoFactory, BuildInfo>().Version);
        var year = WebRequestController.TimeProvider.UtcNow.ToLocalTime().Year;
        var aboutText = page.Create<ScrollListTwoLabelsTwoHyperlinks>(ListTemplates.HyperlinksRowPath, "aboutText");
        aboutText.SetText(string.Join('\n', FactsOf(context.Layout)), PhraseKey_UserAgreement.Translate(year));
        aboutText.SetTopButtonTextAndAction(PhraseKey_TermsAndConditions.Translate(), () => Follow(eRegisterButtonID.ViewTermsAndConditions));
        aboutText.SetBottomButtonTextAndAction(PhraseKey_ViewPrivacyPolicy.Translate(), () => Follow(eRegisterButtonID.ViewPrivacyPolicy));
        ShowAsList("about", [page.Text("appVersionBox", version, TextPreset.Standard).Object, aboutText.Object]);

        static void Follow(eRegisterButtonID link) => EventQueue.SendEvent(new RegisterButtonEvent(link));
    }
}
