namespace Norvi.app.events.userpreferences;

/// <summary>The switch for automatic updates was changed.</summary>
public sealed class AutoUpdateChangedEvent(bool autoUpdateEnabled) : QueuedEvent
{
    public bool AutoUpdateEnabled { get; } = autoUpdateEnabled;

    public override string ToString() => $"[AutoUpdateChangedEvent(AutoUpdateEnabled = {AutoUpdateEnabled})]";
}

/// <summary>The learner chose another interface language.</summary>
public sealed class SourceLanguageChangedEvent(Language newLanguage) : QueuedEvent
{
    public Language NewLanguage { get; } = newLanguage;

    public override string ToString() => "[SourceLanguageChangedEvent]";
}

/// <summary>The switch for transliterations was pressed.</summary>
public sealed class TransliterationSwitchEvent : QueuedEvent
{
    public override string ToString() => "[TransliterationSwitchEvent]";
}
