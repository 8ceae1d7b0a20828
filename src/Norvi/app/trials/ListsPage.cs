/*
 * Fills a page on the overlay layer with four lists, two in the upper half and two in the lower.
 * Show loads the language sprites, attaches the page, creates the lists from their template paths
 * and has one Add method fill each, before a full update of the interface. Most rows are created
 * singly and handed to AddListElement, while AddPhrases has a helper put them straight into the
 * list's content.
 */
using static Norvi.app.ui.TemplateParts;

namespace Norvi.app.system;

/// <summary>A page with every kind of list and row, over whatever screen there is.</summary>
internal static class ListsPage
{
    /// <summary>
    /// Covers several scripts, a right-to-left text and a long sentence with markup.
    /// AddSavedPhrases picks out the Russian and the French entry, so without them no row would
    /// have a transliteration or an enabled submenu.
    /// </summary>
    private static readonly (string Text, Language Language)[] Phrases =
    [
        ("dog", Language.British_English),
        ("le cheval", Language.French),
        ("корова", Language.Russian),
        ("أين محطة القطار؟", Language.Modern_Standard_Arabic),
        ("Excuse me, could you tell me the way to the <b>station</b>, please?", Language.British_English),
    ];

    public static async Task Show(IGameObjectContext widgets)
    {
        // Has to be finished before AddChoices reads SpriteAssets.Languages, which passes on a
        // null photo when there is no atlas.
        await SpriteAssets.LoadLanguagesAsync();
        var page = Filling("lists",
            [new Panel(), new PaperTint(), new VerticalGroup { Padding = new Padding(28, 28, 76, 24), Spacing = 24, ExpandWidth = true }]);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.OverlayLayer, page);
        // The calls run from left to right and each adds its half to the page, so the upper one is
        // the first child.
        var (upper, lower) = (Half(), Half());
        AddChoices(widgets, List(upper, ListTemplates.ListPath));
        AddPhrases(widgets, List(upper, ListTemplates.ListPath));
        AddSavedPhrases(widgets, List(lower, ListTemplates.DraggableListPath));
        AddTexts(widgets, List(lower, ListTemplates.SpacedListPath));
        await DynamicUIManager.UpdateUIElements(full: true);

        SceneObject Half()
        {
            var half = Part("half", [new HorizontalGroup { Spacing = 24 }]);
            half.SetParent(page);
            return half;
        }

        UIScrollList List(SceneObject half, string path)
        {
            var list = widgets.CreatePrefab<UIScrollList>(path);
            list.Object.SetParent(half);
            return list;
        }
    }

    private static void AddChoices(IGameObjectContext widgets, UIScrollList list)
    {
        foreach (var language in (Language[])[Language.British_English, Language.German, Language.Modern_Standard_Arabic])
        {
            var row = widgets.CreatePrefab<ScrollListSelectButtonTwoLabel>(ListTemplates.TwoLabelRowPath);
            row.SetTextRenderLanguageOverrride(language);
            row.Text = GUILang.GetNativeLanguageString(language);
            // The second label is a translation of the language's phrase key, so it goes with the
            // interface's current language and not with the row's.
            row.SetSecondTextBox(language.GetPhraseKey().Translate(), GUILang.CurrentLanguage);
            row.SetPhoto(SpriteAssets.Languages?.Find(IconPaths.GetIconAtlasPath(language)));
            row.EnableCheckMark(language == Language.German);
            list.AddListElement(row.Object);
        }
        // Rows of another type follow in the same list, to compare both; the phrase's language is
        // not used for them.
        foreach (var (text, _) in Phrases)
        {
            var row = widgets.CreatePrefab<ScrollListSelectButton>(ListTemplates.RowPath);
            row.Text = text;
            // Only ever sets the mark, so several of these rows can be marked at once, unlike
            // those in AddPhrases.
            row.Button.Clicked += () => row.EnableCheckMark(true);
            list.AddListElement(row.Object);
        }
    }

    private static void AddPhrases(IGameObjectContext widgets, UIScrollList list)
    {
        // Loaded once and used for all ten rows.
        var template = widgets.LoadPrefab(ListTemplates.PhraseRowPath)!;
        // The rows are collected in a list because the query creates them as it runs; going
        // through the query again would add them to the page again. With the phrases taken twice,
        // the flag is true for indexes 0, 3, 6 and 9.
        List<WebKitScrollListButton> rows = [.. Phrases.Concat(Phrases).Select((phrase, index) =>
            widgets.AddPrefabButtonToScrollListWithWebViewText(list.Content, template, phrase.Text, phrase.Language, index % 3 == 0, null))];
        // Each click goes through all rows and sets the state to true only for the clicked one, so
        // one row at most stays selected.
        foreach (var row in rows) row.Button.Clicked += () => rows.ForEach(other => other.m_Fill.SetState(other == row));
        // Selects the second row without a click, so that a selected row can be seen from the
        // start.
        rows[1].m_Fill.SetState(true);
    }

    private static void AddSavedPhrases(IGameObjectContext widgets, UIScrollList list)
    {
        foreach (var (text, language) in Phrases)
        {
            var row = widgets.CreatePrefab<ScrollListSelectButtonDraggable>(ListTemplates.DraggableRowPath);
            var sound = language == Language.Russian ? "korova" : "";
            row.SetText(text, GUIDictionaryKeys.PhraseKey_Show_Transliteration.Translate(), sound, language, GUILang.CurrentLanguage, GUILang.CurrentLanguage);
            row.SetPhoto(Resources.Load<Sprite>("TopicIcons/animals"));
            row.SetMainButtonOnClickListener(() => row.StartAnimation(2));
            row.SetButtonASprite(SpriteAssets.UIAssets?.Find("UIAtlas/Phrasebook_TrashCan"));
            // Destroys this row's object only; the phrases themselves stay as they are.
            row.SetButtonAOnClickListener(row.Object.Destroy);
            // Each row gets two buttons of its own, even where the submenu is not enabled below.
            foreach (var symbol in (string[])["UIAtlas/Speaker", "UIAtlas/Snail"])
            {
                var button = widgets.CreatePrefab<IconButton>(ButtonTemplates.CirclePath);
                button.SetSprite(SpriteAssets.UIAssets?.Find(symbol));
                row.AddSubMenuButton(button.Button);
            }
            row.EnableSubMenu(language == Language.French);
            list.AddListElement(row.Object);
        }
    }

    private static void AddTexts(IGameObjectContext widgets, UIScrollList list)
    {
        var row = widgets.CreatePrefab<ScrollListTwoLabelsTwoHyperlinks>(ListTemplates.HyperlinksRowPath);
        row.SetText(GUIDictionaryKeys.PhraseKey_AboutNorvi.Translate(), GUIDictionaryKeys.PhraseKey_SelectApplicationLanguage.Translate());
        // One link gets an action that does nothing and the other gets null, so the row is tried
        // with both.
        row.SetTopButtonTextAndAction(GUIDictionaryKeys.PhraseKey_Norvi_Support.Translate(), () => { });
        row.SetBottomButtonTextAndAction(GUIDictionaryKeys.PhraseKey_RateNorvi.Translate(), null);
        list.AddListElement(row.Object);
    }
}
