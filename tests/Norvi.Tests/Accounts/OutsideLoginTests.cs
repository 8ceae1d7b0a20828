/*
 * Takes the account screens through sign-in and sign-up with outside parties while a real service
 * runs beside the application. InitializeAsync prepares the topics and starts the service, then
 * Open sets the service up and starts the application on the same temporary folder. Browse plays
 * the browser: it fills in the page the application has opened and returns the link that leads
 * back, which the test passes to ComeBack.
 */
using System.Text.RegularExpressions;
using Norvi.app.achievements;
using Norvi.app.activities.browse;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.Tests.Service;
using static Norvi.Tests.Accounts.AccountRun;

namespace Norvi.Tests.Accounts;

/// <summary>The account screens with the real service, whose pages a browser of the test's goes through.</summary>
[Collection(ApplicationTests.Name)]
public sealed class OutsideLoginTests : IAsyncLifetime
{
    private readonly TemporaryFolder folder = new();
    private readonly TopicFolder topics = new();
    /// <summary>
    /// Filled by InitializeAsync, which xUnit awaits before the test itself runs.
    /// </summary>
    private RunningService service = null!;

    public async ValueTask InitializeAsync()
    {
        // The topics must be in place first, as the service is started on their folder.
        topics.CopyShipped("va-animals-common", "va-animals-003-mp3");
        topics.WriteCatalogue("market");
        service = await RunningService.Start(topics.Path);
    }

    public async ValueTask DisposeAsync()
    {
        // The service stops before the folders it works on are deleted.
        await service.DisposeAsync();
        topics.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData("appleLoginButton", "https://appleid.apple.com")]
    [InlineData("facebookLoginButton", "https://facebook.com")]
    public void The_link_at_the_end_of_a_partys_pages_signs_in(string button, string issuer)
    {
        using var run = Open();
        run.OpenSignIn();
        run.OpenPage(button);
        run.ComeBack(Browse(run)!);
        run.UntilDialogOrHome();
        Assert.Equal(("Home", issuer, Email), (Place, UserDataManager.GetExternalLoginIssuer(), UserDataManager.UserProfileData.Email));
    }

    [Fact]
    public void An_institutions_learner_without_an_account_gets_one_on_the_way()
    {
        using var run = Open();
        run.OpenSignIn();
        run.Press("shibbolethLoginButton");
        run.OpenPage("provider-1");
        // No link comes at the end of these pages, so the learner has to press on in the
        // application, which then asks for the missing account.
        Assert.Null(Browse(run));
        run.PressContinue();
        Assert.Equal("RegisterEmail", Place);
        // Sending the form without an email must show the error and keep the institution's name on
        // the screen.
        run.App.Press(Key.Return);
        Assert.True(run.App.Shows("emailErrorMessage") && run.App.Sees("Example University"));
        run.SignUp();
        run.UntilDialogOrHome();
        Assert.Equal(("Home", LoginType.Federated), (Place, UserDataManager.GetLoginType()));
    }

    [Fact]
    public void A_guest_who_accepts_the_invitation_takes_answers_and_achievements_along()
    {
        using var run = Open();
        var game = new GameRun(run.App);
        game.Enter(GameType.EasyGame);
        game.PlayToTheEnd();
        run.App.Until(() => Dialog is not null);
        run.Settle();
        run.Press("m_ButtonA", "signUpEmailButton");
        run.SignUp();
        run.App.UntilShown<BrowseActivity>();

        // The answers were given as a guest and must now be found under the new account, with
        // nothing left in the guest's own store.
        Assert.Equal(10, UserAnswersManager.GetRightAnswerPhraseCounts(Language.French, eActivityType.va, "animals").Count);
        Assert.False(GuestProgress.Exists);
        Assert.Contains(AchievementManager.Instance.GetAchievements(Language.French), medal => medal.Completed);
    }

    private AccountRun Open()
    {
        // Has to precede the application, which starts online.
        service.Service.SetUp(folder["service.json"]);
        return new AccountRun(new TestApp(folder.Path, online: true));
    }

    /// <summary>Fills in the page that was opened and goes wherever it leads.</summary>
    /// <returns>The link to the application at the end, if there is one.</returns>
    private string? Browse(AccountRun run)
    {
        using var waiting = Clock.Busy();
        // Only the path and query are used, so the request goes to the test's service whatever
        // host the address names.
        var reply = run.App.Await(service.Post(run.OpenedPages[^1].PathAndQuery, ("name", "Ada"), ("email", Email)));
        var page = run.App.Await(reply.Content.ReadAsStringAsync());
        // A page with a form is sent on as a browser's script would do it. The hidden fields are
        // found only if name, type and value stand in this order.
        if (Regex.Match(page, "action=\"(.*?)\"") is { Success: true } form)
        {
            var hidden = Regex.Matches(page, "name=\"(\\w+)\" type=\"hidden\" value=\"(.*?)\"").Select(field => (field.Groups[1].Value, field.Groups[2].Value));
            reply = run.App.Await(service.Post(form.Groups[1].Value, [.. hidden]));
        }
        // A location that begins with "/" is a further page of the service and is followed once.
        // Anything else is returned as the link, and a missing location gives null.
        if (reply.Headers.Location?.OriginalString is ['/', ..] onwards) reply = run.App.Await(service.Get(onwards));
        return reply.Headers.Location?.OriginalString;
    }
}
