namespace Norvi.app.user;

// Keeping the book on this device and at the service. A book is read there before it is replaced, and remembers the entries that both
// sides knew: what one side lacks of them was removed there, and what else it has was added.
public sealed partial class UserPhraseBook
{
    public const string PHRASEBOOK_FILE = "phrasebook.bin";

    private readonly SharedRun<bool> exchanges = new();
    private Guid learner;
    private Task loading = Task.CompletedTask;

    /// <summary>The entries of the service's copy when this device last had it. Null while it was never read, and in files of earlier versions.</summary>
    private Dictionary<Language, List<UserPhraseBookEntry>>? known;

    private ServiceCopy copy;

    /// <summary>It may be of a newer version of the application, and is left alone.</summary>
    private bool isServerCopyUnreadable;

    /// <summary>A book that was put away changes no file and sends nothing: its learner may have opened it anew.</summary>
    private bool IsOpen => UserDataManager.PhraseBook == this;

    private bool CanReachService => IsOpen && learner != Guid.Empty && !isServerCopyUnreadable;

    private bool IsUnread => known is null && LastModified == DateTime.MinValue;

    /// <summary>The service has an older book.</summary>
    private bool IsUploadDue => known is not null
        && entriesPerLang.Keys.Union(known.Keys).Any(language => !EntriesOf(language).SequenceEqual(known.GetValueOrDefault(language) ?? []));

    /// <summary>Compares the learner's book with the service's copy, which is asked for unless a sign-in has brought it.</summary>
    public static async Task<UserPhraseBook> Initialize(ReadUserPhraseBookResponse? serverData)
    {
        var book = UserDataManager.PhraseBook;
        await book.loading;
        // What was saved since the sign-in began is newer than the copy that came with it.
        var isLate = serverData?.LastModified.AsUtc() < new[] { book.copy.Sent, book.copy.Seen }.Max();
        if (isLate || !book.TryAccept(serverData) || book.IsUploadDue) await book.Exchange();
        return book;
    }

    /// <summary>Null when the learner has no file. One that holds no book is kept aside, and the task fails.</summary>
    public static async Task<UserPhraseBook?> LoadPhraseBookLocally(Guid learner)
    {
        var bytes = await LocalDataHelper.LoadBytesAsync(PHRASEBOOK_FILE, learner);
        try
        {
            return bytes.Length == 0 ? null : FromBuffer(bytes);
        }
        catch (Exception)
        {
            await RootServices.BackgroundActions.Add(() => SafeFile.KeepDamaged(LocalDataHelper.GetLocalPath(PHRASEBOOK_FILE, learner)));
            throw;
        }
    }

    public async Task<bool> StorePhraseBookLocally()
    {
        await loading;
        if (!IsOpen) return false;
        var isStored = await LocalDataHelper.StoreBytesAsync(PHRASEBOOK_FILE, ToFile(), learner);
        if (!isStored) UserDataManager.WarnOfStorage();
        return isStored;
    }

    /// <summary>The book was changed: stores it, and then sends it. The next change or sign-in makes up for what does not get through.</summary>
    public async Task SyncWithServer()
    {
        await loading;
        MarkAsChanged();
        await StorePhraseBookLocally();
        await Exchange();
    }

    /// <summary>Sends the book if the service has an older one, as far as that is known.</summary>
    internal async Task SendWhatWaits()
    {
        await loading;
        if (known is null || IsUploadDue) await Exchange();
    }

    /// <summary>A learner's book, which fills from its file in a moment. A guest's begins empty.</summary>
    internal static UserPhraseBook Open(Guid learner)
    {
        var book = new UserPhraseBook { learner = learner };
        if (learner != Guid.Empty) book.loading = book.Load();
        return book;
    }

    private async Task Load()
    {
        try
        {
            if (await LoadPhraseBookLocally(learner) is { } stored) AppendTo(stored);
            else PlatformDebug.VerboseLog("Failed to load local data: this device has no phrase book yet");
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("Failed to load local data: " + fault.Message);
        }
    }

    /// <summary>Earlier versions go by this time: of two books they take the later one, whole.</summary>
    private void MarkAsChanged()
    {
        if (IsUnread) return;
        // A change is later than the book that it was made in, also when that came from a device whose clock is ahead.
        LastModified = new DateTime(Math.Clamp(LastModified.Ticks + 1, Clock.UtcNow.Ticks, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
    }

    /// <summary>Becomes the stored book, followed by what was saved before that was read.</summary>
    private void AppendTo(UserPhraseBook stored)
    {
        (known, copy) = (stored.known, stored.copy);
        MergeWith(stored, since: null);
    }

    private void MergeWith(UserPhraseBook other, Dictionary<Language, List<UserPhraseBookEntry>>? since)
    {
        var merged = entriesPerLang.Keys.Union(other.entriesPerLang.Keys).ToDictionary(
            language => language,
            language => PhraseBookMerge.Merge(EntriesOf(language), other.EntriesOf(language), since?.GetValueOrDefault(language) ?? []));
        var isOwn = merged.All(language => language.Value.SequenceEqual(EntriesOf(language.Key)));
        var isOthers = merged.All(language => language.Value.SequenceEqual(other.EntriesOf(language.Key)));
        var isLater = LastModified > other.LastModified;
        (entriesPerLang, LastModified) = (merged, isOthers || !isLater ? other.LastModified : LastModified);
        if (!isOthers && !(isOwn && isLater)) MarkAsChanged();
        AddTextsOf(other);
        TellReplaced();
    }

    private void AddTextsOf(UserPhraseBook other)
    {
        foreach (var (language, texts) in other.phraseDataPerLang)
            foreach (var (phraseCode, text) in texts)
                AddPhraseData(language, phraseCode, text);
        sourceLanguages.UnionWith(other.sourceLanguages);
    }

    private void TellReplaced()
    {
        cache = null;
        Guard.Tell(Replaced, handler => handler(), nameof(Replaced));
    }

    /// <summary>Reads the service's copy, and replaces it when there is something to add. One at a time, or an older book could arrive last.</summary>
    private Task<bool> Exchange() => exchanges.Run(async () => await TryRead() && await TryUpload());

    private async Task<bool> TryRead()
    {
        if (!CanReachService) return false;
        try
        {
            var reply = await TopicCalls.ReadUserPhraseBook(UserDataManager.GetToken());
            if (TryAccept(reply)) return true;
            PlatformDebug.VerboseWarning($"The service did not send the phrase book: {reply.ErrorCode}");
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning("The phrase book could not be read from the service: " + fault.Message);
        }
        return false;
    }

    /// <returns>Whether the reply says what the service has.</returns>
    private bool TryAccept(ReadUserPhraseBookResponse? reply)
    {
        if (reply?.ErrorCode is not (PhraseBookErrorCode.Success or PhraseBookErrorCode.NotFound)) return false;
        if (!CanReachService || copy.Is(reply.LastModified) || Decode(reply.SerializedJSON) is not { } sent) return true;
        // A service without a book has lost it, and whoever had not seen this device's book has removed nothing from it.
        var hasBook = !string.IsNullOrEmpty(reply.SerializedJSON);
        var since = hasBook && copy.IsContainedIn(sent.copy) ? known : null;
        known = sent.entriesPerLang;
        copy = new ServiceCopy { Seen = reply.LastModified.AsUtc() };
        MergeWith(sent, since);
        StorePhraseBookLocally().RunWithoutAwait();
        return true;
    }

    private UserPhraseBook? Decode(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? new UserPhraseBook() : FromBuffer(Convert.FromBase64String(text));
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("The service's phrase book can't be decoded: " + fault.Message);
            isServerCopyUnreadable = true;
            return null;
        }
    }

    private async Task<bool> TryUpload()
    {
        if (!IsUploadDue || !CanReachService) return false;
        try
        {
            var sent = entriesPerLang.ToDictionary(language => language.Key, language => language.Value.ToList());
            var reply = await TopicCalls.SaveUserPhraseBook(UserDataManager.GetToken(), Convert.ToBase64String(ToBuffer()));
            if (reply.ErrorCode != PhraseBookErrorCode.Success) throw new InvalidOperationException(reply.ErrorCode.ToString());
            (known, copy) = (sent, copy with { Sent = reply.LastSyncTime.AsUtc() });
            return await StorePhraseBookLocally();
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning("The phrase book could not be sent to the service: " + fault.Message);
            return false;
        }
    }
}
