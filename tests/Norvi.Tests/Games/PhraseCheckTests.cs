/*
 * Checks PhraseCheck.Judge, which decides from a phrase and its translation whether a game can use
 * them. The rows vary the two flags of the check and what is lacking on either side, and compare
 * the verdict by its name.
 */
using Norvi.app.activities.game;
using Norvi.app.database;

namespace Norvi.Tests.Games;

public sealed class PhraseCheckTests
{
    /// <summary>"-" stands for a phrase that the language does not have, "?" for one without the text.</summary>
    [Theory]
    [InlineData(false, false, "le chien", "the dog", "Usable")]
    [InlineData(false, false, "le chien", "-", "Invalid")]
    [InlineData(false, false, "-", "the dog", "Invalid")]
    [InlineData(false, false, "le chien", "", "Unusable")]
    [InlineData(false, false, "", "the dog", "Unusable")]
    [InlineData(false, true, "le chien", "-", "Usable")]
    [InlineData(false, true, "le chien", "", "Usable")]
    [InlineData(false, true, "", "-", "Unusable")]
    [InlineData(true, false, "le chien", "-", "Usable")]
    [InlineData(true, false, "?", "the dog", "Usable")]
    [InlineData(true, false, "-", "the dog", "Invalid")]
    public void Only_phrases_that_a_game_can_show_are_played(
        bool isVideoGame, bool isLanguageDependent, string target, string source, string use)
    {
        var (learned, translation) = (Phrase(target), Phrase(source));
        // The translation goes in by reference because the check may replace it. In a video game
        // "le chien" with no translation is still usable, and the assertion below then demands a
        // translation with a ScriptTarget, so the null must have been filled in.
        Assert.Equal(use, new PhraseCheck(isVideoGame, isLanguageDependent).Judge(learned, ref translation).ToString());
        if (isVideoGame && use == "Usable") Assert.All([learned, translation], phrase => Assert.NotNull(phrase?.ScriptTarget));
    }

    private static PhraseData? Phrase(string text) => text switch
    {
        "-" => null,
        "?" => new PhraseData("own script", null, null),
        _ => new PhraseData(text, text, null),
    };
}
