/*
 * Fills one row of the table from a TranslationData, with a fill that alternates between rows.
 * Each column goes through Show, which puts a marked placeholder where a text is lacking.
 */
namespace Norvi.app.activities.debug;

/// <summary>A key with its two texts. Tags in them are shown as they stand.</summary>
public sealed class TableRow : Component
{
    [Part] private readonly Label keyColumn = null!;
    [Part] private readonly Label defaultColumn = null!;
    [Part] private readonly Label translationColumn = null!;

    public void SetValues(bool isOdd, TranslationData data, Language language)
    {
        Get<Panel>()!.Fill = isOdd ? Look.Input : Color.White;
        Show(keyColumn, data.Key.key, Language.British_English);
        Show(defaultColumn, data.Default, Language.British_English);
        Show(translationColumn, data.Translation, language);
    }

    private static void Show(Label column, string? text, Language language)
    {
        var isLacking = string.IsNullOrWhiteSpace(text);
        // Markup is on only for the placeholders, whose italic tags have to take effect.
        column.Markup = isLacking;
        // Null gives [MISSING], while an empty text or one of blanks gives [EMPTY].
        column.Text = text is null ? "<i>[MISSING]</i>" : isLacking ? "<i>[EMPTY]</i>" : text;
        var style = column.Get<DynamicTextStyleTMP>()!;
        // A placeholder keeps the English set by the template, and only a real text takes the
        // column's language.
        if (isLacking) (style.ColorStyle, column.Color) = (DynamicTextColorStyle.Unchanged, Look.ErrorText);
        else style.LanguageOverride = language;
        style.UpdateTextStyle();
    }
}
