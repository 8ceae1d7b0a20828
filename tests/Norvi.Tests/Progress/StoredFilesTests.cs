/*
 * Puts learner files with known content into a temporary folder, lets the user, score and answer
 * managers load them, and checks what they hold and what they write back. The managers are static
 * and find their files through the folder set in the constructor, so a test writes its files
 * before it first asks a manager for anything. Other tests cut a file short, flip a bit in it or
 * block its path, and check what is kept, lost or reported.
 */
using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.io;
using Norvi.util.json;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>The files of a learner, in the form in which earlier versions and other devices know them.</summary>
[Collection(ApplicationTests.Name)]
public sealed class StoredFilesTests : IDisposable
{
    /// <summary>
    /// The Identifier has to equal Anna, because the other files are looked up under it. The null
    /// features must come back as null and not as false or missing.
    /// </summary>
    private const string User = """
        {
          "LoginType": 1,
          "Token": "70000000-0000-4000-8000-000000000001",
          "Identifier": "a0000000-0000-4000-8000-000000000001",
          "ExternalLoginIssuer": "https://idp.example.org/shibboleth",
          "ExternalLoginIssuerFeatures": {
            "DisableBlackboard": true,
            "DisableInvites": false,
            "LanguageKioskMode": false,
            "DisableMailingConsentRequest": null,
            "DisablePhrasebook": null
          },
          "ExpiryTime": "2026-03-04T05:06:07.1234567Z",
          "Verified": true,
          "RequestVerification": true,
          "AccountHasPassword": false
        }
        """;

    /// <summary>
    /// Languages appear in two forms, by name in LastPlayedLanguage and by number in LanguageEnum.
    /// The letters outside ASCII in the last name show whether the encoding survives.
    /// </summary>
    private const string Profile = """
        {
          "FirstName": "Anna",
          "LastName": "Ånström",
          "Email": "anna@example.org",
          "SecondaryEmail": "",
          "LastPlayedActivityType": "vpa",
          "TimeLastPlayed": "2026-01-01T10:00:00.0000000Z",
          "LastPlayedTopic": "greetings003",
          "LastPlayedTopicPhraseCode": "pk_topic_greetings",
          "LastPlayedCategory": "pk_lesson_cat_getting_started",
          "LastPlayedCategoryGuid": "c0000000-0000-4000-8000-000000000003",
          "LastUsingLessonPlan": true,
          "LastPlayedPack": "00000000-0000-0000-0000-000000000000",
          "LastPlayedLanguage": "French",
          "Motivations": ["travel"],
          "Interests": ["food", "music"],
          "TransliterationOn": false,
          "LanguageEnum": 4,
          "PointBalance": 42,
          "TimeLastSeenNotifications": "2026-01-01T00:00:00.0000000Z",
          "UpdateTime": "2026-01-01T11:00:00.0000000Z",
          "InviteFriendsState": "DELAYED",
          "TimeLastPromptedToInvite": "2026-01-01T00:00:00.0000000Z",
          "NumTimePromptedToInviteFBFriends": 1,
          "TimeLastPromptedToConnectWithFB": "2026-01-01T00:00:00.0000000Z",
          "NumTimePromptedToConnectWithFB": 2,
          "UserReminderData": {
            "PromptReview": { "LastTimePrompted": "2026-01-01T00:00:00.0000000Z", "NumTimesPrompted": 1, "PreviousPoints": 30, "HasResponded": false }
          },
          "Gender": null,
          "AgeMin": 20,
          "AgeMax": 29,
          "MuteUISounds": true,
          "DownloadConsentModal": false,
          "CurrentFontSizeSetting": 2
        }
        """;

    /// <summary>
    /// Keys are numbers written as text: the test finds this score under French, 3, and EasyGame,
    /// 2. The score fits its counts, 8 right of 10 being 0.8.
    /// </summary>
    private const string Scores = """
        {
          "LanguageScoreData": { "dictionary": { "3": { "ActivityScoreData": { "dictionary": {
            "va": { "TopicScoreData": { "dictionary": { "greetings": { "GameScoreData": { "dictionary": {
              "2": { "LastUpdated": "2026-01-01T10:00:00.0000000Z", "CorrectAnswers": 8, "IncorrectAnswers": 2, "SkippedAnswers": 0, "Score": 0.8 }
            } } } } } }
          } } } } },
          "UnredeemedScores": [ { "LanguageID": 3, "GameTypeID": 2, "ActivityType": "va", "TopicCode": "greetings" } ],
          "LastSyncTime": "2026-01-01T09:00:00.0000000Z"
        }
        """;

    /// <summary>
    /// Only "pr" makes a phrase count as practised, so pk_hello is listed and pk_goodbye is not.
    /// The long names with angle brackets are part of the stored form and must be written back just
    /// so.
    /// </summary>
    private const string Answers = """
        {
          "LanguageAnswerData": { "3": { "ActivityAnswerData": { "va": { "TopicAnswerData": { "greetings": {
            "phrases": {
              "pk_hello": { "ri": 3, "wr": 1, "pr": true, "re": false },
              "pk_goodbye": { "ri": 0, "wr": 2, "pr": false, "re": true }
            },
            "<UpdateTime>k__BackingField": "2026-01-01T10:00:00.0000000Z"
          } } } } } },
          "<LastSyncTime>k__BackingField": "2026-01-01T09:00:00.0000000Z"
        }
        """;

    private readonly TestRun run = new();
    private readonly TemporaryFolder folder = new();

    /// <summary>
    /// Runs after the field initialisers, so the run and the folder already exist.
    /// </summary>
    public StoredFilesTests() => Folders.Use(folder.Path);

    public void Dispose()
    {
        run.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_was_stored_is_read_and_written_back(bool isSignedIn)
    {
        // A guest has the empty identifier and no user.txt; the same three files must then work
        // without a session.
        var learner = isSignedIn ? Anna : Guid.Empty;
        if (isSignedIn) Write("user.txt", User);
        Write("profile.txt", Profile, learner);
        Write("scores.txt", Scores, learner);
        Write("answers.txt", Answers, learner);

        Assert.Equal((learner, isSignedIn), (UserDataManager.GetIdentifier(), UserDataManager.HasLocalProfile));
        Assert.Equal("Ånström", UserDataManager.UserProfileData.LastName);
        Assert.Equal(0.8f, UserScoresManager.GetGameScore(new ActivityKey(Language.French, eActivityType.va, "greetings"), GameType.EasyGame));
        Assert.Equal(["pk_hello"], UserAnswersManager.GetPracticedPhrases(Language.French, eActivityType.va, "greetings"));

        // By now the checks above have loaded all three files into memory. Deleting them proves
        // that the comparison below reads newly written files and not the ones put there at the
        // start.
        foreach (var name in (string[])["profile.txt", "scores.txt", "answers.txt"]) File.Delete(LocalDataHelper.GetLocalPath(name, learner));
        UserDataManager.StoreProfileLocally();
        // Entering a game gets the scores written without adding a result, so the file must still
        // equal what was read.
        EventQueue.SendEvent(new GameEnteredEvent(new ActivityKey(Language.French, eActivityType.va, "greetings"), GameType.EasyGame));
        UserAnswersManager.SyncUserAnswers();

        AssertSameJson(Profile, Read("profile.txt", learner));
        AssertSameJson(Scores, Read("scores.txt", learner));
        AssertSameJson(Answers, Read("answers.txt", learner));
    }

    [Fact]
    public void The_session_is_read_in_the_clear_and_written_encrypted()
    {
        Write("user.txt", User);
        Write("profile.txt", Profile, Anna);
        UserDataManager.StoreLastUsedLocally();

        var path = LocalDataHelper.GetLocalPath("user.txt");
        AssertSameJson(User, EncryptedFileHelper.ReadEncrypted(path));
        // The JSON above came back through decryption; this looks at the raw file, where a
        // property name in plain text would give it away.
        Assert.DoesNotContain("Token", File.ReadAllText(path));
    }

    [Theory]
    [InlineData("profile.txt")]
    [InlineData("scores.txt")]
    [InlineData("answers.txt")]
    public void An_unreadable_file_is_kept_aside_and_the_learner_begins_anew(string name)
    {
        // The JSON breaks off in the middle of a name. It is written for the guest, so no session
        // is needed.
        Write(name, """{"LanguageScoreData":{"dict""");
        // Asks all three managers, so whichever file is damaged gets loaded. Zero points and no
        // sync times are the values of a fresh start.
        Assert.Equal(
            (0, null, null),
            (UserDataManager.UserProfileData.PointBalance, UserScoresManager.LastSyncTime, UserAnswersManager.LastSyncTime));

        // The renamed file must be the only one in the folder: beginning anew writes nothing yet,
        // and the damaged content is not thrown away.
        Assert.Equal([name + ".damaged"], Directory.GetFiles(LocalDataHelper.GetLocalPath("")).Select(Path.GetFileName));
        Assert.Single(run.Faults);
    }

    /// <summary>One damaged byte. The profile goes on as the service had it last; an unreadable session is asked for anew.</summary>
    [Theory]
    [InlineData("profile.txt", "Anna", false)]
    [InlineData("user.txt", "", true)]
    public void A_damaged_profile_does_not_end_the_session(string damaged, string name, bool isLost)
    {
        EncryptedFileHelper.WriteEncrypted(LocalDataHelper.GetLocalPath("user.txt"), User);
        Write("profile.txt", Profile, Anna);
        // The profile as last synced, which is where the name Anna comes from when profile.txt is
        // damaged.
        Write("profileSynced.txt", Profile, Anna);
        // user.txt lies outside the learner's own folder, since it is what tells who the learner
        // is.
        var path = LocalDataHelper.GetLocalPath(damaged, damaged == "user.txt" ? Guid.Empty : Anna);
        var bytes = File.ReadAllBytes(path);
        // Flips the lowest bit of the middle byte, so the length stays the same and only the
        // content is wrong.
        bytes[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(path, bytes);

        // A damaged profile leaves the session as it was. A damaged session counts as lost, not
        // merely absent, and the name is empty because nothing leads to Anna's files any more.
        Assert.Equal((!isLost, isLost, name), (UserDataManager.HasLocalProfile, UserDataManager.HasLostSession, UserDataManager.UserProfileData.FirstName));
    }

    [Fact]
    public void What_can_not_be_written_is_written_with_the_next_save()
    {
        var path = LocalDataHelper.GetLocalPath("answers.txt");
        // A folder under the file's name makes the write fail until it is deleted below.
        Directory.CreateDirectory(path);
        EventQueue.SendEvent(Answer("pk_hello"));
        UserAnswersManager.SyncUserAnswers();
        Assert.NotEmpty(run.Faults);

        Directory.Delete(path);
        EventQueue.SendEvent(Answer("pk_goodbye"));
        UserAnswersManager.SyncUserAnswers();
        // pk_hello was answered while writing failed. Finding it here shows that it stayed in
        // memory and went out with the later save.
        Assert.All((string[])["pk_hello", "pk_goodbye"], phrase => Assert.Contains(phrase, Read("answers.txt")));

        static AnswerGivenEvent Answer(string phrase)
        {
            // Touches the manager before the event is sent: an argument is worked out before the
            // call, so SendEvent starts only after this method has returned.
            _ = UserAnswersManager.LastSyncTime;
            return new AnswerGivenEvent(Language.French, eActivityType.va, "greetings", GameType.EasyGame, phrase, true, false);
        }
    }
}
