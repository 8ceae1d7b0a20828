/*
 * Tests connecting Facebook to a learner who signed in by email, from the settings screen.
 * GoToFacebook signs in, remembers the layout of the settings and opens the page for Facebook; the
 * test then scripts the service's reply and comes back with an access token, or goes back without
 * one. A failure must lead to the same settings, a success must keep the learner and take the
 * button away.
 */
using Norvi.app.activities;
using Norvi.app.user;
using Norvi.Tests.Accounts;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Settings;

[Collection(ApplicationTests.Name)]
public sealed class ConnectFacebookTests
{
    private const int NoConnection = -1;

    /// <param name="code">Of the service's answer; null when the learner goes back without one.</param>
    /// <param name="dialog">Part of what it says; null for none.</param>
    [Theory]
    [InlineData(null, null)]
    [InlineData(NoConnection, "Network unavailable")]
    [InlineData(4, "Server Error")]
    [InlineData(8, "already")]
    public void What_does_not_connect_leads_back_to_the_settings_of_the_same_learner(int? code, string? dialog)
    {
        using var run = new AccountRun();
        var settings = GoToFacebook(run);
        if (code is { } answer)
        {
            // The reply has to be scripted first, because coming back with the token is what sets
            // off the call.
            run.Answer("user/authenticate_external", answer);
            run.ComeBack("norvione://?access_token=a");
            Assert.Contains(dialog!, AccountRun.Dialog);
            run.Dismiss();
        }
        else
        {
            ActivityManager.CurrentActivity!.GoBack();
            run.Settle();
        }
        // The very same layout object is expected, not a new one that merely looks like it.
        Assert.Same(settings, ActivityManager.CurrentLayout);
        Assert.True(run.App.Shows("signOutButton") && run.App.Shows("mFacebookLoginButton"));
    }

    [Fact]
    public void A_connected_account_is_not_offered_the_connection_again()
    {
        using var run = new AccountRun();
        GoToFacebook(run);
        var learner = UserDataManager.GetIdentifier();
        // Code 7 has to count as connected here. The identifier was read before it, so a switch to
        // another account would show.
        run.Answer("user/authenticate_external", 7);
        run.ComeBack("norvione://?access_token=a");
        run.App.OpenSettings();
        Assert.Equal((learner, false), (UserDataManager.GetIdentifier(), run.App.Shows("mFacebookLoginButton")));
    }

    /// <returns>The state of the settings that were left for it.</returns>
    private static IActivityLayout? GoToFacebook(AccountRun run)
    {
        run.OpenSignIn();
        run.Press("goToEmailLoginButton");
        run.SignIn();
        run.App.OpenSettings();
        // Must be read before the next page opens, since CurrentLayout follows the page that is
        // shown.
        var settings = ActivityManager.CurrentLayout;
        run.OpenPage("mFacebookLoginButton");
        return settings;
    }
}
