namespace Norvi.app.user;

/// <summary>The phrases that the learner has saved. None can be saved so far.</summary>
public sealed class UserPhraseBook
{
    /// <summary>The learner's phrase book, from this device and from what the service has sent.</summary>
    public static Task<UserPhraseBook> Initialize(ReadUserPhraseBookResponse? serverData) => Task.FromResult(new UserPhraseBook());
}
