/*
 * Builds the SQLite database of interface texts from the English keys and the texts of each
 * language. Make adds the keys first, then the texts, which refer to their keys by position only,
 * and writes the finished bytes to a single file whose name does not depend on the version.
 */
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Catalogue;

/// <summary>The database of interface texts.</summary>
public sealed class TextPiece(InterfaceTexts texts, string release) : PackPiece
{
    public const string File = "GUILocalization.sqlite";

    private const string Recipe = "1";

    public override string Name => "texts";

    public override string Release => release;

    public override IEnumerable<string> Inputs =>
    [
        Recipe,
        .. from language in texts.Languages
           from text in texts[language]
           select $"{language.Number} {text.Key} {text.Value}",
    ];

    public override IEnumerable<string> Files(int version) => [File];

    public override Task Make(int version, string folder)
    {
        using var database = new PhraseFile();
        database.Add("categories", "interface", 1);
        foreach (var key in texts.English.Keys)
            database.Add("phrase_keys", key);
        foreach (var language in texts.Languages)
        {
            // Counting starts again for each language, so the n-th text belongs to the n-th
            // English key. Each language must hold its texts in the English order without gaps:
            // were the second missing, the third would land on key 2.
            var id = 0;
            foreach (var text in texts[language].Values)
                database.Add("phrases", ++id, language.Number, text, null, null);
        }

        // The index is made once all rows are in, and before Finish hands out the bytes.
        database.Run("CREATE INDEX phrases_language ON phrases(language_id)");
        Write(folder, File, database.Finish());
        return Task.CompletedTask;
    }
}
