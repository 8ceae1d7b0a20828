/*
 * Turns a phrase book into FlatBuffers bytes and back. Write builds the tables for both the
 * service's form and the device's file, and the file's form adds the sent time and the entries
 * that both sides knew. FromBuffer verifies the bytes before it reads any table, then fills a new
 * book from them. The known entries lie inside the file as a complete book buffer of their own, so
 * writing and reading each call themselves once more for them. Slot numbers must agree between
 * Write, FromBuffer and VerifyBook.
 */
using Google.FlatBuffers;
using NorviDataModel.BinaryBuffers;
using static Norvi.app.user.BufferSlots;
using PhraseData = Norvi.app.database.PhraseData;
using StoredText = NorviDataModel.BinaryBuffers.PhraseData;

namespace Norvi.app.user;

// The form in which the book lies in its file and at the service.
public sealed partial class UserPhraseBook
{
    /// <summary>
    /// Only a start: the builder enlarges its buffer when a book needs more.
    /// </summary>
    private const int FirstBufferSize = 1024;

    // These follow the fields that all versions know. The last two stand only in the device's file.
    private const int SeenField = 4;
    private const int SentField = 5;
    /// <summary>
    /// The highest slot. Write sizes its table by it, so a field added after it must take its place
    /// there.
    /// </summary>
    private const int KnownField = 6;

    /// <exception cref="InvalidDataException">The bytes are no phrase book.</exception>
    /// <exception cref="ArgumentException">A language or a phrase's text stands there twice, or a time is none.</exception>
    public static UserPhraseBook FromBuffer(byte[] bytes)
    {
        var buffer = new ByteBuffer(bytes);
        // The generated accessors follow offsets without testing them, so this has to come before
        // the first read. The null and false say that the buffer has no file identifier and no
        // size prefix.
        if (!new Verifier(buffer).VerifyBuffer(null, false, VerifyBook)) throw new InvalidDataException("The bytes are no phrase book.");
        var stored = PhraseBook.GetRootAsPhraseBook(buffer);
        var book = new UserPhraseBook { LastModified = new DateTime(stored.LastSyncDateTicks, DateTimeKind.Utc) };
        book.sourceLanguages.UnionWith(Enumerable.Range(0, stored.SourceLanguagesLength).Select(index => (Language)stored.SourceLanguages(index)));
        foreach (var language in All(stored.PhraseBookEntriesLength, stored.PhraseBookEntries))
            book.entriesPerLang.Add((Language)language.LanguageEnumCode, ReadEntries(language));
        foreach (var language in All(stored.PhraseBookPhraseDataLength, stored.PhraseBookPhraseData))
            book.phraseDataPerLang.Add((Language)language.LanguageEnumCode, ReadTexts(language));
        // Earlier versions have not read a book before they replaced it.
        book.copy = new ServiceCopy(GetTime(buffer, SentField) ?? default, GetTime(buffer, SeenField) ?? default);
        // Bytes that are there but hold no book fail the whole load. Without any, known stays
        // null, which means "never compared" and differs from an empty list, where both sides knew
        // of nothing.
        if (GetBytes(buffer, KnownField) is { } known) book.known = FromBuffer(known).entriesPerLang;
        return book;
    }

    /// <summary>The form in which the service keeps it.</summary>
    public byte[] ToBuffer() => Write(isFile: false);

    private byte[] ToFile() => Write(isFile: true);

    /// <summary>
    /// FlatBuffers can't begin a table or vector while another is being built, so all vectors are
    /// finished before StartTable.
    /// </summary>
    private byte[] Write(bool isFile)
    {
        var builder = new FlatBufferBuilder(FirstBufferSize);
        var sources = PhraseBook.CreateSourceLanguagesVector(builder, [.. sourceLanguages.Select(language => (long)language)]);
        var entries = PhraseBook.CreatePhraseBookEntriesVector(
            builder, [.. entriesPerLang.Select(language => WriteEntries(builder, language.Key, language.Value))]);
        var texts = PhraseBook.CreatePhraseBookPhraseDataVector(
            builder, [.. phraseDataPerLang.Select(language => WriteTexts(builder, language.Key, language.Value))]);
        // The inner book is written by a builder of its own and goes in as plain bytes. It carries
        // no known entries itself, which ends the recursion.
        var knownEntries = isFile && known is not null
            ? AddBytes(builder, new UserPhraseBook { entriesPerLang = known }.ToBuffer())
            : default;
        // Slots count from 0, so a last slot of 6 needs room for 7.
        builder.StartTable(KnownField + 1);
        PhraseBook.AddLastSyncDateTicks(builder, LastModified.Ticks);
        PhraseBook.AddSourceLanguages(builder, sources);
        PhraseBook.AddPhraseBookEntries(builder, entries);
        PhraseBook.AddPhraseBookPhraseData(builder, texts);
        // The service's form needs this too: TryAccept compares it to learn whether the other
        // device had seen this one's book.
        AddTime(builder, SeenField, copy.Seen);
        if (isFile) AddTime(builder, SentField, copy.Sent);
        // An offset of 0 equals the default given here, so the field is left out when there are no
        // known entries.
        builder.AddOffset(KnownField, knownEntries.Value, 0);
        PhraseBook.FinishPhraseBookBuffer(builder, PhraseBook.EndPhraseBook(builder));
        return builder.SizedByteArray();
    }

    /// <summary>
    /// Entries that come back null are dropped, and the others are unwrapped.
    /// </summary>
    private static IEnumerable<T> All<T>(int length, Func<int, T?> at) where T : struct => Enumerable.Range(0, length).Select(at).OfType<T>();

    /// <summary>
    /// Distinct goes by the entry's own equality, which ignores the time. Of two rows with the same
    /// codes and activity type but different times, the first stays, with its place and time.
    /// </summary>
    private static List<UserPhraseBookEntry> ReadEntries(EntriesKeyValuePair language) =>
    [
        .. All(language.EntriesLength, language.Entries)
            .Select(entry => new UserPhraseBookEntry(
                entry.PhraseCode ?? "", entry.TopicCode ?? "", entry.ActivityType ?? "", new DateTime(entry.DateAddedTicks, DateTimeKind.Utc)))
            .Distinct(),
    ];

    /// <summary>
    /// A pair without a text is skipped. The code can't be null here, because VerifyCodeAndText
    /// demands it.
    /// </summary>
    private static Dictionary<string, PhraseData> ReadTexts(LangPhraseDataKeyValuePair language) =>
        All(language.PhraseDataLength, language.PhraseData)
            .Where(pair => pair.PhraseData.HasValue)
            .ToDictionary(pair => pair.PhraseCode, pair => new PhraseData(pair.PhraseData!.Value.Phrase, "", pair.PhraseData.Value.Transliteration));

    private static Offset<EntriesKeyValuePair> WriteEntries(FlatBufferBuilder builder, Language language, List<UserPhraseBookEntry> entries)
    {
        // Nothing is written until the spread below runs through this query, which finishes each
        // entry before the vector begins. Running through it twice would write the entries twice.
        var written = entries.Select(entry => PhraseBookEntry.CreatePhraseBookEntry(
            builder,
            builder.CreateString(entry.PhraseCode),
            builder.CreateString(entry.TopicCode),
            builder.CreateString(entry.ActivityType),
            entry.DateAdded.Ticks));
        return EntriesKeyValuePair.CreateEntriesKeyValuePair(builder, (long)language, EntriesKeyValuePair.CreateEntriesVector(builder, [.. written]));
    }

    private static Offset<LangPhraseDataKeyValuePair> WriteTexts(FlatBufferBuilder builder, Language language, Dictionary<string, PhraseData> texts)
    {
        // Arguments are evaluated first, so strings are finished before their text, and the text
        // before its pair. A null text is stored as an empty one.
        var written = texts.Select(text => PhraseDataKeyValuePair.CreatePhraseDataKeyValuePair(
            builder,
            builder.CreateString(text.Key),
            StoredText.CreatePhraseData(
                builder, builder.CreateString(text.Value.ScriptSource ?? ""), builder.CreateString(text.Value.Transliteration ?? ""))));
        return LangPhraseDataKeyValuePair.CreateLangPhraseDataKeyValuePair(
            builder, (long)language, LangPhraseDataKeyValuePair.CreatePhraseDataVector(builder, [.. written]));
    }

    /// <summary>
    /// The false at the end of each check lets a field be absent, so books without the later slots
    /// pass. The known entries are only checked as a run of bytes here; FromBuffer verifies their
    /// content when it reads them.
    /// </summary>
    private static bool VerifyBook(Verifier verifier, uint table) =>
        verifier.VerifyTableStart(table)
        && verifier.VerifyField(table, Slot(0), sizeof(long), sizeof(long), false)
        && verifier.VerifyVectorOfData(table, Slot(1), sizeof(long), false)
        && verifier.VerifyVectorOfTables(table, Slot(2), VerifyLanguageOf(VerifyEntry), false)
        && verifier.VerifyVectorOfTables(table, Slot(3), VerifyLanguageOf(VerifyCodeAndText), false)
        && verifier.VerifyField(table, Slot(SeenField), sizeof(long), sizeof(long), false)
        && verifier.VerifyField(table, Slot(SentField), sizeof(long), sizeof(long), false)
        && verifier.VerifyVectorOfData(table, Slot(KnownField), sizeof(byte), false)
        && verifier.VerifyTableEnd(table);

    /// <summary>
    /// Entries and texts share this outer shape, a language number and a vector, and differ only in
    /// the check for each item.
    /// </summary>
    private static VerifyTableAction VerifyLanguageOf(VerifyTableAction verifyItem) => (verifier, table) =>
        verifier.VerifyTableStart(table)
        && verifier.VerifyField(table, Slot(0), sizeof(long), sizeof(long), false)
        && verifier.VerifyVectorOfTables(table, Slot(1), verifyItem, false)
        && verifier.VerifyTableEnd(table);

    /// <summary>
    /// Absent strings pass, since ReadEntries puts empty ones in their place.
    /// </summary>
    private static bool VerifyEntry(Verifier verifier, uint table) =>
        verifier.VerifyTableStart(table)
        && verifier.VerifyString(table, Slot(0), false)
        && verifier.VerifyString(table, Slot(1), false)
        && verifier.VerifyString(table, Slot(2), false)
        && verifier.VerifyField(table, Slot(3), sizeof(long), sizeof(long), false)
        && verifier.VerifyTableEnd(table);

    /// <summary>
    /// The code is required, as it becomes a dictionary key.
    /// </summary>
    private static bool VerifyCodeAndText(Verifier verifier, uint table) =>
        verifier.VerifyTableStart(table)
        && verifier.VerifyString(table, Slot(0), true)
        && verifier.VerifyTable(table, Slot(1), VerifyText, false)
        && verifier.VerifyTableEnd(table);

    private static bool VerifyText(Verifier verifier, uint table) =>
        verifier.VerifyTableStart(table)
        && verifier.VerifyString(table, Slot(0), false)
        && verifier.VerifyString(table, Slot(1), false)
        && verifier.VerifyTableEnd(table);
}
