/*
 * Signs in and signs up against a scripted service and checks whether the application accepts the
 * reply. Try starts an application for each reply, makes the call and returns whether a profile
 * was stored, together with the error code of the response event. A reply with ErrorCode 0 counts
 * as a success only if its token and its identifier are both there and not all zeros.
 */
using Norvi.api;
using Norvi.app.activities.browse;
using Norvi.app.events;
using Norvi.app.events.login;
using Norvi.app.events.register;
using Norvi.app.user;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.json;

namespace Norvi.Tests.Accounts;

/// <summary>What the running application makes of the service's answer to somebody who signs in or up.</summary>
[Collection(ApplicationTests.Name)]
public sealed class SignInTests
{
    /// <summary>
    /// The quotes belong to the value, since Session puts it into the JSON as it stands.
    /// </summary>
    private const string Id = "\"0a1b2c3d-4e5f-6071-8293-a4b5c6d7e8f9\"";
    private const string Zeros = "\"00000000-0000-0000-0000-000000000000\"";

    public static TheoryData<string, Action> Ways => new()
    {
        { "user/authenticate_user", () => UserAccount.AuthenticateUser("ana@example.org", "secret") },
        { "user/create_user", () => UserAccount.CreateUser("Ana", "ana@example.org", "secret", Language.French, verified: false) },
    };

    [Theory]
    [MemberData(nameof(Ways), DisableDiscoveryEnumeration = true)]
    public void A_success_without_a_session_signs_nobody_in(string path, Action call)
    {
        Assert.Equal((false, "SystemException"), Try("""{"ErrorCode":0}"""));
        // The empty identifier is the guest's, whose files such an account would take over.
        Assert.Equal((false, "SystemException"), Try(Session(Id, Zeros)));
        Assert.Equal((false, "SystemException"), Try(Session(Zeros, Id)));
        // The same reply with both values filled in succeeds, which shows that the zeros alone
        // caused the refusals above.
        Assert.Equal((true, "Success"), Try(Session(Id, Id)));

        static string Session(string token, string identifier) =>
            $$"""{"ErrorCode":0,"Token":{{token}},"Identifier":{{identifier}},"ExpiryTime":"2027-01-02T03:04:05Z"}""";

        (bool IsSignedIn, string Code) Try(string reply)
        {
            var service = new ScriptedService { Answers = { [path] = () => WebAnswer.Json(reply) } };
            using var app = new TestApp(service: service);
            app.UntilShown<BrowseActivity>();
            // Has to listen before the call is made, or the event could pass unnoticed. It takes
            // either event because the two ways answer with different ones.
            var answer = new WaitForOne([new WaitUntilNext<LoginResponseEvent>(), new WaitUntilNext<RegisterResponseEvent>()]);
            call();
            var code = app.Await(answer.Task) switch
            {
                LoginResponseEvent login => login.ErrorCode.ToString(),
                var registration => ((RegisterResponseEvent)registration).ErrorCode.ToString(),
            };
            var isStored = File.Exists(LocalDataHelper.GetLocalPath(UserDataManager.USER_FILE));
            // The file on the disk and what the application believes about it must agree, whether
            // the reply was accepted or refused.
            Assert.Equal(isStored, UserDataManager.HasLocalProfile);
            return (isStored, code);
        }
    }
}
