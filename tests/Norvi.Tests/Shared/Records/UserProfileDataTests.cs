/*
 * Guards the saved form of a user profile and the way it changes. The first test compares the
 * complete JSON text of a new profile, so renaming, reordering or adding a property fails it. The
 * second sends mixed dates and nulls through reading, saving and reading again, and the third
 * follows the reminder counters.
 */
using Norvi.shared.models;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Shared.Records;

public class UserProfileDataTests
{
    private static readonly DateTime Noon = new(2026, 1, 2, 12, 0, 0, DateTimeKind.Utc);

    private readonly JsonSerializer serializer = new();

    [Fact]
    public void A_new_profile_has_the_stored_form_that_other_versions_read()
    {
        // These three dates are set to a known value because the exact text is compared; the other
        // dates stay at their default. LastPlayedLanguage is written as a name but LanguageEnum as
        // a number, 3 for French.
        var profile = new UserProfileData(Language.French)
        {
            TimeLastSeenNotifications = Noon,
            TimeLastPromptedToInvite = Noon,
            TimeLastPromptedToConnectWithFB = Noon,
        };

        Assert.Equal(
            """
            {"FirstName":"","LastName":"","Email":"","SecondaryEmail":"","LastPlayedActivityType":"va",
            "TimeLastPlayed":"0001-01-01T00:00:00.0000000","LastPlayedTopic":"","LastPlayedTopicPhraseCode":"",
            "LastPlayedCategory":"","LastPlayedCategoryGuid":"00000000-0000-0000-0000-000000000000",
            "LastUsingLessonPlan":false,"LastPlayedPack":"00000000-0000-0000-0000-000000000000",
            "LastPlayedLanguage":"Unknown","Motivations":[],"Interests":[],"TransliterationOn":true,"LanguageEnum":3,
            "PointBalance":0,"TimeLastSeenNotifications":"2026-01-02T12:00:00.0000000Z",
            "UpdateTime":"0001-01-01T00:00:00.0000000","InviteFriendsState":"NOT_PROMPTED",
            "TimeLastPromptedToInvite":"2026-01-02T12:00:00.0000000Z","NumTimePromptedToInviteFBFriends":0,
            "TimeLastPromptedToConnectWithFB":"2026-01-02T12:00:00.0000000Z","NumTimePromptedToConnectWithFB":0,
            "UserReminderData":{},"Gender":null,"AgeMin":null,"AgeMax":null,"MuteUISounds":false,
            "DownloadConsentModal":true,"CurrentFontSizeSetting":0}
            """.ReplaceLineEndings(""),
            serializer.Serialize(profile));
    }

    [Fact]
    public void A_profile_with_dates_of_any_kind_can_be_saved()
    {
        // Three kinds of date must end as the same UTC noon: one without a zone is taken as UTC,
        // 14:00 at +02:00 becomes 12:00, and the local one set below is converted back.
        var profile = serializer.Deserialize<UserProfileData>("""
            {"UpdateTime":"2026-01-02T12:00:00","TimeLastPlayed":"2026-01-02T14:00:00+02:00","FirstName":null,"Interests":null,
            "UserReminderData":{"PromptReview":{"LastTimePrompted":"2026-01-02T12:00:00"}}}
            """)!;
        profile.SetPromptToConnectWithFBData(Noon.ToLocalTime(), 1);

        var saved = serializer.Deserialize<UserProfileData>(serializer.Serialize(profile))!;

        // DateTime equality ignores Kind, so it is compared separately; otherwise a local or
        // unspecified date showing 12:00 would pass.
        Assert.All(
            [saved.UpdateTime, saved.TimeLastPlayed, saved.TimeLastPromptedToConnectWithFB,
                saved.UserReminderData["PromptReview"].LastTimePrompted],
            date => Assert.Equal((Noon, DateTimeKind.Utc), (date, date.Kind)));
        Assert.Equal("", saved.FirstName);
        Assert.Empty(saved.Interests);
        // Neither flag is in the text, so both must keep their default of true.
        Assert.True(saved.TransliterationOn && saved.DownloadConsentModal);
    }

    [Fact]
    public void Reminders_are_counted_and_a_response_stays()
    {
        var profile = new UserProfileData();

        // The first call creates the entry and the second updates it: the count goes from 1 to 2,
        // the points are replaced by 30 and not added up to 40, and the earlier response is not
        // undone by responded: false.
        profile.UpdateReminder("PromptReview", points: 10, responded: true);
        profile.UpdateReminder("PromptReview", points: 30, responded: false);

        var reminder = profile.UserReminderData["PromptReview"];
        Assert.Equal((2, 30, true), (reminder.NumTimesPrompted, reminder.PreviousPoints, reminder.HasResponded));
        Assert.Equal(DateTimeKind.Utc, reminder.LastTimePrompted.Kind);
    }
}
