using Category = Norvi.app.topics.Category;

namespace Norvi.app.activities.browse;

/// <summary>Chooses the category whose topics show. That of the chosen one has another look, and takes no press.</summary>
public sealed class CategoryFilterButton : Component
{
    [Part] private readonly SceneObject m_SelectedButton = null!;
    [Part] private readonly Image m_SelectedButtonIcon = null!;
    [Part] private readonly Button m_UnselectedButton = null!;
    [Part] private readonly Image m_UnselectedButtonIcon = null!;

    public Category Category { get; private set; } = null!;

    /// <summary>A copy of the template; null for a category without a picture.</summary>
    public static CategoryFilterButton? Create(SceneObject template, Category category, Action<Category> chosen)
    {
        if (SpriteAssets.UIAssets?.Find(category.GetIconResourcePath()) is not { } icon)
        {
            Log.Warning($"failed to create category button for category {category.PhraseCode}: missing category sprite");
            return null;
        }
        var copy = template.Copy();
        copy.SetParent(GameObjectUtils.TopLevel);
        var button = GameObjectUtils.As<CategoryFilterButton>(copy);
        button.Category = category;
        button.m_UnselectedButton.Clicked += () => chosen(category);
        button.m_SelectedButtonIcon.Sprite = button.m_UnselectedButtonIcon.Sprite = icon;
        return button;
    }

    public void SetActiveCategory(bool isActive) => (m_SelectedButton.ActiveSelf, m_UnselectedButton.Object.ActiveSelf) = (isActive, !isActive);
}
