/*
 * Writes small topic bundles into a temporary folder, starts the service on it and asks over HTTP
 * what it makes of them: which bundles it lists, which phrases a search finds, and which files it
 * hands out or refuses. The bundles are written before the service starts. Expected results follow
 * from the bundle names, which carry activity type, topic, language or "common", format and
 * version, and from the phrases given as code, source text and target text.
 */
using System.Net;
using Norvi.shared.core;
using Norvi.shared.models;

namespace Norvi.Tests.Service;

/// <summary>Topics from a folder of bundles: what is listed, found and handed out, and what is not.</summary>
public sealed class ContentTests : IDisposable
{
    private readonly TopicFolder folder = new();

    [Fact]
    public async Task A_media_list_names_the_newest_bundles_whose_addresses_can_be_fetched_again()
    {
        folder.WriteBundle("va-market-common-2");
        folder.WriteBundle("va-market-common-10");
        folder.WriteBundle("deep/er/va-market-003-mp3-1");
        folder.WriteBundle("va-market-004-mp3-1");
        await using var service = await RunningService.Start(folder.Path);

        // Version 10 must beat version 2, so versions are compared as numbers, not as text. The
        // bundle for language 3 is found in a subfolder, and the one for language 4 is left out.
        var bundles = await List(3);
        Assert.Equal([("va-market-common-10", (long?)null), ("va-market-003-mp3-1", 3)], bundles.Select(bundle => (bundle.name, bundle.language_enum_code)));
        // The common bundle alone is not enough: without one for the language the list is empty.
        Assert.Empty(await List(5));

        foreach (var bundle in bundles)
        {
            Assert.EndsWith($"/{bundle.name}.zip", new Uri(bundle.media_url!).AbsolutePath);
            // Fetched twice, because an address must hold for more than one download.
            for (var time = 0; time < 2; time++)
            {
                using var reply = await service.Get(bundle.media_url!);
                // With no content encoding, the length sent is the length of the file itself and
                // can be compared with the listed size.
                Assert.Equal((bundle.file_size, 0), (reply.Content.Headers.ContentLength, reply.Content.Headers.ContentEncoding.Count));
                Assert.Equal(bundle.media_digest, SHA1.GetSHA1Hash(await reply.Content.ReadAsByteArrayAsync()));
            }
        }

        var address = bundles[0].media_url!;
        // The query vouches for one path and a limited time. Another version's name, a missing
        // query, and a clock 25 hours ahead must each be refused.
        Assert.Equal(HttpStatusCode.Forbidden, (await service.Get(address.Replace("common-10", "common-2"))).StatusCode);
        Assert.Equal(HttpStatusCode.Forbidden, (await service.Get(address.Split('?')[0])).StatusCode);
        service.Clock.Ahead += TimeSpan.FromHours(25);
        Assert.Equal(HttpStatusCode.Forbidden, (await service.Get(address)).StatusCode);

        Task<TopicMediaListResponse[]> List(long language) => service.Call<TopicMediaListResponse[]>(
            "topic/get_topic_media_list",
            new TopicMediaListRequest { topic_code = "market", activity_type = "va", language_enum_code = language, media_format = "mp3" });
    }

    [Fact]
    public async Task A_search_finds_whole_words_first_in_both_languages()
    {
        folder.WriteBundle(
            "va-market-common-1", ("tea", "Tea", "le thé"), ("steam", "steam", "la vapeur"), ("team", "the TEAM", "l'équipe"), ("cup", "a cup of tea", "une tasse"));
        folder.WriteBundle("va-quiz-common-1", ("tea", "Tea", "le thé"));
        folder.WriteBundle("va-body-common-1", ("nose", "the nose", "الأَنْف"), ("egg", "the egg", "l'œuf"));
        folder.WriteBundle("vpa-cafe-common-1", ("coffee", "A coffee, please.", "Un café."));
        await using var service = await RunningService.Start(folder.Path);

        // Whole words come first: "Tea" and "a cup of tea" stand before "steam" and "the TEAM",
        // which only contain the letters. The code tea is in two bundles but appears once.
        Assert.Equal(["tea", "cup", "steam", "team"], await Search("tea"));
        // Case, accents and joined letters do not count, on either side: "equipe" finds
        // "l'équipe", and "oeuf" finds "l'œuf".
        Assert.Equal(["team"], await Search("L'ÉQUIPE"));
        Assert.Equal(["team"], await Search("equipe"));
        Assert.Equal(["egg"], await Search("oeuf"));
        Assert.Equal(["tea", "team", "nose", "egg", "steam", "cup"], await Search("é"));
        // The query has neither the vowel signs nor the hamza of the stored word, and it matches
        // behind the article.
        Assert.Equal(["nose"], await Search("انف"));
        // Only a vpa bundle has this phrase, and the search leaves it out.
        Assert.Equal([], await Search("coffee"));
        // This character merely stretches an Arabic word. Nothing remains to search for, which
        // must give no result rather than every phrase.
        Assert.Equal([], await Search("ـ"));

        async Task<IEnumerable<string?>> Search(string text) => (await service.Call<SearchPhrasesResponse>(
            "phrases/search_phrases", new SearchPhrasesRequest { QueryPhrase = text, SourceLang = 2, TargetLang = 3, AudioFormat = "mp3" }))
            .SearchResults!.Select(found => found.PhraseCode);
    }

    [Fact]
    public async Task A_phrase_belongs_to_a_quiz_only_where_no_other_topic_has_it()
    {
        folder.WriteCatalogue("market");
        folder.WriteBundle("va-quizone-common-1", ("tea", "Tea", "le thé"), ("team", "the team", "l'équipe"));
        folder.WriteBundle("va-starterwords-common-1", ("tea", "Tea", "le thé"));
        await using var service = await RunningService.Start(folder.Path);
        var found = await service.Call<SearchPhrasesResponse>(
            "phrases/search_phrases", new SearchPhrasesRequest { QueryPhrase = "te", SourceLang = 2, TargetLang = 3, AudioFormat = "mp3" });
        // Both phrases match "te". The code tea is in both topics and goes to starterwords; team
        // is only in quizone and stays there.
        Assert.Equal([("tea", "starterwords"), ("team", "quizone")], found.SearchResults!.Select(phrase => (phrase.PhraseCode, phrase.TopicCode)));
    }

    [Fact]
    public async Task A_damaged_bundle_is_named_and_left_out_and_no_address_reaches_beyond_the_others()
    {
        File.WriteAllText(folder["secret.txt"], "secret");
        File.WriteAllText(folder["va-broken-common-1.zip"], "This is no zip.");
        folder.WriteBundle("va-market-common-1", ("tea", "tea", "le thé"));
        await using var service = await RunningService.Start(folder.Path);

        // Shows that the address pattern is right, so the refusals below are not owed to a
        // misspelt path.
        Assert.Equal(HttpStatusCode.OK, (await service.Get("streaming/market/va-market-common/img/tea.jpg")).StatusCode);
        // The slashes are written as %2F because a client would resolve a plain "../" before
        // sending, and the service would never see it.
        foreach (var path in new[]
        {
            "streaming/market/va-market-common/img/..%2F..%2F..%2Fsecret.txt", "streaming/market/va-market-common/phraseDB.sqlite",
            "streaming/broken/va-broken-common/img/tea.jpg", "downloads/..%2Fsecret.txt.zip", "streaming/..%2Fsecret.txt",
        })
            Assert.NotEqual(HttpStatusCode.OK, (await service.Get(path)).StatusCode);
        // These are Arabic digits, which .NET's Unicode digit tests accept although they are not 0
        // to 9. The answer must be a plain 404.
        Assert.Equal(HttpStatusCode.NotFound, (await service.Get("streaming/market/va-market-٠٠٣-mp3/٠٠٣/audio/f/tea.mp3")).StatusCode);
        // One broken bundle does not keep the service from starting, but its log must name the
        // file.
        Assert.Contains(service.Lines, line => line.Contains("va-broken-common-1.zip"));
    }

    /// <summary>
    /// Each test disposes its service before it returns, so the folder is removed only when nothing
    /// serves from it.
    /// </summary>
    public void Dispose() => folder.Dispose();
}
