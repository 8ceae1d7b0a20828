using System.Text.Json.Nodes;
using Norvi.util.webapi.platform;

namespace Norvi.app.user;

/// <summary>
/// Joins two copies of a profile that were changed apart from each other, setting by setting. What was changed on one side only
/// comes from there, whatever the clocks say.
/// </summary>
internal static class ProfileMerge
{
    /// <summary>Members of one row are changed together. Those without a row belong to the account or to the device.</summary>
    private static readonly string[][] Settings =
    [
        [nameof(UserProfileData.FirstName)],
        [nameof(UserProfileData.LastName)],
        [nameof(UserProfileData.SecondaryEmail)],
        [nameof(UserProfileData.LanguageEnum)],
        [nameof(UserProfileData.TransliterationOn)],
        [nameof(UserProfileData.MuteUISounds)],
        [nameof(UserProfileData.CurrentFontSizeSetting)],
        [nameof(UserProfileData.Motivations)],
        [nameof(UserProfileData.Interests)],
        [nameof(UserProfileData.Gender)],
        [nameof(UserProfileData.AgeMin), nameof(UserProfileData.AgeMax)],
        [nameof(UserProfileData.UserReminderData)],
        [
            nameof(UserProfileData.LastPlayedLanguage), nameof(UserProfileData.LastPlayedPack), nameof(UserProfileData.LastPlayedTopic),
            nameof(UserProfileData.LastPlayedTopicPhraseCode), nameof(UserProfileData.LastPlayedActivityType),
            nameof(UserProfileData.LastPlayedCategory), nameof(UserProfileData.LastPlayedCategoryGuid),
            nameof(UserProfileData.LastUsingLessonPlan), nameof(UserProfileData.TimeLastPlayed),
        ],
        [
            nameof(UserProfileData.InviteFriendsState), nameof(UserProfileData.TimeLastPromptedToInvite),
            nameof(UserProfileData.NumTimePromptedToInviteFBFriends),
        ],
        [nameof(UserProfileData.TimeLastPromptedToConnectWithFB), nameof(UserProfileData.NumTimePromptedToConnectWithFB)],
    ];

    /// <param name="known">What both sides had when they last agreed.</param>
    /// <param name="isLaterHere">Decides about a setting that was changed on both sides.</param>
    /// <returns>The joined profile, with all else as it is here; and whether the other side lacks some of its settings.</returns>
    public static (UserProfileData Joined, bool HasNews) Join(
        UserProfileData here, UserProfileData there, UserProfileData known, bool isLaterHere)
    {
        var (joined, other, before) = (Read(here), Read(there), Read(known));
        var hasNews = false;
        foreach (var setting in Settings)
        {
            if (IsSame(setting, joined, other)) continue;
            if (!IsSame(setting, joined, before) && (isLaterHere || IsSame(setting, other, before))) hasNews = true;
            else foreach (var member in setting) joined[member] = other[member]?.DeepClone();
        }
        return (new JsonSerializer().Deserialize<UserProfileData>(joined.ToJsonString())!, hasNews);
    }

    private static JsonObject Read(UserProfileData profile) => JsonNode.Parse(new JsonSerializer().Serialize(profile)!)!.AsObject();

    private static bool IsSame(string[] setting, JsonObject one, JsonObject another) =>
        setting.All(member => JsonNode.DeepEquals(one[member], another[member]));
}
