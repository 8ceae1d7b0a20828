using System.Collections.Concurrent;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Sound;

/// <summary>Who speaks.</summary>
public enum Speaker
{
    Woman,
    Man,
}

/// <summary>Speaks phrases. What several topics need is spoken once.</summary>
public sealed class Speech
{
    private readonly ConcurrentDictionary<string, Lazy<Task<Recording>>> recordings = new();
    private readonly SemaphoreSlim voices = new(Environment.ProcessorCount);

    /// <summary>The arguments of the speech program, which say all about a clip.</summary>
    public static string[] Arguments(Language language, PhraseText text, Speaker speaker, bool slow) =>
    [
        "-v", language.Voice + (speaker == Speaker.Woman ? "+f3" : "+m3"), "-p", speaker == Speaker.Woman ? "55" : "40",
        "-s", slow ? "85" : "135", "-a", "100", "--stdout", "--", SpokenForm.Of(language, text),
    ];

    public Task<Recording> Say(Language language, Phrase phrase, Speaker speaker, bool slow)
    {
        var arguments = Arguments(language, phrase.Texts[language], speaker, slow);
        return recordings.GetOrAdd(string.Join(' ', arguments), _ => new Lazy<Task<Recording>>(async () =>
        {
            await voices.WaitAsync();
            try
            {
                return Recording.FromWave(await Tool.Run("espeak-ng", arguments));
            }
            catch (ContentFault fault)
            {
                throw phrase.Row.Fault($"{language.Member}: {fault.Message}");
            }
            finally
            {
                voices.Release();
            }
        })).Value;
    }
}
