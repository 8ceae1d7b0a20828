namespace Norvi.app.ui.localization;

/// <summary>A text that is put into the language of the interface at the moment it is shown.</summary>
public interface ITranslatable
{
    string Translate();

    string Translate(params object?[] @params);
}
