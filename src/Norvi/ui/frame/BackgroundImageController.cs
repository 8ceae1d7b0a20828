/*
 * Keeps two wishes, one for the picture and one for the pattern, and works out from them and from
 * what is loaded which background shows. Events change a wish, while CatchUp takes both from the
 * core layout at start, on enabling and at each refresh. All these ways end in UpdateBackgrounds,
 * which switches the tiler and fades or cuts the picture.
 */
namespace Norvi.app.ui;

/// <summary>
/// Shows behind all screens what they ask for by events: the picture of the language that is learned, or its pattern. Where both
/// are wanted and there, the pattern wins.
/// </summary>
public sealed class BackgroundImageController : Component
{
    private IDisposableEventRegister? events;
    private bool showBackgroundImage;
    private bool showBackgroundPattern;

    [Part] private readonly BackgroundPatternTiler m_BackgroundPatternTiler = null!;
    [Part] private readonly Image m_BackgroundImage = null!;

    /// <summary>How strong the picture is when it shows.</summary>
    public float m_BackgroundImageOpacity { get; set; } = 1;

    private AlphaAnimation PictureAlpha => m_BackgroundImage.Get<AlphaAnimation>()!;

    public bool CheckPatternReady() => m_BackgroundPatternTiler.GotPatternSprite;

    protected override void OnStart()
    {
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<BackgroundImageUpdatedEvent>(_ => UpdateBackgrounds());
        events.RegisterEventHandler<BackroundPatternUpdatedEvent>(update =>
        {
            // A missing pattern leaves the tiler's earlier sprite in place, so CheckPatternReady
            // stays true once there has been one.
            if (update.PatternSprite is { } pattern) m_BackgroundPatternTiler.SetImage(pattern);
            UpdateBackgrounds();
        });
        events.RegisterEventHandler<EnableBackgroundImageEvent>(request =>
        {
            showBackgroundImage = request.Display;
            UpdateBackgrounds();
        });
        events.RegisterEventHandler<EnableBackgroundPatternEvent>(request =>
        {
            showBackgroundPattern = request.Display;
            UpdateBackgrounds();
        });
        events.RegisterEventHandler<UIRefreshedEvent>(_ => CatchUp());
        CatchUp();
    }

    protected override void OnEnable() => CatchUp();

    protected override void OnDestroy() => events?.Dispose();

    /// <summary>Learns what was asked for while this object slept.</summary>
    private void CatchUp()
    {
        // Where a core layout exists, its values replace what the enabling events had set;
        // otherwise the present wishes stay.
        if (LayoutManager.CoreLayout is { } layout)
            (showBackgroundImage, showBackgroundPattern) = (layout.ShowBackgroundImage, layout.ShowBackgroundPattern);
        UpdateBackgrounds();
    }

    private void UpdateBackgrounds()
    {
        var picture = showBackgroundImage ? LanguageManager.CurrentLanguageImage : null;
        if (picture is not null) NorviLanguageImageColorPallette.SetColorForLanguage(LanguageManager.SelectedLanguage);
        var showsPattern = showBackgroundPattern && CheckPatternReady();
        m_BackgroundPatternTiler.Object.ActiveSelf = showsPattern;
        m_BackgroundPatternTiler.Show(showsPattern);
        if (picture is not null && !showsPattern)
        {
            m_BackgroundImage.Sprite = picture;
            // AnimateAlpha does nothing when the target is the same, so repeated updates don't
            // restart the fade.
            PictureAlpha.AnimateAlpha(m_BackgroundImageOpacity);
        }
        else if (showBackgroundImage || showsPattern)
        {
            // Cuts at once, because the pattern takes over or the wanted picture is missing. The
            // fade below is for when no picture is wanted and no pattern shows.
            PictureAlpha.SetAlpha(0);
        }
        else
        {
            PictureAlpha.AnimateAlpha(0);
        }
    }
}
