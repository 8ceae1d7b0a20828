using Norvi.util.webapi.platform;

namespace Norvi.api;

/// <summary>Reads and saves the learner's profile, and fetches the rules for reminders.</summary>
public static class UserProfile
{
    /// <summary>Fetches the profile and tells the rest of the application.</summary>
    public static async Task<ReadUserProfileResponse> LoadProfile(Guid token)
    {
        var learner = UserDataManager.GetIdentifier();
        var response = await ReadProfile(token);
        EventQueue.SendEvent(new LoadProfileResponseEvent(response) { Learner = learner });
        return response;
    }

    public static Task<ReadUserProfileResponse> ReadProfile(Guid token) => GenericAPI.ApiRequest<ReadUserProfileRequest, ReadUserProfileResponse>(
        new ReadUserProfileRequest { Token = token }, "userProfile/read_user_profile");

    /// <summary>Sends the whole profile as it is now, over whatever the service has. The task never fails: events tell how it went.</summary>
    public static async Task SaveProfile(Guid token)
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
        SaveUserProfileResponse reply;
        try
        {
            reply = await GenericAPI.ApiRequest<SaveUserProfileRequest, SaveUserProfileResponse>(request, "userProfile/save_user_profile");
        }
        catch (Exception)
        {
            // The web client has logged why.
            EventQueue.SendEvent(new SaveProfileErrorEvent());
            return;
        }
        EventQueue.SendEvent(new SaveProfileResponseEvent(reply.ErrorCode, reply.UpdateTime) { Learner = learner, Sent = request.SerializedJSON });
    }

    public static Task<GetReminderResponse> GetReminders() =>
        GenericAPI.ApiRequest<object, GetReminderResponse>(null, "userProfile/get_reminder");
}
