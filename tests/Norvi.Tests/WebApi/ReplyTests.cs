/*
 * Plays the server's replies to the account, phrase and notification calls and checks what reaches
 * the caller. Most tests put a canned JSON answer in `run.Answers` under the path of a call, make
 * the call, then look at its result. Where a call gives its outcome through an event or the log,
 * `run.Until` waits for that to show. The answer, and any event handler, must be in place before
 * the call is made. The last test needs no server: it builds a `LoginResponseEvent` straight from
 * a reply object.
 */
using System.Text.Json.Nodes;
using Norvi.api;
using Norvi.app.assetmanagement;
using Norvi.app.events.api;
using Norvi.app.events.login;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.webapi.controllers;
using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;

namespace Norvi.Tests.WebApi;

/// <summary>What calls make of times and addresses that can't be taken as they are.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ReplyTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance for each case, so the answers, calls and faults of one case are
    /// not seen by the next.
    /// </summary>
    private readonly ServiceRun run = new();

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData("null")]
    [InlineData("""{"Answers":null,"Notifications":{"Notifications":null} }""")]
    [InlineData("""{"Notifications":{"Notifications":[null]} }""")]
    public void A_session_renewed_without_data_is_one_with_nothing_new(string userData)
    {
        // With two dollar signs only doubled braces are filled in; single ones stay as JSON. The
        // token and expiry are whole, so that nothing but the user data is out of order.
        var reply = $$"""{"ErrorCode":0,"Token":"{{Guid.NewGuid()}}","ExpiryTime":"2030-01-01T00:00:00Z","UserData":{{userData}} }""";
        run.Answers["user/authenticate_token"] = () => WebAnswer.Json(reply);
        // Even a `UserData` of null has to come back as an object, or the next line would fail on
        // it.
        var data = run.Await(UserAccount.AuthenticateToken(Guid.NewGuid())).UserData!;
        Assert.Empty(data.Answers);
        Assert.Empty(data.AchievementStats);
        // Either a missing wrapper or an empty list will do. In the third case the list holds one
        // null, which must be dropped and not counted as a notification.
        Assert.Empty(data.Notifications?.Notifications ?? []);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_success_without_a_whole_session_is_a_failure(bool hasToken, bool hasExpiry)
    {
        // Error code 0 claims success in all three cases, so only the missing fields can make the
        // call fail.
        var session = new JsonObject { ["ErrorCode"] = 0 };
        if (hasToken) (session["Token"], session["Identifier"]) = (Guid.NewGuid(), Guid.NewGuid());
        if (hasExpiry) session["ExpiryTime"] = "2030-01-01T00:00:00Z";
        // Both calls get the same session, because they treat a broken one differently: the
        // external sign-in returns a status, the renewal throws.
        run.Answers["user/authenticate_external"] = run.Answers["user/authenticate_token"] = () => WebAnswer.Json(session.ToJsonString());

        var isWhole = hasToken && hasExpiry;
        var external = run.Await(UserAccount.AuthenticateExternal("ana", "secret", "urn:school", Language.French, Guid.Empty, null));
        Assert.Equal(isWhole ? AuthenticateExternalStatus.Success : AuthenticateExternalStatus.SystemException, external.ErrorCode);
        // A refusal would end the stored session.
        var renewal = Record.Exception(() => run.Await(UserAccount.AuthenticateToken(Guid.NewGuid())));
        // With no exception `renewal?.GetType()` is null, which is what a whole session expects.
        Assert.Equal(isWhole ? null : typeof(InvalidDataException), renewal?.GetType());
    }

    [Theory]
    [InlineData("https://example.org/tea.mp3", true)]
    [InlineData("http://localhost/tea.mp3", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/tea.mp3", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("", false)]
    public void Only_addresses_on_the_web_are_handed_on(string address, bool valid)
    {
        // An address that is refused becomes null, not an empty string, and the call itself still
        // succeeds.
        var expected = valid ? address : null;
        run.Answers["phrases/get_asset_url"] = () => WebAnswer.Json($$"""{"Url":"{{address}}"}""");
        Assert.Equal(expected, run.Await(TopicCalls.GetAssetUrl("", "", eActivityType.va, Language.French, eAudioFormat.mp3, false)).Url);

        // Three results go in: null, an empty one and one with the address. The null is left out
        // and the empty one stays, so the address is found at index 1 and not 2.
        run.Answers["phrases/search_phrases"] = () => WebAnswer.Json($$"""{"SearchResults":[null,{},{"AssetUrl":{"ImageUrl":"{{address}}"} }]}""");
        var found = run.Await(TopicCalls.SearchPhrase("tea", Language.French, Language.Thai, Language.French)).SearchResults!;
        Assert.Equal(expected, found[1].AssetUrl!.ImageUrl);

        // The reply insists that `IsActionURL` is true and gives no `AddedDate`. A refused address
        // must turn the flag off, and the missing date must be filled with the present time.
        run.Answers["notification/query_notifications"] = () =>
            WebAnswer.Json($$"""{"Notifications":[{"IsActionURL":true,"ActionURL":"{{address}}"}]}""");
        QueryNotificationsItem? message = null;
        // Registered before the call, since the message arrives as an event and not as a return
        // value.
        EventQueue.CreateEventRegistry().RegisterEventHandler<NotificationReceivedEvent>(sent => message = sent.NotificationItem);
        NotificationCalls.GetNotifications(Guid.Empty, 0, default);
        run.Until(() => message is not null);
        Assert.Equal(valid, message!.IsActionURL);
        // The date comes from the clock adjusted to the server; a second is allowed for the time
        // between arrival and this check.
        Assert.Equal(WebRequestController.TimeProvider.UtcNow, message.AddedDate!.Value, TimeSpan.FromSeconds(1));
    }

    [Fact]
    public void A_message_whose_date_has_no_zone_can_be_reported_as_read()
    {
        // Noon without a zone has to be taken as UTC. If it were read as local time, the report
        // below would shift by the machine's offset, and the wait for 12:00 with a Z would run
        // out.
        run.Answers["notification/query_notifications"] = () =>
            WebAnswer.Json("""{"Notifications":[{"AddedDate":"2026-01-01T12:00:00"}]}""");
        run.Answers["notification/update_notification_last_read_time"] = () => WebAnswer.Json("{}");
        // Sends the date straight back as it was received, so reading and writing are checked in
        // one round.
        EventQueue.CreateEventRegistry().RegisterEventHandler<NotificationReceivedEvent>(
            sent => NotificationCalls.UpdateNotificationTimestamp(Guid.Empty, sent.NotificationItem.AddedDate!.Value));
        NotificationCalls.GetNotifications(Guid.Empty, 0, default);
        run.Until(() => run.Calls.Any(call => call.Text.Contains("\"LastReadDate\":\"2026-01-01T12:00:00.0000000Z\"")));
    }

    [Theory]
    [InlineData("""{"ErrorCode":1}""", "Bad request returned. QueryPhrase: tea, TopicCode: topic, ActivityType: va, SourceLang: 3, TargetLang: 4, PhraseCode: pk")]
    [InlineData("""{"ErrorCode":2}""", "An error occured whilst logging user phrase search selection")]
    public void A_pick_that_the_service_refuses_is_logged(string reply, string logged)
    {
        // Code 1 must log the arguments of the call, with the languages as numbers (French 3,
        // German 4); code 2 logs a fixed sentence.
        run.Answers["phrases/log_phrase_search_user_selection"] = () => WebAnswer.Json(reply);
        TopicCalls.LogPhraseSearchUserSelection("tea", "topic", "va", Language.French, Language.German, "pk");
        run.Until(() => run.Faults.Count > 0);
        // Compares the whole list, so a second fault would fail the test as well.
        Assert.Equal([logged], run.Faults);
    }

    [Theory]
    [InlineData(AuthenticateExternalStatus.Success, AuthenticateUserErrorCode.Success)]
    [InlineData(AuthenticateExternalStatus.SuccessNewAccount, AuthenticateUserErrorCode.Success)]
    [InlineData(AuthenticateExternalStatus.SuccessLinkedToAccount, AuthenticateUserErrorCode.Success)]
    [InlineData(AuthenticateExternalStatus.BadRequest, AuthenticateUserErrorCode.BadRequest)]
    [InlineData(AuthenticateExternalStatus.InvalidCredentials, AuthenticateUserErrorCode.PasswordMisMatch)]
    [InlineData(AuthenticateExternalStatus.EmailInUse, AuthenticateUserErrorCode.SystemException)]
    [InlineData((AuthenticateExternalStatus)99, AuthenticateUserErrorCode.SystemException)]
    public void An_external_sign_in_opens_a_session_only_when_it_succeeds(AuthenticateExternalStatus status, AuthenticateUserErrorCode expected)
    {
        // The token and core data are filled in even for the refusals, to show that the event
        // holds them back by status and not because they were absent.
        var reply = new AuthenticateExternalResponse { ErrorCode = status, Token = Guid.NewGuid(), AccountHasPassword = true, CoreDataResponse = new() };
        var told = new LoginResponseEvent(reply, new IdentityProvider { EntityID = "urn:school" });
        // The issuer and the password flag are passed on whatever the status. An unknown status
        // such as 99 counts as a system exception, never as a success.
        Assert.Equal((expected, "urn:school", true), (told.ErrorCode, told.ExternalIssuer, told.AccountHasPassword));
        Assert.Equal(expected == AuthenticateUserErrorCode.Success ? reply.Token : Guid.Empty, told.Token);
        Assert.Equal(expected == AuthenticateUserErrorCode.Success, told.CoreData is not null);
    }
}
