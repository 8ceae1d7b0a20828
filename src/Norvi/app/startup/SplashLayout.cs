namespace Norvi.app.activities.splash;

/// <summary>Whether the splash screen waits under the loading overlay or shows a message with a way to try again.</summary>
public sealed class SplashLayout(bool coreDataFailed, GUIPhraseKey errorMessagePhraseKey) : IActivityLayout
{
    public SplashLayout() : this(coreDataFailed: false) { }

    public SplashLayout(bool coreDataFailed) : this(coreDataFailed, GUIDictionaryKeys.PhraseKey_LoadingErrorDescription) { }

    public bool Failed { get; } = coreDataFailed;

    public GUIPhraseKey ErrorMessagePhraseKey { get; } = errorMessagePhraseKey;

    public GUIPhraseKey ErrorTitlePhraseKey { get; private init; } = GUIDictionaryKeys.PhraseKey_LoadingErrorTitle;

    public static SplashLayout Fail() => new(coreDataFailed: true);

    public static SplashLayout Fail(GUIPhraseKey errorMessagePhraseKey) => new(coreDataFailed: true, errorMessagePhraseKey);

    /// <summary>Tells what a game would.</summary>
    internal static SplashLayout Fail(LoadingFailure failure) => new(coreDataFailed: true, failure.Message) { ErrorTitlePhraseKey = failure.Title };

    public void Initialise(ActivityPage.ePage page) { }
}
