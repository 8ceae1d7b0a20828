/*
 * Plays random but repeatable histories on two devices against a service simulated by the four
 * answer methods, and compares the end with a model of who knew what. Each deed notes the deeds
 * its device knew of at that moment. Saving stores that knowledge beside the text, and reading
 * passes it on to the reader, so knowledge travels just as the data does. After some idle turns,
 * the deeds that no later one knew of decide what both devices must show.
 */
using System.Text.Json.Nodes;
using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using static Norvi.shared.models.Language;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>
/// Anna at two devices, whose clocks differ by hours, with or without a network, and at times both at once. A deed that knew of an
/// earlier one overrules it. Where the last deeds that knew nothing of each other agree, both devices show it at the end.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class RandomHistoryTests : IDisposable
{
    private const string Book = "phrase book";
    private static readonly string[] Records = [Book, "animals", "home"];

    private readonly ServiceRun run = new();
    private readonly TemporaryFolder[] devices = [new(), new()];
    private readonly Dictionary<string, Copy> service = [];
    private readonly List<Deed> deeds = [];

    /// <summary>The deeds that each device knows of, by record.</summary>
    private readonly Dictionary<string, HashSet<int>>[] known =
        [.. Enumerable.Range(0, 2).Select(_ => Records.ToDictionary(record => record, _ => new HashSet<int>()))];

    /// <summary>
    /// What the second device of a race reads in place of the service's present copies; null
    /// outside a race.
    /// </summary>
    private Dictionary<string, Copy>? stale;
    private DateTime serviceTime = new(2026, 3, 1, 0, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// Set by Use. The answer methods rely on it to know whose knowledge a request reads or
    /// extends.
    /// </summary>
    private int device;
    private bool isOnline;

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, 8)];

    public void Dispose()
    {
        run.Dispose();
        foreach (var folder in devices) folder.Dispose();
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Whatever_two_devices_do_ends_in_what_the_learner_has_done(int seed)
    {
        // Every choice comes from this one generator, so a seed repeats its history exactly. An
        // added, dropped or moved draw changes the history of every seed.
        var dice = new Random(seed);
        var hoursAhead = dice.Next(-3, 4);
        run.Answers["userAnswers/read_user_answers_all"] = run.Answers["userAnswers/read_user_answers_timestamp"] = ReadAnswers;
        run.Answers["userAnswers/save_user_answers_multiple"] = SaveAnswers;
        run.Answers["phrases/read_user_phrasebook"] = ReadBook;
        run.Answers["phrases/save_user_phrasebook"] = SaveBook;

        var hadRace = false;
        for (var turn = 0; turn < 14; turn++)
        {
            // A shallow copy is enough, because Keep puts a new Copy in place and never alters an
            // old one.
            var before = new Dictionary<string, Copy>(service);
            // Three turns in four have a network. Of those, one in five is followed by a race; a
            // turn without a network draws no die for it.
            Use(dice.Next(2), dice.Next(4) > 0);
            // The other device reads what was there before this turn, and writes after it.
            if (!isOnline || dice.Next(5) > 0) continue;
            hadRace = true;
            stale = before;
            Use(1 - device, online: true);
            // Needed when the second device saved nothing, since otherwise Keep has already done
            // this.
            stale = null;
        }
        // Three idle turns with a network for each device, so that deeds still waiting can be
        // sent, read and merged.
        for (var turn = 0; turn < 6; turn++) Use(turn % 2, online: true, isIdle: true);

        foreach (var end in new[] { 0, 1 })
        {
            Use(end, online: true, isIdle: true);
            foreach (var (record, thing) in deeds.Select(deed => (deed.Record, deed.Thing)).Distinct())
            {
                var own = deeds.Where(deed => deed.Record == record && deed.Thing == thing).ToArray();
                // Keeps the deeds that no other deed on the same thing knew of. If deed 3 sets and
                // deed 5 clears knowing 3, only 5 is left and false is expected. If 5 did not know
                // 3, both are left, they disagree, and nothing is claimed.
                var last = own.Where(deed => !own.Any(later => later.Knew.Contains(deed.Number))).Select(deed => deed.IsSet).Distinct().ToArray();
                // Of two that send at the same moment neither may lose anything. Then something removed may come back.
                if (last.Length > 1 || (hadRace && !last[0])) continue;
                Assert.True(last[0] == IsSet(record, thing), $"seed {seed}, device {end}, {hoursAhead} h: {thing} of {record} should be {last[0]}\n{string.Join('\n', deeds)}");
            }
        }

        void Use(int next, bool online, bool isIdle = false)
        {
            serviceTime = serviceTime.AddMinutes(30);
            // Signing out and the short wait come before device and isOnline change, so that a
            // request still under way is counted for the device that is leaving.
            UserDataManager.ClearLastLoggedIn(storeEmail: false);
            run.Pass(0.1);
            (device, isOnline) = (next, online);
            Folders.Use(devices[device].Path);
            // Only device 1 is wrong: the offset is 0 for device 0 and hoursAhead for device 1.
            Clock.UseVirtual(serviceTime.AddHours(device * hoursAhead).AddSeconds(-Clock.Elapsed));
            SignIn(Anna);
            run.Pass(0.2);
            // Syncing first lets the deeds below know of the other device's; the second sync sends
            // them. Without a network both fail, and the deeds wait for a later turn.
            run.Await(UserAnswersManager.SyncUserAnswers());
            for (var deed = isIdle ? 0 : dice.Next(1, 4); deed > 0; deed--) Do(Records[dice.Next(3)], "abcd"[dice.Next(4)].ToString());
            run.Await(UserAnswersManager.SyncUserAnswers());
            run.Pass(0.5);
        }
    }

    private static bool IsSet(string record, string thing) => record == Book
        ? UserDataManager.PhraseBook.Contains(French, "animals", thing)
        : UserAnswersManager.GetPracticedPhrases(French, eActivityType.va, record).Contains(thing);

    private static string TextOf(JsonNode? request) => (string)request!["SerializedJSON"]!;

    private void Do(string record, string thing)
    {
        // A deed is the opposite of what the device shows now, so it always changes something.
        var isSet = !IsSet(record, thing);
        // The knowledge is copied before the deed's own number joins it, or the deed would
        // overrule itself. Both happen before the action, so that a save it sets off already
        // counts the deed.
        deeds.Add(new Deed(deeds.Count, device, record, thing, isSet, [.. known[device][record]]));
        known[device][record].Add(deeds.Count - 1);
        if (record == Book) UserDataManager.PhraseBook.AddOrRemoveFromPhraseBook(British_English, French, thing, "animals", "va", thing, thing, "");
        else EventQueue.SendEvent(new AnswerGivenEvent(French, eActivityType.va, record, GameType.PhrasePractice, thing, isSet, false));
        run.Pass(0.1);
    }

    private WebAnswer ReadAnswers() => Answer(() =>
    {
        // Without an UpdateTime the earliest possible date is used, and every topic counts as
        // changed. That is how one method serves both read calls.
        var since = (DateTime?)JsonNode.Parse(run.Calls[^1].Text)!["UpdateTime"] ?? default;
        var changed = new JsonArray();
        foreach (var (topic, copy) in (stale ?? service).Where(copy => copy.Key != Book && copy.Value.Arrived > since.ToUniversalTime()))
        {
            known[device][topic].UnionWith(copy.Deeds);
            changed.Add(new JsonObject
            {
                ["LanguageEnumCode"] = (int)French,
                ["ActivityType"] = "va",
                ["TopicCode"] = topic,
                ["SerializedJSON"] = copy.Text,
                ["UpdateTime"] = copy.Arrived,
            });
        }
        return changed;
    });

    private WebAnswer SaveAnswers() => Answer(() =>
    {
        foreach (var topic in JsonNode.Parse(run.Calls[^1].Text)!.AsArray()) Keep((string)topic!["TopicCode"]!, TextOf(topic));
        return new JsonObject { ["UpdateTime"] = serviceTime };
    });

    private WebAnswer ReadBook() => Answer(() =>
    {
        if (!(stale ?? service).TryGetValue(Book, out var copy)) return new JsonObject { ["ErrorCode"] = (int)PhraseBookErrorCode.NotFound };
        known[device][Book].UnionWith(copy.Deeds);
        return new JsonObject { ["SerializedJSON"] = copy.Text, ["LastModified"] = copy.Arrived };
    });

    private WebAnswer SaveBook() => Answer(() =>
    {
        Keep(Book, TextOf(JsonNode.Parse(run.Calls[^1].Text)));
        return new JsonObject { ["LastSyncTime"] = serviceTime };
    });

    /// <summary>
    /// Without a network the reply is never run, so neither the copies nor the knowledge change.
    /// Otherwise the time moves on a second first, which gives each answered request its own moment
    /// and lets ReadAnswers compare with a strict "later than".
    /// </summary>
    private WebAnswer Answer(Func<JsonNode> reply)
    {
        if (!isOnline) return WebAnswer.NoConnection;
        serviceTime = serviceTime.AddSeconds(1);
        return WebAnswer.Json(reply().ToJsonString());
    }

    /// <summary>
    /// Replaces the copy without merging, so bringing two devices together is left to the app.
    /// </summary>
    private void Keep(string record, string text)
    {
        service[record] = new Copy(text, serviceTime, [.. known[device][record]]);
        // Whoever reads after this write sees all that was there before it.
        stale = null;
    }

    private sealed record Copy(string Text, DateTime Arrived, HashSet<int> Deeds);

    private sealed record Deed(int Number, int Device, string Record, string Thing, bool IsSet, HashSet<int> Knew)
    {
        public override string ToString() => $"{Number}: device {Device} {(IsSet ? "sets" : "clears")} {Thing} of {Record}, knowing {string.Join(' ', Knew)}";
    }
}
