namespace Norvi.app.ui;

/// <summary>The picture of a dialog. Notices of the service name it by its number.</summary>
public enum eModalIcon
{
    Book = 0,
    Exclamation = 1,
    LanguageGlobe = 2,
    NorviAccount = 8,
    ZoboHappy = 10,
}
