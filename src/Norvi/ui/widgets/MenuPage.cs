using System.Numerics;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>
/// One page of a menu or a form: a card with a column, and the widgets for it. Each is given the name that it has in the scene, and
/// is unseen until the page is shown with it.
/// </summary>
public sealed class MenuPage
{
    private const float Spacing = 12;

    /// <summary>So that the error of one field is nearer to it than to the caption of the next.</summary>
    private static readonly Padding AboveField = new(0, 0, 8, 0);

    private readonly IGameObjectContext widgets;
    private readonly MenuPanel menuLayout;

    public MenuPage(IGameObjectContext widgets)
    {
        this.widgets = widgets;
        menuLayout = Create<MenuPanel>(MenuTemplates.MenuPath, nameof(menuLayout));
        Column = Create<SceneObject>(MenuTemplates.ColumnPath, "menuButtonPanel");
        Column.Get<VerticalGroup>()!.Spacing = Spacing;
    }

    public SceneObject Column { get; }

    public T Create<T>(string path, string name) where T : class => widgets.CreatePrefab<T>(path, name);

    /// <summary>A button that most people will press.</summary>
    /// <param name="icon">Its name in the interface's atlas; null for none.</param>
    public StandardMenuButton Button(string name, string text, string? icon, Action pressed, string path = ButtonTemplates.StandardPath)
    {
        var button = Create<StandardMenuButton>(path, name);
        button.Text = text;
        button.SetIcon(SpriteAssets.UIAssets?.Find(icon));
        button.Button.AddOnClickThrottled(pressed);
        return button;
    }

    public StandardMenuButton OutlinedButton(string name, string text, string? icon, Action pressed) =>
        Button(name, text, icon, pressed, ButtonTemplates.OutlinedPath);

    public MenuEditableTextBox Field(string name, string caption, ContentKind kind, int characterLimit)
    {
        var field = Create<MenuEditableTextBox>(MenuTemplates.EditableTextPath, name);
        (field.TextLabel, field.TextField.Kind, field.CharacterLimit) = (caption, kind, characterLimit);
        field.Get<VerticalGroup>()!.Padding = AboveField;
        // An address or a name is often written in other letters than the form around it.
        foreach (var style in field.Object.FindAll<DynamicTextStyleTMP>(inactiveToo: true)) style.TakesSideOfInterface = true;
        return field;
    }

    /// <summary>A centred paragraph.</summary>
    public TextBlock Text(string name, string text, TextPreset size = TextPreset.StandardEnlarged)
    {
        var block = Create<TextBlock>(MenuTemplates.TextPath, name);
        block.SetSize(size);
        block.SetText(text);
        return block;
    }

    /// <summary>The line that says what is wrong with a field; hidden at first.</summary>
    public FieldError Error(string name, MenuEditableTextBox field, string text)
    {
        var line = Create<TextBlock>(MenuTemplates.LabelPath, name);
        var box = line.Get<TextBox>()!;
        box.TextStyle!.ColorStyle = DynamicTextColorStyle.Unchanged;
        (box.text.Color, box.text.Weight) = (Look.ErrorText, 600);
        line.SetSize(TextPreset.Standard);
        line.SetText(text);
        return new FieldError(line.Object, field) { IsShown = false };
    }

    /// <summary>More room between two widgets than the column leaves: twice its spacing, and this.</summary>
    public SceneObject Spacer(string name, float height = 0)
    {
        var spacer = Create<SceneObject>(MenuTemplates.SpacerPath, name);
        spacer.Get<LayoutElement>()!.MinHeight = height;
        return spacer;
    }

    /// <summary>Puts the card on the screen with these widgets, top to bottom. Without any it stays away.</summary>
    public void Show(IEnumerable<SceneObject> rows)
    {
        var root = LayoutManager.CoreLayout!;
        var isNew = !menuLayout.Object.IsBelow(root.Object);
        root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, menuLayout.Object);
        root.AttachGameObjectToParent(menuLayout.m_MenuPanel, Column);
        foreach (var row in rows) root.AttachGameObjectToParent(Column, row);
        menuLayout.m_MenuPanel.ActiveSelf = Column.Children.Count > 0;
        if (Column.Children is [var first, ..] && first.Get<MenuEditableTextBox>() is not null) first.Get<VerticalGroup>()!.Padding = default;
        if (!isNew) return;
        // A card that is too high begins at its top, not in its middle.
        Layout.RebuildNow(menuLayout.Get<ScrollView>()!.Content!);
        menuLayout.Get<ScrollView>()!.Position = Vector2.UnitY;
    }

    /// <summary>Gives the navigation bar the page's title and a way back.</summary>
    public static void SetTitle(string title, ToolBarPanel.ToolBarMode mode = ToolBarPanel.ToolBarMode.SingleScreen)
    {
        var bar = LayoutManager.CoreLayout!.NavigationBar;
        bar.CenterTitle = title;
        bar.SetToolbarMode(mode);
    }
}
