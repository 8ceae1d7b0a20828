namespace Norvi.app.events.browse;

/// <summary>The text that icons are searched by has changed.</summary>
public sealed class FilterIconsEvent(string inputString, FilterIconsEvent.eFilterType filterType) : QueuedEvent
{
    public enum eFilterType
    {
        /// <summary>The languages of the home screen.</summary>
        LanguageFilter = 0,

        /// <summary>The languages that the interface can have.</summary>
        ApplicationLanguage = 1,
    }

    public string InputString { get; } = inputString;
    public eFilterType FilterType { get; } = filterType;

    public override string ToString() => $"{GetType().FullName} {FilterType} {InputString}";
}
