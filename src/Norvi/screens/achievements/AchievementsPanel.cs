/*
 * Puts the language's title and banner on the page and opens one medal large above it, with its
 * card. ShowAchievementDetail loads the picture, works out the progress and turns the view on
 * through ShowDetail. DismissAchievementDetailView, reached from the dismiss button or from
 * AchievementsUI.TryCloseDetail, turns it off through the same method and gives the focus back.
 */
namespace Norvi.app.activities.browse;

/// <summary>The page of medals below the language's name, and above it the view of one medal.</summary>
public sealed class AchievementsPanel : Component
{
    private const float FadeAlpha = 0.5f;
    private const float ShadowAlpha = 0.4f;
    private const float DetailScale = 2;
    private const float GrowSeconds = 0.3f;
    private const float ShrinkSeconds = 0.15f;

    /// <summary>Gets the focus back when the view of one medal closes.</summary>
    private SceneObject? opener;

    [Part] private readonly CanvasGroup page = null!;
    [Part] private readonly Label languageText = null!;
    [Part] private readonly Image m_BackgroundImage = null!;
    [Part] private readonly SceneObject detail = null!;
    [Part] private readonly Button m_DismissAchievementButton = null!;
    [Part] private readonly AlphaAnimation m_DetailFadeOverlay = null!;
    [Part] private readonly AlphaAnimation m_ShadowOverlay = null!;
    [Part] private readonly AchievementMedalViewer medalViewer = null!;
    [Part] private readonly Image largeMedal = null!;
    [Part] private readonly AchievementIcon achievementIcon = null!;

    /// <summary>The room of the grid of medals.</summary>
    [Part] public SceneObject m_AchievementsPanel { get; private set; } = null!;

    public bool ShowsDetail => detail.ActiveSelf;

    public void SetLanguageTitle(string text) => languageText.Text = text;

    public void SetBackgroundImage(Language language) => LoadBanner(IconPaths.GetBackgroundImagePath(language));

    public void ShowAchievementDetail(Achievement achievement)
    {
        largeMedal.Sprite = Resources.Load<Sprite>(achievement.GetIconPath());
        // An earned streak stays earned when it is broken.
        var target = achievement.GetTarget();
        // With a target of 7, an earned medal whose value has dropped to 2 still reads 7 / 7,
        // while an unearned one reads 2 / 7. The cap keeps the bar from running past its end.
        var value = achievement.Completed ? target : Math.Min(achievement.GetValue(), target);
        // Read before the focus moves to the dismiss button, or closing would hand it back to that
        // button.
        opener = Focus.Current;
        ShowDetail(true);
        achievementIcon.SetupIcon(
            largeMedal.Sprite, achievement.GetNamePhraseKey().Translate(), achievement.GetDescriptionPhraseKey().Translate(), value, target);
        Focus.Current = m_DismissAchievementButton.Object;
    }

    public void DismissAchievementDetailView()
    {
        ShowDetail(false);
        Focus.Current = opener;
    }

    protected override void OnCreate() => m_DismissAchievementButton.Clicked += DismissAchievementDetailView;

    protected override void OnDestroy() => m_BackgroundImage.Sprite?.Dispose();

    private void LoadBanner(string? path)
    {
        if (m_BackgroundImage.Sprite?.Name == path) return;
        // The image gets its new sprite before the old one is disposed, so it is not left holding
        // a disposed one. The panel owns the banner, and OnDestroy disposes the last.
        var previous = m_BackgroundImage.Sprite;
        m_BackgroundImage.Sprite = SpriteLoader.LoadImageBytes(path);
        previous?.Dispose();
        if (path is not null && m_BackgroundImage.Sprite is null) Log.Warning($"couldn't load banner sprite at {path}");
        m_BackgroundImage.Object.Parent!.ActiveSelf = m_BackgroundImage.Sprite is not null;
    }

    private void ShowDetail(bool show)
    {
        m_DetailFadeOverlay.AnimateAlpha(show ? FadeAlpha : 0);
        m_ShadowOverlay.AnimateAlpha(show ? ShadowAlpha : 0);
        medalViewer.AnimateMedal(show ? DetailScale : 0, show ? GrowSeconds : ShrinkSeconds);
        // The overlays and the large medal lie outside this object, so they can still fade and
        // shrink after it has gone at once. ShowsDetail therefore turns false as soon as closing
        // begins.
        detail.ActiveSelf = show;
        page.TakesInput = !show;
    }
}
