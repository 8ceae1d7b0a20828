/*
 * Generates a C# source file with one constant for each row of keys.tsv and overwrites the one in
 * the application. The first cell ends the constant's name, the second is the key's text: "Ok" and
 * "ok_button" give PhraseKey_Ok for "ok_button".
 */
using System.Text;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder;

/// <summary>Writes the constants by which the application's code names its texts.</summary>
public static class KeyConstants
{
    public static void Write(Workplace place)
    {
        var code = new StringBuilder("""
            namespace Norvi.app.ui.localization;

            // Made by tools/Norvi.ContentBuilder from sources/texts/keys.tsv.
            public static partial class GUIDictionaryKeys
            {

            """);
        // The cells go into the code as they are, so the first must fit into a C# name and the
        // second into a plain string literal.
        foreach (var row in TabTable.Read(place.Source("texts", "keys.tsv")))
            code.Append($"    public static readonly GUIPhraseKey PhraseKey_{row[0]} = GUIPhraseKey.FromString(\"{row[1]}\");\n");
        File.WriteAllText(place.KeyConstants, code.Append("}\n").ToString());
    }
}
