/*
 * Tests the phrase book of one device: its rows and search, its bytes, and how it is merged with
 * the copy at the service. A test scripts the service's replies with Serve or run.Answers, signs a
 * learner in, changes the book with Toggle and lets time pass with Settle. It then compares the
 * book in memory, the one stored for the learner and the uploads. Books made by Written stand for
 * what an earlier run or another device has left, with a day as the time of the last change.
 */
using System.Text;
using System.Text.Json.Nodes;
using Norvi.app.user;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.json;
using static Norvi.shared.models.Language;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>The phrase book on one device, with a script for the service and for what other devices have left there.</summary>
[Collection(ApplicationTests.Name)]
public sealed class PhraseBookTests : IDisposable
{
    /// <summary>
    /// Within this class the name hides System.IO.File.
    /// </summary>
    private const string File = UserPhraseBook.PHRASEBOOK_FILE;
    /// <summary>
    /// Serves both as the key for the scripted replies and, for saving, as the path by which
    /// Uploads finds its calls.
    /// </summary>
    private const string ReadBook = "phrases/read_user_phrasebook";
    private const string SaveBook = "phrases/save_user_phrasebook";
    /// <summary>
    /// Valid Base64, so decoding succeeds and it is the reading of the book that has to refuse it.
    /// </summary>
    private const string Garbage = "bm8gcGhyYXNlIGJvb2s=";

    /// <summary>
    /// A new one for each test, as xUnit makes a new instance of the class for each.
    /// </summary>
    private readonly ServiceRun run = new();

    /// <summary>
    /// Asked for anew each time, because another learner's sign-in changes whose book this is.
    /// </summary>
    private static UserPhraseBook Book => UserDataManager.PhraseBook;

    /// <summary>The books that have reached the service.</summary>
    private IEnumerable<UserPhraseBook> Uploads => run.Calls
        .Where(call => call.Address.AbsolutePath == "/" + SaveBook)
        .Select(call => UserPhraseBook.FromBuffer(Convert.FromBase64String((string)JsonNode.Parse(call.Text)!["SerializedJSON"]!)));

    public void Dispose() => run.Dispose();

    [Fact]
    public void Rows_are_saved_moved_and_removed_each_in_its_own_language()
    {
        // Has no source phrase and is therefore not listed. The positions used for moving count
        // listed rows only, which is why the size reported below is 3.
        Book.AddOrRemoveFromPhraseBook(German, French, "hidden", "animals", "va", "", "sans traduction", null);
        Toggle("a b c");
        var listed = Book.GetPhraseBookForUser(French);
        Book.AddOrRemoveFromPhraseBook(German, Italian, "d", "animals", "va", "Hund", "il cane", "");
        Assert.Equal("a b c", Codes(Book));
        Assert.Equal("Hund", Assert.Single(Book.GetPhraseBookForUser(Italian)).SourcePhrase);

        // The target is the position after the move: taking a from 0 to 2 turns "a b c" into "b c
        // a".
        Book.ReorderPhraseBookEntry(French, 0, 2);
        Assert.Equal("b c a", Codes(Book));
        Book.ReorderPhraseBookEntry(French, 1, 0);
        // Position 3 is one past the end. The book stays as it is and the refusal is logged once.
        Book.ReorderPhraseBookEntry(French, 0, 3);
        Assert.Equal("c b a", Codes(Book));
        Assert.Contains("fromIndex 0, toIndex 3 out of range for phrasebook of size 3", Assert.Single(run.Faults));

        // After these two calls c is there once and at the end, still with the text it was first
        // saved with and not with "autre".
        Assert.True(Book.AddOrRemoveFromPhraseBook(British_English, French, "c", "pets", "va", "other", "autre", ""));
        Assert.False(Book.AddOrRemoveFromPhraseBook(British_English, French, "c", "animals", "va", "other", "autre", ""));
        Assert.Equal(("b a c", "le c"), (Codes(Book), Book.GetPhraseBookForUser(French)[^1].TargetPhrase));
        Book.RemoveFromPhraseBook(French, "c");
        Assert.Equal("b a", Codes(UserPhraseBook.FromBuffer(Book.ToBuffer())));
        // The list fetched earlier is a copy: it keeps its three rows while the book has changed.
        Assert.Equal(3, listed.Count);
    }

    [Theory]
    [InlineData(French, "be", "beer inn")]
    [InlineData(French, "be a", "inn beer")]
    [InlineData(French, "LIT!", "inn")]
    [InlineData(French, "wi-fi", "net")]
    [InlineData(French, "wifi", "net")]
    [InlineData(French, "reakfast", "")]
    [InlineData(French, "zebra ", "")]
    [InlineData(French, "internet", "net")]
    [InlineData(French, "linter", "net")]
    [InlineData(French, "dejeuner", "inn")]
    [InlineData(French, "biére", "beer")]
    [InlineData(French, "oeuf", "egg")]
    [InlineData(French, "l'œuf", "egg")]
    [InlineData(French, "the", "net tea")]
    [InlineData(French, "thé", "tea net")]
    [InlineData(German, "strasse", "street")]
    [InlineData(German, "STRASSE", "street")]
    [InlineData(French, " ", "")]
    [InlineData(French, "!", "")]
    [InlineData(Modern_Standard_Arabic, "الانف", "nose")]
    [InlineData(Modern_Standard_Arabic, "الأَنْف", "nose")]
    [InlineData(Japanese, "。", "")]
    [InlineData(Japanese, "こね", "cat here")]
    [InlineData(Japanese, "ca", "cat")]
    [InlineData(Unknown, "be", "")]
    public void A_search_finds_beginnings_of_words_best_first(Language listed, string query, string found)
    {
        Add(French, "beer", "beer", "bière");
        Add(French, "inn", "Bed and breakfast", "un lit, le petit déjeuner");
        Add(French, "net", "The wifi", "l'internet");
        Add(French, "egg", "egg", "l'œuf");
        Add(French, "tea", "tea", "le thé");
        Add(German, "street", "street", "die Straße");
        Add(Modern_Standard_Arabic, "nose", "nose", "الأَنْف");
        Add(Japanese, "here", "here", "ここ。");
        Add(Japanese, "cat", "cat", "ねこ");
        // Listing a language is what sets the one to be searched, so with Unknown nothing has been
        // listed and nothing is found.
        if (listed != Unknown) Book.GetPhraseBookForUser(listed);
        // The order counts too. "be a" finds two words of inn, "Bed" and "and", but only one of
        // beer, so inn comes first. "the" prefers the wifi and "thé" the tea, so an exact accent
        // weighs more than a match without it.
        Assert.Equal(found, string.Join(' ', Book.SearchPhrases(query).Select(result => result.PhraseCode)));

        static void Add(Language language, string code, string source, string target) =>
            Book.AddOrRemoveFromPhraseBook(British_English, language, code, "topic", "va", source, target, "");
    }

    /// <summary>A book is its phrases and the day of its last change; day 0 is one that never saw the service's.</summary>
    [Theory]
    [InlineData(null, 0, "x y", 1, "x y", false)]
    [InlineData("a b", 1, "a b", 1, "a b", false)]
    [InlineData("a b", 1, "y x", 2, "y x a b", true)]
    [InlineData("a b", 2, "y x", 1, "y x a b", true)]
    [InlineData("a b", 2, null, 0, "a b", true)]
    [InlineData("a x", 0, "y x", 1, "y x a", true)]
    [InlineData("a", 0, null, 0, "a", true)]
    [InlineData(null, 0, null, 0, "", false)]
    public void Of_two_books_that_nobody_has_compared_nothing_is_lost(
        string? here, int changedHere, string? there, int changedThere, string result, bool isUploaded)
    {
        // With null there is no file at all, which is not the same as an empty book.
        if (here is not null) run.Await(LocalDataHelper.StoreBytesAsync(File, Written(here, changedHere), Anna));
        Serve(there is null ? null : Convert.ToBase64String(Written(there, changedThere)));
        SignIn(Anna);
        Settle();

        // The service's phrases come first and those found only here follow, whichever book is
        // later: "a b" here and "y x" there give "y x a b" both ways. The same result must be in
        // memory and on the disk.
        Assert.Equal((result, result), (Codes(Book), Stored(Anna)));
        // Nothing is sent if the service already has all of the result.
        Assert.Equal(isUploaded ? [result] : [], Uploads.Select(Codes));
        // Earlier versions take a later book only.
        if (isUploaded) Assert.True(Uploads.Single().LastModified > Day(changedThere));
    }

    [Theory]
    [InlineData("a x", "a b c", "a", "a b c x")]
    [InlineData("b", "a b c", "a b", "b c")]
    [InlineData("a b", "b", "a b", "b")]
    [InlineData("b", "a", "a b", "")]
    [InlineData("b a x", "a b y", "a b", "b a x y")]
    [InlineData("a b x", "b a y", "a b", "b a y x")]
    [InlineData("a b", "b c", "", "b c a")]
    public void What_either_side_has_added_is_there_and_what_either_has_removed_is_not(string mine, string theirs, string known, string merged)
    {
        // The known codes tell an addition from a removal. With "a b" known, "b" here and "a b c"
        // there give "b c": a was removed here and c added there. With nothing known no absence
        // counts as a removal, so "a b" and "b c" give "b c a".
        Assert.Equal(merged, string.Join(' ', PhraseBookMerge.Merge(Entries(mine), Entries(theirs), Entries(known)).Select(entry => entry.PhraseCode)));

        // Without the option an empty text would become one entry with an empty code instead of no
        // entries.
        static UserPhraseBook.UserPhraseBookEntry[] Entries(string codes) =>
            [.. codes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(code => new UserPhraseBook.UserPhraseBookEntry(code, "animals", "va", default))];
    }

    [Fact]
    public void Phrases_saved_after_a_failed_first_read_are_added_to_the_service_s()
    {
        // No reply has been scripted yet, so the first read brings no book.
        SignIn(Anna);
        Settle();
        Toggle("a");
        Settle();
        // The phrase is stored although the time is still the lowest there is, which marks a book
        // that has not been compared with the service's.
        Assert.Equal(("a", DateTime.MinValue), (Stored(Anna), Book.LastModified));

        Serve(Convert.ToBase64String(Written("x y", 1)));
        // A change sets off another read, and this time the service's book comes and is merged
        // before the upload.
        Toggle("b");
        Settle();
        Assert.Equal(["x y a b"], Uploads.Select(Codes));
    }

    [Fact]
    public void A_window_left_open_adds_to_what_another_device_has_saved_meanwhile()
    {
        Serve(Convert.ToBase64String(Written("a b", 1)));
        SignIn(Anna);
        Settle();
        // Another device has removed a and added x and y. If the window sent its own copy with c,
        // a would come back and x and y would be lost.
        Serve(Convert.ToBase64String(Written("b x y", 2)));
        Toggle("c");
        Settle();
        Assert.Equal(["b x y c"], Uploads.Select(Codes));
    }

    /// <summary>Their copies don't tell what they had seen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_an_earlier_version_has_removed_stays_removed(bool startsAnew)
    {
        Leave(WrittenEarlier("a b", 1), 1);
        SignIn(Anna);
        Settle();
        // After signing out and in, what was seen before has to come from what the device has
        // stored.
        if (startsAnew)
        {
            UserDataManager.ClearLastLoggedIn(storeEmail: false);
            SignIn(Anna);
            Settle();
        }
        Leave(WrittenEarlier("b", 2), 2);
        Toggle("c");
        Settle();
        Assert.Equal("b c", Codes(Book));

        void Leave(string book, int day) => run.Answers[ReadBook] = () =>
            WebAnswer.Json($$"""{"SerializedJSON":"{{book}}","LastModified":"{{Day(day):O}}"}""");
    }

    [Fact]
    public void A_reply_of_success_without_a_book_removes_nothing()
    {
        Serve(Convert.ToBase64String(Written("a b", 1)));
        SignIn(Anna);
        Settle();
        // Taken for an empty book, this reply would look as if another device had removed a and b.
        run.Answers[ReadBook] = () => WebAnswer.Json("{}");
        Toggle("c");
        Settle();
        Assert.Equal(["a b c"], Uploads.Select(Codes));
    }

    [Fact]
    public void Changes_are_stored_first_and_share_the_next_upload()
    {
        // The first upload is answered only after 5 seconds, so b and c are added while it is
        // still under way.
        Serve(null, secondsToSave: 5);
        SignIn(Anna);
        Settle();
        foreach (var code in "abc")
        {
            Toggle($"{code}");
            Settle();
        }
        // All three phrases are on the disk before the first upload has ended.
        Assert.Equal("a b c", Stored(Anna));
        run.Pass(15);
        // b and c went out together once the first upload was done, not in one upload each.
        Assert.Equal(["a", "a b c"], Uploads.Select(Codes));
    }

    [Fact]
    public void A_copy_at_the_service_that_is_no_book_is_left_alone()
    {
        // The device has a sound book and the service doesn't. Changes are still stored here, but
        // nothing is sent that would replace the service's copy.
        run.Await(LocalDataHelper.StoreBytesAsync(File, Written("a", 1), Anna));
        Serve(Garbage);
        SignIn(Anna);
        Settle();
        Toggle("b");
        Settle();
        Assert.Equal("a b", Stored(Anna));
        Assert.Empty(Uploads);
    }

    [Fact]
    public void A_file_that_is_no_book_is_kept_and_the_service_s_takes_its_place()
    {
        run.Await(LocalDataHelper.StoreBytesAsync(File, Convert.FromBase64String(Garbage), Anna));
        Serve(Convert.ToBase64String(Written("x", 1)));
        SignIn(Anna);
        Settle();
        // The unreadable bytes are kept under another name before the service's book is written in
        // their place.
        Assert.Equal(("x", "no phrase book"), (Stored(Anna), Read(File + ".damaged", Anna)));
    }

    [Theory]
    [InlineData("cut short")]
    [InlineData("repeated code")]
    [InlineData("no time")]
    public void Bytes_that_are_no_sound_book_are_refused_whole(string fault)
    {
        // "other" and "first" are equally long, and Latin-1 turns each byte into one character and
        // back, so the replacement leaves all offsets in the buffer valid and only the code is
        // repeated. The time of -1 ticks lies below what a DateTime can hold.
        var bytes = fault switch
        {
            "cut short" => Written("a b", 1)[..^20],
            "repeated code" => Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(Written("first other", 1)).Replace("other", "first")),
            _ => WithTime(Written("a", 1), -1),
        };
        var refusal = Record.Exception(() => UserPhraseBook.FromBuffer(bytes));
        Assert.True(refusal is InvalidDataException or ArgumentException, refusal?.ToString());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_of_a_book_reaches_the_next_learner(bool signsOutFirst)
    {
        // Comes 5 seconds after it was asked for, when Anna is no longer the current learner.
        var late = WebAnswer.Json($$"""{"SerializedJSON":"{{Convert.ToBase64String(Written("x", 1))}}"}""") with { AfterSeconds = 5 };
        run.Answers[ReadBook] = () => late;
        SignIn(Anna);
        Settle();
        Toggle("a");
        Settle();
        // Applies to later requests only; the reply to Anna's is already on its way.
        Serve(null);
        if (signsOutFirst) UserDataManager.ClearLastLoggedIn(storeEmail: true);
        else SignIn(Ben);
        Assert.Equal("", Codes(Book));
        // Long enough for the late reply to arrive. Its x must then be in nobody's book, while the
        // a that Anna saved herself stays in her file.
        run.Pass(10);

        Assert.Equal(("", "", "", "a"), (Codes(Book), Stored(Ben), Stored(Guid.Empty), Stored(Anna)));
        Assert.Empty(Uploads);
    }

    /// <summary>
    /// Day 0 is the lowest time there is, and other days must lie between 1 and 31.
    /// </summary>
    private static DateTime Day(int day) => day == 0 ? DateTime.MinValue : new DateTime(2025, 1, day, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Only French rows that are listed, in their order.
    /// </summary>
    private static string Codes(UserPhraseBook book) => string.Join(' ', book.GetPhraseBookForUser(French).Select(row => row.PhraseCode));

    private static void Toggle(string codes, UserPhraseBook? book = null)
    {
        foreach (var code in codes.Split(' '))
            (book ?? Book).AddOrRemoveFromPhraseBook(British_English, French, code, "animals", "va", "the " + code, "le " + code, "");
    }

    private static byte[] Written(string codes, int day)
    {
        // Only a book with a time has a place for one in its bytes.
        var builder = new Google.FlatBuffers.FlatBufferBuilder(16);
        // FlatBuffers leaves out a field that has its default value, so for day 0, with 0 ticks,
        // no time is stored.
        builder.Finish(NorviDataModel.BinaryBuffers.PhraseBook.CreatePhraseBook(builder, Day(day).Ticks).Value);
        var book = UserPhraseBook.FromBuffer(builder.SizedByteArray());
        Toggle(codes, book);
        // Sets the exact day last, whatever time the book has taken on while the phrases were
        // added.
        return day == 0 ? book.ToBuffer() : WithTime(book.ToBuffer(), Day(day).Ticks);
    }

    private static byte[] WithTime(byte[] book, long ticks)
    {
        // Finds the time by its own eight bytes and overwrites it in the array passed in. The
        // length stays the same, so no offset has to change. The book must store a time, or its
        // place can't be found.
        var place = book.AsSpan().IndexOf(BitConverter.GetBytes(UserPhraseBook.FromBuffer(book).LastModified.Ticks));
        BitConverter.GetBytes(ticks).CopyTo(book, place);
        return book;
    }

    /// <summary>A book without the first field that earlier versions don't have.</summary>
    private static string WrittenEarlier(string codes, int day)
    {
        var bytes = Written(codes, day);
        var book = BitConverter.ToInt32(bytes);
        // The first four bytes lead to the table, whose own first four, subtracted from its
        // position, lead to the list of field offsets. An offset of zero there means that the
        // field is absent, so a reader takes the book for one written without it.
        bytes.AsSpan(book - BitConverter.ToInt32(bytes, book) + BufferSlots.Slot(4), sizeof(short)).Clear();
        return Convert.ToBase64String(bytes);
    }

    /// <summary>
    /// Read from the learner's file and not from memory; no file counts as an empty book.
    /// </summary>
    private string Stored(Guid learner) => Codes(run.Await(UserPhraseBook.LoadPhraseBookLocally(learner)) ?? new UserPhraseBook());

    private void Serve(string? book, double secondsToSave = 0)
    {
        // With null the reply holds an error code and no book, which unlike a failed request tells
        // the application that the service has none. The script is fixed: an upload does not
        // change what the next read returns.
        run.Answers[ReadBook] = () => WebAnswer.Json(book is null ? """{"ErrorCode":4}""" : $$"""{"SerializedJSON":"{{book}}"}""");
        run.Answers[SaveBook] = () => WebAnswer.Json("{}") with { AfterSeconds = secondsToSave };
    }

    /// <summary>
    /// Enough for a scripted reply without delay to be handled, but less than the delays of 5
    /// seconds used above.
    /// </summary>
    private void Settle() => run.Pass(1);
}
