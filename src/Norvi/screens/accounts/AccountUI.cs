namespace Norvi.app.activities.login;

/// <summary>What the views of sign-in and sign-up share: a card on the wallpaper, and the page of institutions.</summary>
public abstract class AccountUI<T> : ActivityUI<T> where T : class, ISamlSessionOwner
{
    protected const int LongestEmail = 256;

    /// <summary>One for all builds: it knows which session's page has been open already.</summary>
    private readonly SamlLoginUI institutions = new();

    /// <summary>Null on the other pages.</summary>
    public SamlLoginUI? SamlLoginUI { get; private set; }

    protected MenuPage Page { get; private set; } = null!;

    /// <summary>The widgets of the present page, top to bottom.</summary>
    protected SceneObject[] Rows { get; set; } = [];

    /// <summary>Where the keys begin on the present page.</summary>
    protected Selectable? FirstFocus { get; set; }

    public sealed override async Task LoadAllPrefabs(IActivityUIContext<T> context)
    {
        var hadInstitutions = SamlLoginUI is not null;
        Remove();
        Page = new MenuPage(context.GameObjectContext);
        await LoadPage(context);
        if (hadInstitutions && SamlLoginUI is null) institutions.HideLoginForm();
    }

    public sealed override async Task LayoutPrefabs(IActivityUIContext<T> context)
    {
        ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
        EventQueue.SendEvent(new EnableBackgroundImageEvent(false));
        EventQueue.SendEvent(new BackroundPatternUpdatedEvent(UserDataManager.UserProfileData.LastPlayedLanguage));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        FillFields(context.Layout);
        SamlLoginUI?.LayoutPrefabs(Page.Column);
        Page.Show(Rows);
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        await DynamicUIManager.UpdateUIElements(full: true);
        if (context.CancellationToken.Cancelled || ModalManager.IsDisplayingModal) return;
        if (FirstFocus is { Alive: true } && Focus.Current?.IsBelow(Page.Column) != true) Focus.Current = FirstFocus.Object;
    }

    public override void Remove()
    {
        base.Remove();
        SamlLoginUI?.Remove();
        (SamlLoginUI, Rows, FirstFocus) = (null, [], null);
    }

    /// <summary>Makes the widgets of the layout's page.</summary>
    protected abstract Task LoadPage(IActivityUIContext<T> context);

    /// <summary>Puts what the layout holds into the fields that the page has.</summary>
    protected abstract void FillFields(T layout);

    protected async Task LoadInstitutions(IActivityUIContext<T> context)
    {
        SamlLoginUI = institutions;
        await institutions.LoadPrefabs(context.Layout, context.CancellationToken, Page);
        FirstFocus = institutions.SearchField;
    }

    /// <summary>Blanks before and after the text are slips.</summary>
    protected static void TrimWhenEnded(MenuEditableTextBox box) => box.TextField.Ended += text =>
    {
        // A field also ends with its page, whose text the layout may have forgotten by then.
        if (box.Alive) box.Text = text.Trim();
    };
}
