/*
 * Writes a topic as a FlatBuffers table and reads it back. ToCopy calls ToBinary for an upload;
 * FromBuffer reads the service's copies and, in NoteSent, the bytes just sent, to find what was
 * answered meanwhile. Both directions must therefore carry everything that
 * UserPhraseAnswerData.Values compares, or a sent topic could stay new. Writing, verifying and
 * reading must also agree on the slot numbers.
 */
using Google.FlatBuffers;
using NorviDataModel.BinaryBuffers;
using static Norvi.app.user.BufferSlots;

namespace Norvi.app.user;

// The form in which a topic's answers travel to the service and back.
public sealed partial class UserTopicAnswerData
{
    private const int FirstBufferSize = 16;

    /// <summary>
    /// The slot of Copy.Seen, after the phrases in 0 and the update time in 1, which is why
    /// StartTable is given 3 slots.
    /// </summary>
    private const int SeenField = 2;

    public byte[] ToBinary()
    {
        var builder = new FlatBufferBuilder(FirstBufferSize);
        var phrases = Phrases.Select(phrase => PhraseAnswer.CreatePhraseAnswer(
            builder,
            builder.CreateString(phrase.Key),
            phrase.Value.NumTimesRight,
            phrase.Value.NumTimesWrong,
            phrase.Value.Practiced,
            phrase.Value.Recalled));
        // The spread runs the lazy Select here, so that strings and phrase tables are finished
        // before StartTable; FlatBuffers can't build them inside an open table.
        var vector = TopicAnswers.CreatePhraseAnswersVector(builder, [.. phrases]);
        builder.StartTable(SeenField + 1);
        AddTime(builder, SeenField, Copy.Seen);
        TopicAnswers.AddUpdateTime(builder, (ulong)UpdateTime.Ticks);
        TopicAnswers.AddPhraseAnswers(builder, vector);
        TopicAnswers.FinishTopicAnswersBuffer(builder, TopicAnswers.EndTopicAnswers(builder));
        return builder.SizedByteArray();
    }

    /// <exception cref="InvalidDataException">The bytes are no topic's answers.</exception>
    /// <exception cref="ArgumentException">A phrase stands there twice, or the time is none.</exception>
    public static UserTopicAnswerData FromBuffer(byte[] bytes)
    {
        var buffer = new ByteBuffer(bytes);
        // Comes before the accessors, which follow offsets found in the bytes.
        if (!new Verifier(buffer).VerifyBuffer(null, false, VerifyTopic))
            throw new InvalidDataException("The bytes are no topic's answers.");
        var sent = TopicAnswers.GetRootAsTopicAnswers(buffer);
        // A number above long.MaxValue throws an OverflowException instead of turning negative. 0
        // gives the minimum date, so IsValid is false and MergeServerTopic leaves the topic out.
        var topic = new UserTopicAnswerData { UpdateTime = new DateTime(checked((long)sent.UpdateTime), DateTimeKind.Utc) };
        // Earlier versions have written when they asked the service, by their own clock.
        topic.Copy = new ServiceCopy { Seen = GetTime(buffer, SeenField) ?? topic.UpdateTime };
        for (var index = 0; index < sent.PhraseAnswersLength; index++)
        {
            if (sent.PhraseAnswers(index) is not { } phrase) continue;
            // Add throws on a repeated key. Setting the properties directly leaves Changed at
            // None, as a copy's marks are not changes made here.
            topic.Phrases.Add(phrase.Phrase, new UserPhraseAnswerData
            {
                NumTimesRight = phrase.NumTimesRight,
                NumTimesWrong = phrase.NumTimesWrong,
                Practiced = phrase.Practiced,
                Recalled = phrase.Recalled,
            });
        }
        return topic;
    }

    private static bool VerifyTopic(Verifier verifier, uint table) =>
        verifier.VerifyTableStart(table)
        && verifier.VerifyVectorOfTables(table, Slot(0), VerifyPhrase, false)
        && verifier.VerifyField(table, Slot(1), sizeof(ulong), sizeof(ulong), false)
        && verifier.VerifyField(table, Slot(SeenField), sizeof(long), sizeof(long), false)
        && verifier.VerifyTableEnd(table);

    /// <summary>
    /// Only the key is required, since a dictionary can't hold a null key; counts and marks may be
    /// absent.
    /// </summary>
    private static bool VerifyPhrase(Verifier verifier, uint table) =>
        verifier.VerifyTableStart(table)
        && verifier.VerifyString(table, Slot(0), true)
        && verifier.VerifyField(table, Slot(1), sizeof(int), sizeof(int), false)
        && verifier.VerifyField(table, Slot(2), sizeof(int), sizeof(int), false)
        && verifier.VerifyField(table, Slot(3), sizeof(bool), sizeof(bool), false)
        && verifier.VerifyField(table, Slot(4), sizeof(bool), sizeof(bool), false)
        && verifier.VerifyTableEnd(table);
}
