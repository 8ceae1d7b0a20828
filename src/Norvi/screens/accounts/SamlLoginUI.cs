using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.activities.login;

/// <summary>The list of institutions with its search, and the page of the chosen one in the web view.</summary>
public sealed class SamlLoginUI
{
    /// <summary>Seconds after which an institution's page is loaded anew: it does not take an old form.</summary>
    public const int Timeout = 300;

    private const int LongestSearch = 100;
    private const float RowHeight = 54;
    private const float ListPadding = 24;

    /// <summary>The list keeps its height while it is searched. Half a row shows that there are more.</summary>
    private const float MostRowsSeen = 5.5f;

    private readonly List<SceneObject> m_IDPListElements = [];
    private Task? m_TimeoutRoutine;
    private SamlClient.IAppSession? shownSession;

    /// <summary>The learner is done with its page. A screen that is built anew while the identity is checked must not open it again.</summary>
    private SamlClient.IAppSession? closedSession;

    public delegate void IdentityProviderFilter(IReadOnlyCollection<IdentityProvider> found);

    /// <summary>Each row listens, and shows itself when it was found.</summary>
    private event IdentityProviderFilter? OnIdentityProviderFilter;

    public Selectable? SearchField { get; private set; }

    private static IWebView WebView => SystemManager.Instance.WebView;

    private static IActivityRoutines? Screen => ActivityManager.CurrentActivity as IActivityRoutines;

    public async Task LoadPrefabs(ISamlSessionOwner owner, CancellationToken token, MenuPage page)
    {
        WebView.OnHide += OnHideWebview;
        MenuPage.SetTitle(GUIDictionaryKeys.PhraseKey_ShibbolethLogin.Translate());
        var heading = page.Text("heading", GUIDictionaryKeys.PhraseKey_SelectIDP.Translate());
        var filter = await FilterManagerCache.CreateFilterManager(TopicManager.Languages).InstitutionFilter;
        if (token.Cancelled) return;

        var search = page.Create<MenuEditableTextBox>(MenuTemplates.EditableTextPath, "searchField");
        (search.CharacterLimit, SearchField) = (LongestSearch, search.TextField);
        NorviStringValidator.SetTemporaryText(search.TextField, GUIDictionaryKeys.PhraseKey_Search.Translate());
        var list = page.Create<UIScrollList>(ListTemplates.ListPath, "providerList");
        Outline(list);
        search.TextField.Changed += text =>
        {
            OnIdentityProviderFilter?.Invoke(filter.FilterResults(text, SortingType.None).ToHashSet());
            list.ResetScroll();
        };
        m_IDPListElements.AddRange([heading.Object, page.Spacer("spacer"), search.Object, list.Object]);

        var providers = filter.Items.Where(provider => provider.Disabled != true).ToList();
        var size = list.Get<LayoutElement>()!;
        size.MinHeight = size.PreferredHeight = RowHeight * Math.Min(providers.Count, MostRowsSeen) + ListPadding;
        foreach (var (place, provider) in providers.Index())
        {
            using var scope = await ThrottleTask.BeginScope(ThrottleTaskPriority.High);
            if (token.Cancelled) return;
            list.AddListElement(CreateRow(page, provider, place));
        }
        if (owner.SamlLoginSession is null) HideLoginForm();
        else if (owner.SamlLoginSession != closedSession) ShowLoginForm(owner);
    }

    public void LayoutPrefabs(SceneObject parent)
    {
        foreach (var element in m_IDPListElements) LayoutManager.CoreLayout!.AttachGameObjectToParent(parent, element);
    }

    /// <summary>A web view that shows the page already keeps it, where it is the system's browser.</summary>
    public void ShowLoginForm(ISamlSessionOwner owner)
    {
        if (owner.SamlLoginSession is not { LoginUrl: { } url } session) return;
        shownSession = session;
        WebView.ClearCookies();
        WebView.Show(session.IdentityProvider.Name ?? "", url);
        StopTimer();
        m_TimeoutRoutine = Screen?.RunTask(token => TimeoutRoutine(owner, token));
    }

    public void HideLoginForm()
    {
        WebView.Hide();
        StopTimer();
    }

    /// <summary>The web view stays: the page may only be built anew.</summary>
    public void Remove()
    {
        WebView.OnHide -= OnHideWebview;
        foreach (var element in m_IDPListElements) element.Destroy();
        m_IDPListElements.Clear();
        StopTimer();
        (OnIdentityProviderFilter, SearchField) = (null, null);
    }

    /// <summary>Shows a provider's name as it stands, in the font of its language.</summary>
    internal static void ShowName(TextBox box, IdentityProvider provider)
    {
        (box.text.Markup, box.TextStyle!.TakesSideOfInterface) = (false, true);
        box.SetPhrase(NameOf(provider), Languages.GetLanguageByCode(provider.NameLang ?? ""));
    }

    /// <summary>An outside party that the service's list does not have is known only by its issuer.</summary>
    internal static string NameOf(IdentityProvider provider) =>
        provider.Name ?? (WebPage.TryParse(provider.EntityID, out var issuer) ? issuer.Host : provider.EntityID ?? "");

    /// <summary>White on the white card, its rows would pass for mere text.</summary>
    private static void Outline(UIScrollList list)
    {
        var ground = list.Get<Panel>()!;
        (ground.Corners, ground.BorderWidth, ground.BorderColor) = (Look.ControlCorners, Look.OutlineWidth, Look.Line);
    }

    private SceneObject CreateRow(MenuPage page, IdentityProvider provider, int place)
    {
        var row = page.Create<ScrollListSelectButton>(ListTemplates.RowPath, $"provider-{place}");
        ShowName(row.m_ButtonText!, provider);
        row.EnableCheckMark(false);
        row.Button.AddOnClickThrottled(() => EventQueue.SendEvent(new SelectedIdpEvent(provider)));
        OnIdentityProviderFilter += found => row.Object.ActiveSelf = found.Contains(provider);
        return row.Object;
    }

    private async Task TimeoutRoutine(ISamlSessionOwner owner, System.Threading.CancellationToken token)
    {
        await Task.Delay(TimeSpan.FromSeconds(Timeout), Clock.Provider, token);
        m_TimeoutRoutine = null;
        ShowLoginForm(owner);
    }

    private void OnHideWebview()
    {
        closedSession = shownSession;
        StopTimer();
        EventQueue.SendEvent(new SamlLoginDoneEvent());
    }

    private void StopTimer()
    {
        if (m_TimeoutRoutine is { } timer) Screen?.StopTaskRoutine(timer);
        m_TimeoutRoutine = null;
    }
}
