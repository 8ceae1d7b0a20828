/*
 * Leave runs a whole application once on a fresh folder, so that a test can start a second one on
 * the files it wrote. The order matters: the catalogue is saved for Anna before she signs in, and
 * the profile and score are written once the topics are ready. Renewal then plays the service's
 * side when the next start presents her token.
 */
using System.Text.Json.Nodes;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.topics;
using Norvi.app.user;
using Norvi.shared.models;
using Norvi.Tests.Progress;
using Norvi.util;

namespace Norvi.Tests.Hosting;

/// <summary>A data folder as Anna has left it: signed in, with one game played.</summary>
internal static class StoredLearner
{
    public const string Email = "anna@example.com";
    /// <summary>
    /// Path under which a test puts Renewal among the service's answers.
    /// </summary>
    public const string TokenCall = "user/authenticate_token";

    public static readonly ActivityKey Topic = new(Language.French, eActivityType.va, "animals");

    /// <param name="hasCatalogue">Without one of her own, and without the service's, the next start signs her out.</param>
    public static TemporaryFolder Leave(bool hasCatalogue = true)
    {
        var folder = new TemporaryFolder();
        // Disposed after the return value is taken, so the application has ended when the caller
        // gets the folder. It was given the folder and does not delete it: the caller must dispose
        // it.
        using var app = new TestApp(folder.Path);
        app.UntilShown<BrowseActivity>();
        app.Await(CatalogueFiles.Save(app.Await(CatalogueFiles.LoadShipped())!, LearnerFiles.Anna));
        LearnerFiles.SignIn(LearnerFiles.Anna);
        app.Until(() => TopicManager.Status == TopicManagerStatus.Initialized);
        UserDataManager.UserProfileData.SetEmail(Email);
        UserDataManager.StoreProfileLocally();
        app.Await(UserScoresManager.WriteUserScores(new GameFinishedEvent(Topic, GameType.EasyGame, true, ScoreSheet.GetSheet(.5f))));
        // Single makes the setup fail if the catalogue was not stored exactly once.
        if (!hasCatalogue) File.Delete(Directory.GetFiles(folder.Path, "coredata_flat.bin", SearchOption.AllDirectories).Single());
        return folder;
    }

    /// <summary>The service's reply to her token.</summary>
    public static WebAnswer Renewal(int code = 0, string userData = "null", string? issuer = null) => WebAnswer.Json(new JsonObject
    {
        ["ErrorCode"] = code,
        ["Token"] = code == 0 ? LearnerFiles.TokenOf(LearnerFiles.Anna) : null,
        ["ExpiryTime"] = "2030-01-01T00:00:00Z",
        ["ExternalLoginIssuer"] = issuer,
        ["UserData"] = JsonNode.Parse(userData),
    }.ToJsonString());
}
