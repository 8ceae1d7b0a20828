/*
 * Leads the learner through an institution's sign-in, with the layout's SamlLoginSession as the
 * state that ties the steps together. LoadSamlLoginPage fetches the list, and OpenProvider stores
 * a session for the chosen entry and shows its login form. A SamlLoginDoneEvent then starts
 * CheckSamlIdentity, which ends in the subclass's OnIdentityCheckCompleted. A subclass that
 * overrides RenewEventRegistry must call this one, or these events are not handled.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.login;

/// <summary>
/// The base of the screens on which an institution can vouch for the learner: it loads the list, opens the chosen one's page, and
/// asks afterwards whom that has confirmed.
/// </summary>
public abstract class SamlActivity<TLayout, TUI> : MultiPageActivity<TLayout, TUI>
    where TLayout : class, IActivityLayout, ISamlSessionOwner
    where TUI : class, IActivityUI<TLayout>
{
    /// <summary>
    /// The latest check, kept so that a new one can stop it if it is still running.
    /// </summary>
    private Task? m_IdentityCheck;

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        eventRegister.RegisterEventHandler<SelectedIdpEvent>(chosen => OpenProvider(chosen.IdentityProvider));
        eventRegister.RegisterEventHandler<SamlLoginDoneEvent>(_ => StartIdentityCheck());
    }

    /// <summary>Null unless the institutions are shown.</summary>
    protected abstract SamlLoginUI? GetSamlUI();

    protected virtual void OnIdentityCheck() => EventQueue.SendEvent(new DisplayLoadingEvent(true));

    /// <summary>Without an identity the layout has lost its session by now.</summary>
    protected abstract void OnIdentityCheckCompleted();

    protected abstract void OnIdpListLoaded();

    protected async Task LoadSamlLoginPage(CancellationToken token)
    {
        // Dropping the old session also disarms a check that still runs for it, as
        // CheckSamlIdentity compares sessions after its wait.
        ActivityLayout.SamlLoginSession = null;
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        LayoutManager.CoreLayout!.NavigationBar.CenterTitle = PhraseKey_ShibbolethLogin.Translate();
        var providers = await SamlClient.LoadIdentityProviders().OrCancellation(token);
        if (providers.Count > 0)
        {
            OnIdpListLoaded();
            return;
        }
        if (!SamlClient.MayHaveInstitutions)
        {
            // The page was built before the service had answered. Now it comes without this choice.
            await RefreshComponentsAsync(fullLoad: true);
            return;
        }
        // The loading display is taken away before the notice, and dismissing that goes back.
        EventQueue.SendEvent(new DisplayLoadingEvent(false));
        new AccountNotice(PhraseKey_NetworkErrorTitle, PhraseKey_NetworkErrorDescription).Show(GoBack);
    }

    private void OpenProvider(IdentityProvider provider)
    {
        // Providers of this type are handled by the sign-in screen, so no session is made here.
        if (provider.ProviderType == IdentityProviderType.ExternalLogin)
        {
            LoginActivity.Open(new LoginLayout(ActivityPage.ePage.LoginChoices) { ExternalLoginIssuer = provider }).RunWithoutAwait();
            return;
        }
        var session = SamlClient.CreateSession(provider);
        if (!WebPage.TryParse(session.LoginUrl, out _))
        {
            Log.Warning($"The sign-in page of {provider.EntityID} is no web page.");
            new AccountNotice(PhraseKey_ShibbolethLogin, PhraseKey_GenericErrorDescription, OffersSupport: true).Show();
            return;
        }
        // The session is stored only once its address has proved to be a web page. A bad one
        // leaves the layout as it was.
        ActivityLayout.SamlLoginSession = session;
        GetSamlUI()?.ShowLoginForm(ActivityLayout);
    }

    private void StartIdentityCheck()
    {
        if (ActivityLayout.SamlLoginSession is not { } session) return;
        if (m_IdentityCheck is { IsCompleted: false } running)
        {
            Log.Warning("SamlActivity: got SamlLoginDoneEvent while the previous identity check was still running, restarting check");
            // Two checks side by side could both report completion, so the older one is stopped
            // first.
            StopTaskRoutine(running);
        }
        m_IdentityCheck = RunTask(token => CheckSamlIdentity(session, token));
    }

    private async Task CheckSamlIdentity(SamlClient.IAppSession session, CancellationToken token)
    {
        OnIdentityCheck();
        await session.LoadIdentity().OrCancellation(token);
        // The session may have been dropped or replaced during the wait, for example by GoBack.
        // The result then belongs to nobody on this screen and is ignored.
        if (ActivityLayout.SamlLoginSession != session)
        {
            Log.Warning("SamlActivity: the current layout's SamlLoginSession was set to null during CheckSamlIdentity()");
            return;
        }
        // The session is cleared before the subclass is called, so that the subclass finds a
        // session only together with an identity.
        if (session.Identity is null) ActivityLayout.SamlLoginSession = null;
        OnIdentityCheckCompleted();
    }
}
