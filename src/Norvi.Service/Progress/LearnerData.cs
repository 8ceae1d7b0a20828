/*
 * Collects the parts of a sign-in reply from the classes that keep them, for an account that is
 * already known, so no token is checked here. Answers, statistics and scores are limited by a
 * timestamp of their own, while profile, notifications and phrase book are read without one.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Content;
using Norvi.Service.Messages;

namespace Norvi.Service.Progress;

/// <summary>Puts together what a device gets at a sign-in: everything of its learner that it does not know yet.</summary>
internal sealed class LearnerData(
    ProfileCalls profiles, AnswerCalls answers, StatisticsCalls statistics, ScoreCalls scores, PhraseBookCalls phraseBooks,
    NotificationCalls notifications)
{
    public AuthenticatedUserData ChangedSince(Account account, AuthenticatedUserDataParams since)
    {
        // Read first, because its language decides which notifications are fetched.
        var profile = profiles.Read(account.Id);
        return new AuthenticatedUserData
        {
            Profile = profile,
            Answers = answers.ReadChanged(account.Id, Moment(since.AnswersTimestamp)),
            AchievementStats = statistics.ReadChanged(account.Id, Moment(since.AchievementStatsTimestamp)),
            Notifications = notifications.Read(account.Id, profile.LanguageEnum),
            Scores = scores.ReadChanged(account.Id, Moment(since.ScoresTimestamp)),
            PhraseBook = phraseBooks.Read(account.Id),
        };
    }

    /// <summary>
    /// Without a timestamp the device has nothing yet, and the earliest date makes it get
    /// everything.
    /// </summary>
    private static DateTime Moment(DateTime? since) => since?.AsUtc() ?? DateTime.MinValue;
}
