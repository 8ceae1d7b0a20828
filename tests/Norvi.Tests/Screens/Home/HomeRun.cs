using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Screens.Home;

/// <summary>The whole application on its home screen, with a service that a script plays.</summary>
internal sealed class HomeRun : IDisposable
{
    public const string Catalogue = "topic/get_core_data_and_topics";

    /// <param name="script">Sets the service's answers before the application starts.</param>
    /// <param name="shipped">What it is shipped with in place of its own content.</param>
    /// <param name="dataFolder">Files of an earlier run.</param>
    public HomeRun(Action<ScriptedService>? script = null, string? shipped = null, string? dataFolder = null)
    {
        Service.Answers[Catalogue] = ScriptedService.ShippedCatalogue;
        script?.Invoke(Service);
        App = new TestApp(dataFolder, Service, shipped: shipped);
        App.UntilShown<BrowseActivity>();
        Settle();
    }

    public ScriptedService Service { get; } = new() { Settings = { ["StoreHost"] = "store.test" } };
    public TestApp App { get; }

    public static WebAnswer Reply(object record, double afterSeconds = 0) =>
        WebAnswer.Json(new JsonSerializer().Serialize(record)!) with { AfterSeconds = afterSeconds };

    public void SignIn(Guid learner)
    {
        LearnerFiles.SignIn(learner);
        App.Until(() => TopicManager.Status == TopicManagerStatus.Initialized);
        Settle();
    }

    /// <summary>Gives the interface another language.</summary>
    public void Speak(Language language)
    {
        GUILang.LoadLanguage(language);
        Settle();
    }

    /// <summary>Shows a new home screen: the page of the language, or without one the list of all.</summary>
    public void Open(Language language = Language.Unknown)
    {
        var layout = new BrowseLayout(language);
        if (language != Language.Unknown) layout.BrowseState = BrowseActivity.eBrowseState.LanguageSelected;
        App.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(layout, null));
        Settle();
    }

    /// <summary>Presses, and waits for what follows from it at once.</summary>
    public void Press(string name)
    {
        App.Click(name);
        Settle();
    }

    /// <summary>A window of another shape has the page built anew.</summary>
    public void Rebuild()
    {
        App.Resize(800, 1200);
        Settle();
    }

    public void Settle()
    {
        App.Pass(0.3);
        App.Settle();
    }

    public int Count(string path) => Service.Paths.Count(called => called == path);

    public void Dispose() => App.Dispose();
}
