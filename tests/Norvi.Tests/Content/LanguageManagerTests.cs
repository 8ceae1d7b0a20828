/*
 * Follows the picture of the selected language through three changes: to French by the property,
 * to German by the asynchronous method and to no language. Both handlers write to one list, which
 * therefore shows the order of the events as well as the picture that was current during each.
 */
using Norvi.app.events.api;
using Norvi.app.events.ui;
using Norvi.app.topics;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Content;

[Collection(ApplicationTests.Name)]
public sealed class LanguageManagerTests : IDisposable
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_language_brings_its_picture_and_the_old_one_goes()
    {
        var told = new List<(string, Sprite?)>();
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<BackgroundImageUpdatedEvent>(_ => told.Add(("image", LanguageManager.CurrentLanguageImage)));
        events.RegisterEventHandler<LanguageSelectedEvent>(selected => told.Add((selected.Language.ToString(), LanguageManager.CurrentLanguageImage)));

        LanguageManager.SelectedLanguage = Language.French;
        var french = LanguageManager.CurrentLanguageImage!;
        // The number in the name is the value of Language.French.
        Assert.Equal("LanguageImages/3", french.Name);
        run.Await(LanguageManager.SelectLanguageAsync(Language.German));
        var german = LanguageManager.CurrentLanguageImage!;
        Assert.Null(french.Picture);
        Assert.NotNull(german.Picture);
        LanguageManager.SelectedLanguage = Language.Unknown;

        // The picture is replaced before either event is sent, and the image event comes before
        // that of the language.
        Assert.Equal([("image", french), ("French", french), ("image", german), ("German", german), ("image", null), ("Unknown", null)], told);
        Assert.Null(german.Picture);
        Assert.Empty(run.Faults);
    }
}
