namespace Norvi.shared.models;

/// <summary>The classes of analytics messages that the application knows. The service may list others.</summary>
public enum eMessageClass
{
    Unknown = 0,
    SwitchActivity = 1,
    GameData = 2,
    GameProgress = 5,
    EngineAnalytics = 6,

    /// <summary>Without it nothing is sent at all.</summary>
    MixedPanelAnalytics = 7,
    TrackLowPriority = 8,
    Phrasebook = 9,

    /// <summary>Of the switches of screen, only those to the home screen and the sign-up.</summary>
    SwitchActivityFunnelsOnly = 10,
}
