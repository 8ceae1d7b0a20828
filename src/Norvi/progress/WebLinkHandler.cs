using System.Globalization;

namespace Norvi.util.web;

/// <summary>
/// Acts on the keys of a link: it opens a language or a topic, an institution's sign-in or a managed lesson, and switches the debug
/// panel. Links come from anywhere and carry tokens: no part of one is logged.
/// </summary>
public static class WebLinkHandler
{
    private static readonly PerRun<Subscribers> State = new();

    /// <summary>A link wants the learner to sign in with this identity provider. Its handling ends with the handlers' tasks.</summary>
    public static event Func<string, Task> OnIDPLogin { add => State.Value.IDPLogin += value; remove => State.Value.IDPLogin -= value; }

    /// <summary>A link has opened a learning-management session.</summary>
    public static event Action<ManagedSession> OnNewAICCSession
    {
        add => State.Value.NewAICCSession += value;
        remove => State.Value.NewAICCSession -= value;
    }

    /// <summary>Handles the next link that waits, if one does.</summary>
    public static async Task<bool> CheckForWebLink() =>
        Device.Facts.Platform != DevicePlatform.Other && await HandleWebLink(WindowsLinkHandler.CheckForLink());

    /// <summary>Ends when the link's work has, and says whether it asked for a screen. It may have led nowhere all the same.</summary>
    public static async Task<bool> HandleWebLink(string? link)
    {
        if (string.IsNullOrEmpty(link)) return false;
        PlatformDebug.StrippedLog("Handling web link");
        var keys = ReadKeys(link);
        if (Find(keys, "debug_panel") is { } debugPanel) SetupDebugPannel(debugPanel);
        if (Find(keys, "idp") is { } entityID)
        {
            foreach (var handler in Delegate.EnumerateInvocationList(State.Value.IDPLogin)) await handler(entityID);
            return true;
        }
        if (Find(keys, Keys.AICC_URL) is { } system && Find(keys, Keys.AICC_SID) is { } sessionID)
            return await OpenSession(system, Find(keys, Keys.AICC_PROXY_FORWARD_URL), sessionID);
        if (Find(keys, "lang") is not { } language) return false;
        await SwitchToLanguage(GetLanguage(language), Find(keys, "topic")?.Trim().ToLowerInvariant());
        return true;
    }

    /// <summary>The language of a decimal number, or <see cref="Language.Unknown"/>.</summary>
    public static Language GetLanguage(string number) =>
        int.TryParse(number.TrimStart('0'), CultureInfo.InvariantCulture, out var code) && Enum.IsDefined((Language)code)
            ? (Language)code
            : Language.Unknown;

    /// <summary>Anything but "true" and "false" changes nothing.</summary>
    public static void SetupDebugPannel(string value)
    {
        if (bool.TryParse(value, out var enable)) _ = new DebugSettingsManager(enable);
    }

    /// <summary>Opens the home screen on a language, with the games of a topic of its first category; on the list, when there is no such language.</summary>
    public static async Task SwitchToLanguage(Language language, string? topicCode)
    {
        await TaskUtility.WaitUntil(() => TopicManager.Status != TopicManagerStatus.Loading);
        if (TopicManager.Status == TopicManagerStatus.Failed)
        {
            Log.Warning("aborting language link handler, topic data failed to load");
            return;
        }
        var layout = new BrowseLayout();
        layout.ShowAfterLogin();
        if (TopicManager.Languages.Contains(language))
        {
            layout.SwitchToLanguage(language);
            layout.BrowseState = BrowseActivity.eBrowseState.LanguageSelected;
        }
        if (topicCode is not null && layout.SelectedCategory is { } category)
        {
            layout.SelectedTopic = TopicManager.VisibleTopicsInCategory(category.Guid, language).FirstOrDefault(topic => topic.TopicCode == topicCode);
            layout.ShowGameLaunchModal = layout.SelectedTopic is not null;
        }
        EndRecording();
        await ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(layout, null);
    }

    private static async Task<bool> OpenSession(string system, string? proxy, string sessionID)
    {
        if (!WebPage.TryParse(system, out _) || (proxy is not null && !WebPage.TryParse(proxy, out _)))
        {
            Log.Warning("A link to a lesson was not followed: it names an address that is neither http nor https.");
            return false;
        }
        EndRecording();
        var present = ManagedSession.Current;
        var session = await ManagedSession.Create(system, proxy, sessionID);
        if (session != present) State.Value.NewAICCSession?.Invoke(session);
        return true;
    }

    /// <summary>No screen may be left while it records.</summary>
    private static void EndRecording() => (ActivityManager.CurrentActivity as IGameScreen)?.DiscardRecordingInHand();

    /// <summary>A link that is no address has no keys; the reader of addresses would quote it in the log.</summary>
    private static URLArguments ReadKeys(string link) =>
        link.StartsWith('?') ? URLArguments.ParseQuery(link)
        : Uri.TryCreate(link, UriKind.Absolute, out _) ? new URLArguments(link)
        : new URLArguments();

    private static string? Find(URLArguments keys, string key) => keys.TryGetValue(key, out var value) && value.Length > 0 ? value : null;

    private sealed class Subscribers
    {
        public Func<string, Task>? IDPLogin { get; set; }
        public Action<ManagedSession>? NewAICCSession { get; set; }
    }
}
