/*
 * Follows one phrase, at normal and at slow speed, while recordings for it are laid down step by
 * step. Speech decides from the files under voices what a clip is made from, and its Inputs must
 * change whenever that sound changes, since the builder makes pieces again by their inputs. The
 * helpers create a new Speech for every question, so each answer reflects the files as they are
 * then.
 */
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.ContentBuilder;

/// <summary>Which phrases are heard from recordings, and which from the speech program.</summary>
public sealed class SpeechTests : IDisposable
{
    private static readonly Language French = new(3, "French", "Français", "fr-fr", "fr", 3, []);

    private readonly TemporaryFolder repository = new();
    private readonly Clip clip;
    private readonly Clip slowly;

    public SpeechTests()
    {
        var texts = new Dictionary<Language, PhraseText> { [French] = new("l'arbre", null) };
        // A quiz has borrowed it from the garden, under a key of its own.
        var phrase = new Phrase(new TabRow("phrases.txt", 7, []), "quiz_01", "garden_04", "tree", texts);
        clip = new Clip(French, phrase, Speaker.Woman);
        slowly = clip with { Slow = true };
    }

    [Fact]
    public void Each_recording_that_is_laid_down_changes_its_clip_and_the_last_one_silences_the_speech_program()
    {
        var spoken = Inputs(clip);
        // Both clips lack a recording, yet the phrase is listed once, and under the key it was
        // borrowed from.
        Assert.Equal(["garden_04"], Unrecorded());

        Record("garden_04", "a voice");
        var recorded = Inputs(clip);
        Assert.NotEqual(spoken, recorded);
        // The normal clip now has its recording, but the slow one still keeps the phrase on the
        // list.
        Assert.Equal(["garden_04"], Unrecorded());

        Record("garden_04-slow", "a slow voice");
        Assert.Empty(Unrecorded());

        // The file name stays the same, so only the content of the recording can make the inputs
        // differ.
        Record("garden_04", "a better voice");
        Assert.NotEqual(recorded, Inputs(clip));
    }

    public void Dispose() => repository.Dispose();

    private string Inputs(Clip of) => string.Join(' ', new Speech(new Workplace(repository.Path)).Inputs(of));

    private IEnumerable<string> Unrecorded() => new Speech(new Workplace(repository.Path)).Unrecorded([clip, slowly]);

    private void Record(string name, string sound)
    {
        var file = new Workplace(repository.Path).Source("voices", "French", "f", name + ".opus");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, sound);
    }
}
