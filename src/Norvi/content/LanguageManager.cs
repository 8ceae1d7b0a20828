namespace Norvi.app.topics;

/// <summary>The language that is being learned, with its background picture.</summary>
public static class LanguageManager
{
    private static readonly PerRun<Selection> State = new();

    /// <summary>Setting it loads the picture at once, and tells everybody even when the language stays the same.</summary>
    public static Language SelectedLanguage
    {
        get => State.Value.Language;
        set => State.Value.Set(value, SpriteLoader.LoadImageBytes(IconPaths.GetBackgroundImagePath(value)));
    }

    /// <summary>Null for a language without a picture.</summary>
    public static Sprite? CurrentLanguageImage => State.Value.Image;

    /// <summary>Selects a language once its picture has been loaded.</summary>
    public static async Task SelectLanguageAsync(Language newLanguage) =>
        State.Value.Set(newLanguage, await SpriteLoader.LoadImageBytesAsync(IconPaths.GetBackgroundImagePath(newLanguage)));

    private sealed class Selection : IDisposable
    {
        public Language Language { get; private set; }
        public Sprite? Image { get; private set; }

        public void Set(Language language, Sprite? backgroundImage)
        {
            var previous = Image;
            (Language, Image) = (language, backgroundImage);
            EventQueue.SendEvent(new BackgroundImageUpdatedEvent());
            EventQueue.SendEvent(new LanguageSelectedEvent(language));
            // Whoever showed the old picture has been told by now.
            previous?.Dispose();
        }

        public void Dispose() => Image?.Dispose();
    }
}
