/*
 * Loads the catalogue that comes with the program and checks two things: that each topic of each
 * language has enough phrases with their texts, pictures, sounds or videos, and that topics and
 * categories have names in the interface languages. Play takes one topic through TopicLoader to
 * its phrase database, loads that and counts the keys that IsPlayable accepts. The loader must
 * live until the count is done, since IsPlayable asks it for the assets.
 */
using Norvi.app.assetmanagement;
using Norvi.app.database;
using Norvi.app.topics;
using Norvi.app.ui.localization;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Assets;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Content;

/// <summary>The shipped topics as learners get them: through the application's own loader, without a service.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ShippedTopicsTests : IDisposable
{
    /// <summary>The last rounds of games show so many.</summary>
    private const int FewestPhrases = 11;

    /// <summary>
    /// A phrase needs a text in each of these as well as in the language that is learnt, because a
    /// learner may use any of them for the interface.
    /// </summary>
    private static readonly Language[] InterfaceLanguages =
        [Language.British_English, Language.French, Language.German, Language.Spanish, Language.Modern_Standard_Arabic];

    private readonly ServiceRun run = new();

    [Fact]
    public void Every_topic_can_be_played_in_every_language()
    {
        run.Await(TopicManager.LoadCoreData(false));
        run.Entries.Clear(); // No service was there, which is a fault of its own.
        var loaded = 0;
        foreach (var language in TopicManager.allLanguages)
        {
            foreach (var topic in TopicManager.GetTopicsInLanguage(language))
            {
                Play(new TopicContext(language, topic.ActivityType, topic.TopicCode!));
                loaded++;
            }
        }

        // Without the count, a catalogue with no topics would pass, as the loops would have
        // nothing to check. It has to change when topics are added to a language.
        Assert.Equal(80, loaded);
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void Topics_and_categories_are_named_in_every_interface_language()
    {
        run.Await(TopicManager.LoadCoreData(false));
        var keys = TopicManager.GetCategories(Language.French).Select(category => category.PhraseCode)
            .Concat(TopicManager.Topics.Select(topic => topic.PhraseCode)).ToList();
        var names = new HashSet<string>();
        foreach (var language in InterfaceLanguages)
        {
            GUILang.LoadLanguage(language);
            // The texts load in the background, and a key looked up before they are ready could
            // miss its translation.
            run.Until(() => GUILang.Ready);
            foreach (var key in keys)
            {
                Assert.True(GUIPhraseKey.FromString(key!).TryGetTranslation(out var name), $"{key} in {language}");
                names.Add(name!);
            }
        }

        Assert.Equal(13, keys.Count);
        // 13 keys in 5 languages make 65 names. The set drops equal ones, and up to five may
        // coincide, as some words are the same in two languages; far fewer would mean that a
        // language shows the texts of another.
        Assert.InRange(names.Count, 60, 65);
    }

    public void Dispose() => run.Dispose();

    private void Play(TopicContext context)
    {
        var loader = new TopicLoader(context);
        PhraseDatabase? phrases = null;
        Exception? fault = null;
        // Both handlers are there before the loader starts, so no result can be missed. A failure
        // may come as a database result with an exception or as a loader error, and either ends
        // the wait below.
        loader.AddHandler<PhraseDatabase>(result => (phrases, fault) = (result.Asset, result.Exception));
        loader.AddHandler<TopicLoaderError>(result => fault = result.Exception);
        run.StartCoroutine(loader.Initialize());
        run.Until(() => phrases is not null || fault is not null, what: $"{context}");
        Assert.Null(fault);

        phrases!.OpenDatabase();
        phrases.LoadData(true, Language.Unknown);
        phrases.CloseDatabase();
        // Only the phrases of the first category count towards the minimum.
        var playable = phrases.GetPhraseKeys(phrases.GetCategories()[0].Code).Count(key => IsPlayable(loader, phrases, key));
        Assert.True(playable >= FewestPhrases, $"{context} has {playable} phrases");
        loader.Destroy();
    }

    /// <summary>
    /// The texts are needed for both kinds of topic. A vpa topic then needs a clip longer than a
    /// quarter of a second and its two videos; any other needs a picture and, for both voices, the
    /// word, its slow form and 'wdone'.
    /// </summary>
    private static bool IsPlayable(TopicLoader loader, PhraseDatabase phrases, string key)
    {
        var language = loader.Context.Language;
        if (!InterfaceLanguages.Append(language).All(known => phrases.GetPhraseData(known, key) is { ScriptTarget.Length: > 0 }))
            return false;
        if (loader.Context.ActivityType == eActivityType.vpa)
        {
            return phrases.GetVideoPhraseData(language, key) is { ActorDuration: > 0.25f }
                && new[] { "_phrase", "_dialogue" }.All(video => loader.Exists<VideoAsset>(loader.Context.TopicLongCode + video));
        }

        return loader.Exists<Sprite>(key) && new[] { eAudioGender.female, eAudioGender.male }.All(gender =>
        {
            // The loader looks sounds up for the gender in its context, so this has to be set
            // before the three questions. It is left at the last gender asked for.
            loader.Context.AudioGender = gender;
            return loader.Exists<AudioClip>(key) && loader.Exists<AudioClip>(key + "-slow") && loader.Exists<AudioClip>("wdone");
        });
    }
}
