using Norvi.util.webapi.platform;

namespace Norvi.api;

/// <summary>Reads and saves the learner's profile, and fetches the rules for reminders.</summary>
public static class UserProfile
{
    public static async Task<ReadUserProfileResponse> LoadProfile(Guid token)
    {
        var learner = UserDataManager.GetIdentifier();
        var response = await GenericAPI.ApiRequest<ReadUserProfileRequest, ReadUserProfileResponse>(
            new ReadUserProfileRequest { Token = token }, "userProfile/read_user_profile");
        EventQueue.SendEvent(new LoadProfileResponseEvent(response) { Learner = learner });
        return response;
    }

    /// <summary>Sends the whole profile as it is now.</summary>
    public static void SaveProfile(Guid token)
    {
        var learner = UserDataManager.GetIdentifier();
        var profile = UserDataManager.UserProfileData;
        var request = new SaveUserProfileRequest
        {
            Token = token,
            FirstName = profile.FirstName,
            LastName = profile.LastName,
            SerializedJSON = new JsonSerializer().Serialize(profile),
            TransliterationOn = profile.TransliterationOn,
            LanguageEnum = profile.LanguageEnum,
            MailingListConsent = UserDataManager.MailingListConsent,
        };
        GenericAPI.Send<SaveUserProfileRequest, SaveUserProfileResponse>(request, "userProfile/save_user_profile", reply =>
        {
            if (reply is null) EventQueue.SendEvent(new SaveProfileErrorEvent());
            else EventQueue.SendEvent(new SaveProfileResponseEvent(reply.ErrorCode, reply.UpdateTime) { Learner = learner });
        });
    }

    public static Task<GetReminderResponse> GetReminders() =>
        GenericAPI.ApiRequest<object, GetReminderResponse>(null, "userProfile/get_reminder");
}
