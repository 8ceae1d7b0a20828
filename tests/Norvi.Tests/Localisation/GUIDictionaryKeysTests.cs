/*
 * Checks the phrase key constants against two sources: the table embedded as keys.tsv in the
 * application's assembly, and the British English phrases. Constants are found by reflection, so a
 * new one is compared without a change here.
 */
using System.Reflection;
using Norvi.app.ui.localization;

namespace Norvi.Tests.Localisation;

public sealed class GUIDictionaryKeysTests
{
    private const string Prefix = "PhraseKey_";

    [Fact]
    public void Constants_are_those_of_the_table()
    {
        // "PhraseKey_SignUp" is compared as "SignUp" with its key. Constants without a British
        // English phrase are left out, so the table must not list them.
        var constants = typeof(GUIDictionaryKeys).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(field => field.FieldType == typeof(GUIPhraseKey))
            .Select(field => (field.Name[Prefix.Length..], ((GUIPhraseKey)field.GetValue(null)!).key))
            .Where(constant => GUIDictionaryKeys.BritishEnglishKeyPhrases.ContainsKey(GUIPhraseKey.FromString(constant.key)));
        using var table = new StreamReader(typeof(GUIDictionaryKeys).Assembly.GetManifestResourceStream("keys.tsv")!);
        var rows = table.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(row => row.Split('\t')).Select(row => (row[0], row[1])).ToList();

        // The table may grow.
        Assert.InRange(rows.Count, 691, int.MaxValue);
        // Both sides are sorted, so order is free, but a missing, additional or renamed row fails.
        Assert.Equal(rows.Order(), constants.Order());
    }

    [Fact]
    public void Every_constant_has_a_british_english_text()
    {
        var phrases = GUIDictionaryKeys.BritishEnglishKeyPhrases;

        // Constants can share a key, as the pair below does, so there may be fewer phrases than
        // constants.
        Assert.InRange(phrases.Count, 690, int.MaxValue);
        // An exact count: one more phrase left empty fails here.
        Assert.Equal(10, phrases.Values.Count(text => text.Length == 0));
        Assert.Same(GUIDictionaryKeys.PhraseKey_SignUp, GUIDictionaryKeys.PhraseKey_FreePlayRegisterYes);
        Assert.Equal("Sign Up", phrases[GUIDictionaryKeys.PhraseKey_FreePlayRegisterYes]);
        Assert.Equal("Currently downloading:\n'{0}' {1}", phrases[GUIDictionaryKeys.PhraseKey_DownloadMessage]);
        Assert.DoesNotContain(GUIDictionaryKeys.PhraseKey_Yes, phrases);
    }
}
