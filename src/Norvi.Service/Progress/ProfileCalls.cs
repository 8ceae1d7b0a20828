/*
 * Reads and replaces the learner's row in the profiles table. The private Read and Save admit the
 * token first and work on the account it yields, while the public Read takes an account id and
 * also serves LearnerData. Saving only updates, so it counts on the row made along with the
 * account. The reminders come from the settings and need no token.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.ReadUserProfileResponse;
using static Norvi.shared.models.SaveUserProfileResponse;

namespace Norvi.Service.Progress;

/// <summary>Keeps the learners' profiles. There is one from the beginning of each account.</summary>
internal sealed class ProfileCalls(Database database, Sessions sessions, HostSettings settings)
{
    private static readonly TokenCodes<ReadUserProfileErrorCode> ReadCodes = new(
        ReadUserProfileErrorCode.BadRequest, ReadUserProfileErrorCode.UnrecognisedToken, ReadUserProfileErrorCode.TokenExpired);

    private static readonly TokenCodes<SaveUserProfileErrorCode> SaveCodes = new(
        SaveUserProfileErrorCode.BadRequest, SaveUserProfileErrorCode.UnrecognisedToken, SaveUserProfileErrorCode.TokenExpired);

    public void Offer(Api api)
    {
        api.Post<ReadUserProfileRequest, ReadUserProfileResponse>("userProfile/read_user_profile", Read);
        api.Post<SaveUserProfileRequest, SaveUserProfileResponse>("userProfile/save_user_profile", Save);
        api.Get("userProfile/get_reminder", () => new GetReminderResponse { Reminders = settings.Reminders });
    }

    /// <summary>
    /// The address comes from the accounts table through the join, the rest from the profile. The
    /// row indexes follow the order of the selected columns, so both must be changed together. The
    /// null-forgiving mark rests on the rule that an account has a profile; callers do not check
    /// for a missing one.
    /// </summary>
    public ReadUserProfileResponse Read(long account) => database.First(
        $"""
        SELECT first_name, last_name, email, data, updated, transliteration, language, consents
        FROM profiles JOIN accounts ON id = account WHERE account = {account}
        """,
        row => new ReadUserProfileResponse
        {
            FirstName = row.OptionalText(0),
            LastName = row.OptionalText(1),
            EmailAddress = row.Text(2),
            SerializedJSON = row.OptionalText(3),
            UpdateTime = row.Moment(4),
            TransliterationOn = row.Flag(5),
            LanguageEnum = row.Number(6),
            MailingListConsent = new JsonSerializer().Deserialize<List<MailingConsent>>(row.OptionalText(7)),
        })!;

    private ReadUserProfileResponse Read(ReadUserProfileRequest request) =>
        sessions.Admit(request.Token, ReadCodes, out var account, out var refusal)
            ? Read(account)
            : new ReadUserProfileResponse { ErrorCode = refusal };

    private SaveUserProfileResponse Save(SaveUserProfileRequest request)
    {
        if (!sessions.Admit(request.Token, SaveCodes, out var account, out var refusal))
            return new SaveUserProfileResponse { ErrorCode = refusal };
        // The text replaces the stored one as a whole, so an empty one is refused before it can
        // wipe the data.
        if (string.IsNullOrEmpty(request.SerializedJSON))
            return new SaveUserProfileResponse { ErrorCode = SaveUserProfileErrorCode.BadRequest };

        // The same moment goes into the row and the reply, so the device learns exactly the time
        // that a later read returns.
        var now = sessions.Now;
        // The names, the text, the transliteration and the language are overwritten with what the
        // request holds. The consents differ: if their serialized form is null, coalesce keeps the
        // stored ones. The address is not among the columns, so a save cannot change it.
        database.Execute($"""
            UPDATE profiles SET first_name = {request.FirstName}, last_name = {request.LastName}, data = {request.SerializedJSON},
                transliteration = {request.TransliterationOn}, language = {request.LanguageEnum},
                consents = coalesce({new JsonSerializer().Serialize(request.MailingListConsent)}, consents), updated = {now}
            WHERE account = {account}
            """);
        return new SaveUserProfileResponse { UpdateTime = now, ErrorCode = SaveUserProfileErrorCode.SuccessUpdated };
    }
}
