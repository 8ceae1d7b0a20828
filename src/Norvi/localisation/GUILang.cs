using Norvi.util.webapi.platform;

namespace Norvi.app.ui.localization;

/// <summary>The language of the interface: its texts, and the switch to another one.</summary>
public static partial class GUILang
{
    private static readonly PerRun<Texts> State = new();

    /// <summary>Unknown until the first load.</summary>
    public static Language CurrentLanguage => State.Value.CurrentLanguage;

    /// <summary>Finds the text to show for a key: a translation, else what takes its place. After a failed load that is the built-in text.</summary>
    /// <returns>Whether it is a translation.</returns>
    public static bool TryGetTranslation(GUIPhraseKey textKey, out string scriptSource)
    {
        var state = State.Value;
        if (state.CurrentLanguage == Language.Unknown) throw new InvalidOperationException("CurrentLanguage cannot be Language.Unknown");
        if (state.Failed)
        {
            scriptSource = GUIDictionaryKeys.GetFallback(textKey) ?? textKey.key;
            return false;
        }

        if (state.Translations is null)
        {
            Log.Warning($"No translation found for Language: {state.CurrentLanguage}");
            scriptSource = "! pk_db_uninitialised !";
            return false;
        }

        if (state.Translations.TryGetValue(textKey, out var phrase))
        {
            scriptSource = phrase.ScriptSource ?? textKey.key;
            return true;
        }

        Log.Warning($"Failed to find key: {textKey} in database");
        scriptSource = GUIDictionaryKeys.GetFallback(textKey) ?? textKey.key;
        return false;
    }

    public static string GetTranslation(GUIPhraseKey textKey)
    {
        if (!TryGetTranslation(textKey, out var text) && !Failed) Log.Warning($"Missing key from GUI dictionary: '{textKey}'");
        return text;
    }

    /// <summary>The text with its places filled in the manner of the interface's language.</summary>
    public static string GetTranslation(GUIPhraseKey textKey, params object?[] @params)
    {
        if (!TryGetTranslation(textKey, out var text) && !Failed)
        {
            Log.Warning($"Missing key from GUI dictionary: '{textKey}'");
            return text;
        }

        try
        {
            return string.Format(Languages.GetCultureInfo(CurrentLanguage), text, @params);
        }
        catch (FormatException)
        {
            var arguments = string.Join(", ", @params.Select(argument => argument?.ToString() ?? "null"));
            Log.Error($"bad format string or parameters for key {textKey}: {text} % [{arguments}]");
            return text;
        }
    }

    private sealed class Texts
    {
        public Language CurrentLanguage { get; set; }

        /// <summary>Absent from a switch of the language until its texts have arrived.</summary>
        public Dictionary<GUIPhraseKey, PhraseData>? Translations { get; set; }

        /// <summary>What a switch takes away, and gives back when there are no texts in the other language.</summary>
        public (Language Language, Dictionary<GUIPhraseKey, PhraseData> Translations)? Previous { get; set; }

        public bool Failed { get; set; }

        public Exception? Fault { get; set; }

        /// <summary>Switches of the language that wait for the one copy of the texts.</summary>
        public int OpenAttempts { get; set; }

        /// <summary>Whether a language without texts gives way to another.</summary>
        public bool NeedsTexts { get; set; }

        public LanguageOrdering LanguageOrder
        {
            get => field ??= new LanguageOrdering(Languages.GetName, Languages.GetCultureInfo(Language.British_English));
            set;
        }

        /// <summary>Looked up once: new profiles ask for it, and a device in an unknown language is worth one line in the log.</summary>
        public Lazy<Language> PlatformLanguage { get; } = new(FindPlatformLanguage);

        /// <summary>The names of the languages, each in its own.</summary>
        public Dictionary<Language, string> NativeLanguageStrings { get; set; } = [];
    }
}
